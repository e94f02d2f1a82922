import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import type { ProductRecord } from '#app/api/catalog/types';
import { Permissions } from '#app/core/session/permissions';
import { selectCurrencyFormat } from '#app/core/settings/selectors';
import { ItemLocationService } from './item-location-service';
import { recommenderKeys } from './recommender-keys';

/** What the analytics read of a product, cart line, order line or recommendation. */
export type AnalyticsItem = Pick<ProductRecord, 'sku' | 'name' | 'salePrice' | 'quantity'> &
  Partial<ProductRecord> & { type?: string; kavRecommendedProductId?: string };

export interface AnalyticsProduct {
  id: string;
  name?: string;
  [field: string]: unknown;
}

/** Product entries of the e-commerce events. Fields without a value are left out. */
@Service()
export class AnalyticsProducts {
  private readonly format = inject(Store).selectSignal(selectCurrencyFormat);
  private readonly locations = inject(ItemLocationService);
  readonly maySeeMoney = inject(Permissions).maySeeMoney;

  describe(item: AnalyticsItem, more: Record<string, unknown> = {}): AnalyticsProduct {
    const entry = {
      id: item.sku,
      name: item.name,
      brand: item.brandGroup,
      category: item.type ?? item.product?.type,
      availability: item.stockStatus,
      ...more,
    };
    return Object.fromEntries(
      Object.entries(entry).filter(([, value]) => value !== undefined),
    ) as AnalyticsProduct;
  }

  /** With where each product was put into the cart, and which recommendation it followed. */
  describeOrdered<Item extends AnalyticsItem>(
    items: readonly Item[],
    priceOf: (item: Item) => number,
  ): AnalyticsProduct[] {
    const locationOf = this.locations.getItemLocationsFromStorage();
    return items.map((item) => {
      const stored = locationOf(item.sku);
      return this.describe(item, {
        price: this.price(priceOf(item)),
        quantity: item.quantity,
        item_list_name: stored?.list_name ?? stored?.location,
        item_location: stored?.location,
        pr_recommender_key: recommenderKeys.get(item.sku),
      });
    });
  }

  /** An amount in minor units as a decimal text. Who may not see it finds it in no record of the page either. */
  price(amount = 0): string | undefined {
    if (!this.maySeeMoney()) return undefined;
    const digits = this.format()?.decimalDigits ?? 2;
    return (Math.round(amount) / 10 ** digits).toFixed(digits);
  }
}
