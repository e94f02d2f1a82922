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
  ofStore,
  returnableEmptySku,
  selectAllWantedLines,
  selectCartHasPendingChanges,
  selectStoreOf,
  type WantedLine,
} from '#app/cart/index';
import { FeaturesService } from '#app/core/features/features-service';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { selectEmptiesProducts } from '../store/selectors';

interface Joined {
  sku: string;
  storeId?: string;
  quantity: number;
  more: number;
}

/** Empties that join the cart by themselves, one for each package that a depot delivers. */
@Service()
export class JoiningEmpties {
  private readonly features = inject(FeaturesService);
  private readonly store = inject(Store);
  private readonly settings = this.store.selectSignal(selectStoreSettings);
  private readonly wantedLines = this.store.selectSignal(selectAllWantedLines);
  private readonly hasPendingChanges = this.store.selectSignal(selectCartHasPendingChanges);
  private readonly empties = this.store.selectSignal(selectEmptiesProducts);
  /** What has joined with the last changes: only the server's answer tells of packages that are free. */
  private joined: readonly Joined[] = [];

  constructor() {
    inject(Actions)
      .pipe(ofType(cartFetched), takeUntilDestroyed())
      .subscribe(({ payload }) => this.countGifts(payload));
  }

  get isOn(): boolean {
    return Boolean(this.settings()?.autoAddEmpties) && this.features.ReturnEmpties;
  }

  /** How many more the customer returns than his packages bring. To be asked before they change. */
  moreThanDue(record: ProductRecord): number {
    const empty = this.isOn && this.find(returnableEmptySku(record));
    if (!empty) return 0;
    const storeId = this.store.selectSignal(selectStoreOf(record))();
    const lines = ofStore(this.wantedLines(), storeId);
    const present = lines.find(({ sku }) => sku === empty.sku)?.quantity ?? 0;
    return Math.max(0, present - this.count(empty, lines));
  }

  /** The cart is about to hold so many of this product, as the server counts them. */
  join(record: ProductRecord, quantity: number, more: number): void {
    const empty = this.isOn && this.find(returnableEmptySku(record));
    if (!empty) return;
    const { sku } = empty;
    const storeId = this.store.selectSignal(selectStoreOf(record))();
    const lines = ofStore(this.wantedLines(), storeId);
    const others = lines.filter((line) => line.sku !== record.sku || line.isGift);
    const joined = this.send(empty, [...others, { ...record, quantity } as WantedLine], storeId, more);
    const isOther = (one: Joined) => one.sku !== sku || one.storeId !== storeId;
    this.joined = [...this.joined.filter(isOther), { sku, storeId, quantity: joined, more }];
  }

  private countGifts({ items }: Cart): void {
    if (!this.joined.length || this.hasPendingChanges()) return;
    const { joined } = this;
    this.joined = [];
    for (const { sku, storeId, quantity, more } of joined) {
      const empty = this.find(sku);
      const lines = ofStore(items, storeId);
      // The customer may have changed it himself since.
      const isUntouched = lines.some((line) => line.sku === sku && line.quantity === quantity);
      if (empty && isUntouched && this.count(empty, lines) + more !== quantity)
        this.send(empty, lines, storeId, more);
    }
  }

  private find(sku?: string): Product | undefined {
    return sku ? this.empties().find((product) => product.sku === sku) : undefined;
  }

  private count(empty: Product, lines: readonly WantedLine[]): number {
    return countEmpties(empty, lines, this.features.UsePackagesWithCartsAndOrders);
  }

  private send(
    empty: Product,
    lines: readonly WantedLine[],
    storeId: string | undefined,
    more: number,
  ): number {
    const quantity = this.count(empty, lines) + more;
    this.store.dispatch(
      cartInProgress({
        productId: empty.productId || empty.id,
        storeId,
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
