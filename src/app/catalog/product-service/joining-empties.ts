import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import type { Cart } from '#app/api/carts/types';
import type { Product, ProductRecord } from '#app/api/catalog/types';
import {
  cartFetched,
  cartInProgress,
  countEmpties,
  returnableEmptySku,
  selectCartHasPendingChanges,
  selectWantedLines,
  type WantedLine,
} from '#app/cart/index';
import { FeaturesService } from '#app/core/features/features-service';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { StoreService } from '#app/core/store/store-service';
import { selectEmptiesProducts } from '../store/selectors';

/** Empties that join the cart by themselves, one for each package of all that is in it. */
@Service()
export class JoiningEmpties {
  private readonly features = inject(FeaturesService);
  private readonly store = inject(Store);
  private readonly storeService = inject(StoreService);
  /** By SKU, what has joined with the last change: only the server's answer tells of packages that are free. */
  private readonly joined = new Map<string, number>();

  constructor() {
    inject(Actions)
      .pipe(ofType(cartFetched), takeUntilDestroyed())
      .subscribe(({ payload }) => this.countGifts(payload));
  }

  get isOn(): boolean {
    const settings = this.storeService.getSelector(selectStoreSettings);
    return Boolean(settings?.autoAddEmpties) && this.features.ReturnEmpties;
  }

  /** The cart is about to hold so many of this product, as the server counts them. */
  join(record: ProductRecord, quantity: number): void {
    const empty = this.isOn && this.find(returnableEmptySku(record));
    if (!empty) return;
    const lines = this.storeService.getSelector(selectWantedLines);
    const others = lines.filter((line) => line.sku !== record.sku || line.isGift);
    this.joined.set(empty.sku, this.send(empty, [...others, { ...record, quantity } as WantedLine]));
  }

  private countGifts({ items }: Cart): void {
    if (!this.joined.size || this.storeService.getSelector(selectCartHasPendingChanges)) return;
    const joined = [...this.joined];
    this.joined.clear();
    for (const [sku, quantity] of joined) {
      const empty = this.find(sku);
      // The customer may have changed it himself since.
      const isUntouched = items.some((line) => line.sku === sku && line.quantity === quantity);
      if (empty && isUntouched && this.count(empty, items) !== quantity) this.send(empty, items);
    }
  }

  private find(sku?: string): Product | undefined {
    return sku
      ? this.storeService.getSelector(selectEmptiesProducts).find((product) => product.sku === sku)
      : undefined;
  }

  private count(empty: Product, lines: readonly WantedLine[]): number {
    return countEmpties(empty, lines, this.features.UsePackagesWithCartsAndOrders);
  }

  private send(empty: Product, lines: readonly WantedLine[]): number {
    const quantity = this.count(empty, lines);
    this.store.dispatch(
      cartInProgress({
        productId: empty.productId || empty.id,
        quantity,
        comesWithPackages: true,
        packageSize: empty.packageSize ?? 0,
        packageTypeQel: empty.unitCurrent?.packageType,
        product: empty,
      }),
    );
    return quantity;
  }
}
