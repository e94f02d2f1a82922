/*
 * Types into a quantity field and follows the number to the server and back, for several kinds of
 * product, country configurations and both ways in which the server counts. The host keeps what
 * the field emits, the test turns it back into what screens count and hands it in as the new
 * quantity, and the field must then show the typed text again. A last test follows a product whose
 * last crate is taken out while a pallet stays.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { ProductRecord, UnitOfMeasure } from '#app/api/catalog/types';
import { FeatureName } from '#app/core/config/feature-name';
import {
  type ConfigurationName,
  OPCO_CONFIGURATION,
  opcoConfiguration,
} from '#app/core/config/opco-configuration';
import { asScreensCount } from '#app/core/quantity/units';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { ProductUnits } from '../product-tile/units/product-units';
import { QuantityInput } from './quantity-input';

/**
 * It listens to sendChangeQuantity and not to addToCart, since a typed number goes out as a change
 * even where nothing was ordered before.
 */
@Component({
  imports: [QuantityInput],
  template: `
    <kav-quantity-input
      pageName="Brand"
      [id]="shown().unitCurrent?.id ?? 'beer'"
      [product]="shown()"
      [quantity]="shown().unitCurrent?.quantity ?? shown().quantity"
      (removeFromCart)="product.set(emptied)"
      (sendChangeQuantity)="ordered = $event.quantity"
    />
  `,
})
class Host {
  readonly units = inject(ProductUnits);
  readonly product = signal({} as ProductRecord);
  emptied = {} as ProductRecord;
  /**
   * With a chosen unit, the field gets the id and quantity of that unit; otherwise those of the
   * product.
   */
  readonly shown = computed(() => this.units.shown(this.product()));
  ordered = 0;
}

const unit = (id: string, packageType: string, quantity = 0) =>
  ({ id, packageType, quantity }) as UnitOfMeasure;
/** A product of which so many packages are in the cart. */
type Product = (packages: number) => Partial<ProductRecord>;
/**
 * Where the quantity is kept differs: a unit with an id of its own holds it itself, and the other
 * kinds have it on the product. The last kind has no such unit, so its quantity counts crates even
 * where the screen counts pallets.
 */
const sold: Record<string, Product> = {
  crate: (quantity) => ({ quantity }),
  'half crate': (quantity) => ({ quantity, firstQuantityStep: 0.5 }),
  'layer with an id of its own': (quantity) => ({
    unitsOfMeasure: [unit('beer', 'Crate'), unit('beer-layer', 'Layer', quantity)],
    unitCurrent: unit('beer-layer', 'Layer', quantity),
  }),
  'pallet with an id of its own': (quantity) => ({
    packagesPerPallet: 40,
    unitsOfMeasure: [unit('beer', 'Crate'), unit('beer-pallet', 'Pallet', quantity)],
    unitCurrent: unit('beer-pallet', 'Pallet', quantity),
  }),
  'pallet of crates': (quantity) => ({ quantity, packagesPerPallet: 40, packageTypeQel: 'Pallet' }),
};

describe('what stands in the field is what the server is asked for, and the other way round:', () => {
  // At 20 pieces to the crate, 2 crates are 40 pieces and 2.5 are 50. Where a pallet of 40 crates
  // is counted as one, 2 typed are 80 packages, or 1600 pieces; in CZ the same product counts
  // crates, so 2 stay 2.
  it.each<[typed: string, kind: string, country: ConfigurationName, pieces: number, packages: number]>([
    ['2', 'crate', 'CZ', 40, 2],
    ['2', 'crate', 'QEL', 40, 2],
    ['2.5', 'half crate', 'CZ', 50, 2.5],
    ['2.5', 'half crate', 'IT', 50, 2.5],
    ['2', 'layer with an id of its own', 'CZ', 40, 2],
    ['2', 'layer with an id of its own', 'QEL', 40, 2],
    ['2', 'pallet with an id of its own', 'VN', 40, 2],
    ['2', 'pallet with an id of its own', 'IT', 40, 2],
    ['2', 'pallet of crates', 'CZ', 40, 2],
    ['2', 'pallet of crates', 'QEL', 1600, 80],
    ['2', 'pallet of crates', 'IT', 1600, 80],
  ])('%s × %s in %s', async (typed, kind, currentConfigurationName, pieces, packages) => {
    const configuration = { ...opcoConfiguration, currentConfigurationName };
    for (const countsPackages of [false, true]) {
      // Both ways of counting run within one test, and providers cannot be changed once something
      // has been injected.
      TestBed.resetTestingModule();
      const { store } = startStore({ provide: OPCO_CONFIGURATION, useValue: configuration });
      const features = countsPackages ? [FeatureName.UsePackagesWithCartsAndOrders] : [];
      store.dispatch(settingsFetched(settingsWith(...features)));
      const fixture = TestBed.createComponent(Host);
      const host = fixture.componentInstance;
      // Plays the cart. The kind is spread last, so its quantity replaces the 0, which stays on
      // the product where the unit holds the number.
      const hold = (quantity: number) => {
        const beer = {
          id: 'beer',
          quantity: 0,
          packageSize: 20,
          packageType: 'Crate',
          ...sold[kind]?.(quantity),
        };
        host.product.set(beer as ProductRecord);
        return fixture.whenStable();
      };
      // Starting from nothing makes the typed number a new one; an unchanged one would not be
      // emitted.
      await hold(0);
      const field = (fixture.nativeElement as HTMLElement).querySelector('input');
      if (!field) throw new Error('Nothing to type into');
      field.dispatchEvent(new Event('focus'));
      field.value = typed;
      for (const event of ['input', 'blur']) field.dispatchEvent(new Event(event));
      expect(host.ordered).toBe(countsPackages ? packages : pieces);
      // The way back: 1600 pieces become 80 packages, and the field divides those by 40 to show 2
      // again.
      await hold(asScreensCount(host.ordered, 20, countsPackages));
      expect(field.value).toBe(typed);
    }
  });
});

// The typed 0 leads to remove(), which calls takeOut on the product before it emits
// removeFromCart. The choice of the crate is thus settled by the time the host swaps in the
// emptied record, although the pallet is then the only unit with a quantity.
it('goes on with crates when the last one is taken out: the next press would take out the pallet', async () => {
  startStore();
  const fixture = TestBed.createComponent(Host);
  const host = fixture.componentInstance;
  const beer = (crates: number) => {
    const unitsOfMeasure = [unit('beer', 'Crate', crates), unit('beer-pallet', 'Pallet', 1)];
    return { id: 'beer', packageType: 'Crate', unitsOfMeasure } as ProductRecord;
  };
  // One crate and one pallet are in the cart, and the crate is the one shown.
  host.product.set(beer(1));
  // The cart drops it at once.
  host.emptied = beer(0);
  await fixture.whenStable();
  const field = (fixture.nativeElement as HTMLElement).querySelector('input');
  if (!field) throw new Error('Nothing to type into');
  field.dispatchEvent(new Event('focus'));
  field.value = '0';
  for (const event of ['input', 'blur']) field.dispatchEvent(new Event(event));
  await fixture.whenStable();
  expect(host.shown().unitCurrent).toMatchObject({ packageType: 'Crate', quantity: 0 });
});
