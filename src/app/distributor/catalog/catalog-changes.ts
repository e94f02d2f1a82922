import { computed, inject, Injectable, linkedSignal, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { firstValueFrom, forkJoin, Observable } from 'rxjs';
import { KavApiDistributorsService } from '#app/api/distributor/client';
import type { DistributorSettings, ProductAvailability } from '#app/api/distributor/types';
import type { ProductPriceUpdate } from '#app/api/prices/types';
import type { StoreSettings } from '#app/api/settings/types';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { settingsStorePending } from '#app/core/settings/actions';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { patched } from '#app/core/store/unchanged';

/** How a product is offered to customers. */
type Offer = Pick<ProductAvailability, 'isAvailable' | 'allowPreorder' | 'isActive'>;

const offerOf = ({ isAvailable, allowPreorder, isActive }: Offer): Offer => ({
  isAvailable,
  allowPreorder,
  isActive,
});
const isSameOffer = (one: Offer, other?: Offer): boolean =>
  one.isAvailable === other?.isAvailable &&
  one.allowPreorder === other.allowPreorder &&
  one.isActive === other.isActive;

const displayOf = (settings?: StoreSettings | null): DistributorSettings => ({
  displayOutOfStockProductsInCustomersCatalog: Boolean(settings?.displayOutOfStockProductsInCustomersCatalog),
  displayIndicatorForOutOfStockProductsInCustomersCatalog: Boolean(
    settings?.displayIndicatorForOutOfStockProductsInCustomersCatalog,
  ),
});

/**
 * The products of a distributor and what his customers see of them. Unsaved is what differs from what the server has
 * confirmed last, so nothing is forgotten that changes while a save is on its way.
 */
@Injectable()
export class CatalogChanges {
  private readonly alertService = inject(AlertService);
  private readonly distributorsApi = inject(KavApiDistributorsService);
  private readonly store = inject(Store);
  private readonly storeSettings = this.store.selectSignal(selectStoreSettings);

  private readonly listed = signal<readonly ProductAvailability[]>([]);
  private readonly confirmed = signal<ReadonlyMap<string, Offer>>(new Map());
  private readonly confirmedDisplay = linkedSignal(() => displayOf(this.storeSettings()));
  private readonly chosenDisplay = signal<Partial<DistributorSettings>>({});
  private readonly failed = signal(false);
  private saving?: Promise<boolean>;

  readonly products = this.listed.asReadonly();
  readonly hasFailed = this.failed.asReadonly();
  readonly display = computed(() => ({ ...this.confirmedDisplay(), ...this.chosenDisplay() }));

  readonly changed = computed(() =>
    this.listed().filter((product) => !isSameOffer(product, this.confirmed().get(product.productId))),
  );
  private readonly isDisplayChanged = computed(
    () => JSON.stringify(this.display()) !== JSON.stringify(this.confirmedDisplay()),
  );
  readonly exist = computed(() => this.changed().length > 0 || this.isDisplayChanged());

  load(): void {
    this.failed.set(false);
    this.distributorsApi.getProductAvailabilities().subscribe({
      next: (products) => {
        this.listed.set(products);
        this.confirm(products);
      },
      error: () => this.failed.set(true),
    });
  }

  offer({ productId }: ProductAvailability, change: Partial<Offer>): void {
    this.replace(productId, change);
  }

  choose(display: Partial<DistributorSettings>): void {
    this.chosenDisplay.update((before) => ({ ...before, ...display }));
  }

  /** The server has these already. */
  takePrices({ productId, priceForAllCustomers, userGroupPrices }: ProductPriceUpdate): void {
    this.replace(productId, { priceForAllCustomers, userGroupPrices });
  }

  undo(): void {
    this.listed.update((products) =>
      products.map((product) => patched(product, this.confirmed().get(product.productId) ?? {})),
    );
    this.chosenDisplay.set({});
  }

  /** Whether the server has it all now. A second press waits for the first one's answer. */
  save(): Promise<boolean> {
    return (this.saving ??= this.send().finally(() => (this.saving = undefined)));
  }

  private async send(): Promise<boolean> {
    const products = this.changed();
    const display = this.isDisplayChanged() ? this.display() : null;
    const requests: Observable<unknown>[] = [];
    if (products.length) requests.push(this.distributorsApi.updateProductAvailabilities([...products]));
    if (display) requests.push(this.distributorsApi.updateDistributorSettings(display));
    try {
      await firstValueFrom(forkJoin(requests).pipe(tellFailure(this.alertService)));
    } catch {
      return false;
    }
    this.confirm(products);
    if (display) {
      this.confirmedDisplay.set(display);
      this.store.dispatch(settingsStorePending());
    }
    return true;
  }

  private confirm(products: readonly ProductAvailability[]): void {
    const offers = products.map((product) => [product.productId, offerOf(product)] as const);
    this.confirmed.update((before) => new Map([...before, ...offers]));
  }

  private replace(productId: string, change: Partial<ProductAvailability>): void {
    this.listed.update((products) =>
      products.map((product) => (product.productId === productId ? { ...product, ...change } : product)),
    );
  }
}
