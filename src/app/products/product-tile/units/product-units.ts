import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import type { ProductRecord, UnitOfMeasure } from '#app/api/catalog/types';
import { selectCartId } from '#app/cart/index';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { packagesInLoad } from '#app/core/quantity/units';
import { ownedSignal } from '#app/core/session/owned';
import { defaultUnit, loadsOf, packageInPlaceOf } from './default-unit';

interface Shown {
  chosen?: string;
  /** The user has chosen the unit, which is not only the one that is ordered. */
  isOwnChoice: boolean;
  record: ProductRecord;
}

/**
 * The unit of measure in which each product shows. Lists map their records with `shown` before they hand them to
 * tiles and quantity inputs: the result names the unit in `unitCurrent`, and stays the same object until the
 * record or the choice changes.
 */
@Service()
export class ProductUnits {
  private readonly configuration = inject(ConfigurationService).getCurrentConfiguration();
  private readonly rules = injectCountryRules();
  private readonly features = inject(FeaturesService);
  private readonly router = inject(Router);
  /** By the id of the product or line: the chosen unit, or its type where loads are ordered. */
  private readonly choices = ownedSignal(selectCartId, (): Readonly<Record<string, string>> => ({}));
  private readonly known = new WeakMap<ProductRecord, Shown>();
  /** By the id of the product: the unit in which it came into the cart, and all in which the cart held it last. */
  private readonly held = ownedSignal(
    selectCartId,
    () => new Map<string, { unit?: string; inCart: readonly string[] }>(),
  );
  /** By the id of what has one line for all its loads: the one that was ordered. */
  private readonly heldLoads = ownedSignal(selectCartId, () => new Map<string, string>());

  /** A card offers no other unit, so what was chosen elsewhere does not count there. */
  shown<Shape extends ProductRecord>(record: Shape, isCard = false): Shape {
    const own = isCard ? undefined : this.choices()[record.id];
    const chosen = own ?? this.heldUnit(record) ?? this.firstLoad(record);
    const isOwnChoice = own !== undefined;
    const known = this.known.get(record);
    if (known && known.chosen === chosen && known.isOwnChoice === isOwnChoice) return known.record as Shape;
    const shown = this.withUnit(record, isOwnChoice, chosen);
    if (this.rules.ordersLoads && shown.unitCurrent?.quantity)
      this.heldLoads().set(record.id, this.keyOf(shown.unitCurrent));
    this.known.set(record, { chosen, isOwnChoice, record: shown });
    this.known.set(shown, { chosen, isOwnChoice, record: shown });
    return shown as Shape;
  }

  choose(record: ProductRecord, unit: UnitOfMeasure): void {
    this.choices.update((choices) => ({ ...choices, [record.id]: this.keyOf(unit) }));
  }

  /**
   * A pallet in the cart shows as one, also after a reload. Whoever counts it down to 0 stays with it: the next press
   * would take out the crates that the cart holds as well. But crates that have come in its place show.
   */
  private heldUnit(record: ProductRecord): string | undefined {
    const { id, packageType, packageTypeQel, quantity, unitsOfMeasure = [] } = record;
    // Kegs have one line for all their loads, which says itself what it holds. A line that was written without the network
    // has the id of its product, and knows no other unit.
    if (unitsOfMeasure.every((unit) => unit.id === id))
      return quantity ? undefined : this.heldLoads().get(id);
    const held = unitsOfMeasure.filter((unit) => unit.quantity > 0);
    const inCart = held.map((unit) => this.keyOf(unit));
    const before = this.held().get(id);
    const wasThere = inCart.some((unit) => before?.inCart.includes(unit));
    const usual = this.rules.ordersLoads ? packageTypeQel : packageType;
    const first = held.find((unit) => unit.packageType === usual) ?? held[0];
    const unit = first && !wasThere ? this.keyOf(first) : before?.unit;
    this.held().set(id, { unit, inCart });
    // The product itself describes its own package.
    return unit === id ? undefined : unit;
  }

  /** The catalogue may begin with the layer, where a product has one. */
  private firstLoad({ packageTypeQel = 'Layer' }: ProductRecord): string | undefined {
    const beginsHere = this.rules.beginsWithLayer && this.router.url.includes('/brands/all');
    return beginsHere ? packageTypeQel : undefined;
  }

  /** Several loads of a product share its id. */
  private keyOf({ id, packageType = '' }: UnitOfMeasure): string {
    return this.rules.ordersLoads ? packageType : id;
  }

  private withUnit(record: ProductRecord, isOwnChoice: boolean, chosen?: string): ProductRecord {
    const unitsOfMeasure = record.unitsOfMeasure ?? this.loadsOf(record);
    if (!unitsOfMeasure) return record;
    const choice = unitsOfMeasure.find((unit) => this.keyOf(unit) === chosen);
    const present = record.unitCurrent && this.keyOf(record.unitCurrent);
    const held = unitsOfMeasure.find((unit) => this.keyOf(unit) === present);
    const unit =
      choice ?? held ?? record.unitCurrent ?? defaultUnit(record, unitsOfMeasure, this.configuration);
    // Who has just chosen pallets reads that 60 kegs are 1.5 of them.
    const single =
      isOwnChoice && choice ? undefined : packageInPlaceOf(unit, record, this.configuration, chosen);
    if (single) return this.withPackage(record, unitsOfMeasure, single);
    const shown = { ...record, unitsOfMeasure, unitCurrent: unit };
    if (!this.rules.ordersLoads) return choice ? { ...shown, ...this.packagingOf(choice, record) } : shown;
    const { packagesPerPallet, stockStatus } = record;
    // A load is made of the packages that the product names.
    const hasPackaging = unit?.packageName && packagesInLoad(record, this.configuration, unit) === 1;
    return {
      ...shown,
      ...(hasPackaging && { ...this.packagingOf(unit, record), packagesPerPallet, stockStatus }),
      ...(choice && { packageTypeQel: choice.packageType }),
    };
  }

  private withPackage(record: ProductRecord, units: UnitOfMeasure[], single: UnitOfMeasure): ProductRecord {
    const unitCurrent = units.find(({ packageType }) => packageType === single.packageType) ?? single;
    const unitsOfMeasure = units.includes(unitCurrent) ? units : [unitCurrent, ...units];
    return { ...record, unitsOfMeasure, unitCurrent, packageTypeQel: unitCurrent.packageType };
  }

  private loadsOf(record: ProductRecord): UnitOfMeasure[] | undefined {
    // Where pallets are sold under ids of their own, the line of a crate is no way to them.
    const { product } = record;
    const hasOwnUnits = product?.unitsOfMeasure?.some(({ id }) => id !== product.id);
    return this.rules.ordersLoads && !hasOwnUnits ? loadsOf(record, this.configuration) : undefined;
  }

  private packagingOf(unit: UnitOfMeasure, record: ProductRecord): Partial<ProductRecord> {
    const {
      alcoholContent,
      emptiesDeposit,
      excise,
      packageName,
      packagesPerPallet,
      sku,
      unitName,
      unitType,
    } = unit;
    const keepsStock = this.features.ShowStockLevelOnLineItems && !unit.stockStatus;
    return {
      ...{ alcoholContent, emptiesDeposit, excise, packageName, packagesPerPallet, sku, unitName, unitType },
      name: unit.catalogName ?? record.name,
      ...(unit.images?.length && { images: unit.images, imageUrl: undefined }),
      stockStatus: keepsStock ? record.stockStatus : unit.stockStatus,
    };
  }
}
