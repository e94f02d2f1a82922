import { computed, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { filter } from 'rxjs';
import type { LineItem } from '#app/api/carts/types';
import type { ProductRecord } from '#app/api/catalog/types';
import {
  cartChangeFailed,
  cartDataUpdated,
  hasNewPrice,
  PriceNews,
  selectLinesToOrder,
} from '#app/cart/index';
import { ProductService } from '#app/catalog/index';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { selectOnline } from '#app/core/settings/selectors';
import { BasketNews } from './basket-news';

/**
 * Opening the checkout takes over the prices that have changed; some countries do so as long as it is open. Others
 * come with the basket while the page stands open. Nobody orders at a price that he has not read, so each is told
 * beside the old one.
 */
@Injectable()
export class NewPrices {
  private readonly news = inject(BasketNews);
  private readonly priceNews = inject(PriceNews);
  private readonly productService = inject(ProductService);
  private readonly store = inject(Store);
  private readonly translateService = inject(TranslateService);
  private readonly lines = this.store.selectSignal(selectLinesToOrder);
  private readonly isOnline = this.store.selectSignal(selectOnline);
  private readonly goesOn = injectCountryRules().acceptsNewPrices;

  /** What has another price by now, and cannot be ordered before somebody accepts that. */
  readonly names = computed(() =>
    this.lines()
      .filter(hasNewPrice)
      .flatMap(({ name }) => name ?? []),
  );

  /** The prices that the customer has read, by line. */
  private readonly read = new Map<string, number>();
  /** Lines whose new price is on its way. */
  private readonly asked = new Set<string>();
  private isOpening = true;

  constructor() {
    this.store
      .select(selectLinesToOrder)
      .pipe(
        filter((lines) => lines.length > 0),
        takeUntilDestroyed(),
      )
      .subscribe((lines) => {
        this.compare(lines);
        if (this.isOnline() && (this.isOpening || this.goesOn)) this.renew(lines);
        this.isOpening = false;
      });
    const actions$ = inject(Actions);
    actions$.pipe(ofType(cartChangeFailed), takeUntilDestroyed()).subscribe(() => this.asked.clear());
    // After a failure the next look at the cart tries again, though its lines are the same.
    actions$
      .pipe(ofType(cartDataUpdated), takeUntilDestroyed())
      .subscribe(() => this.goesOn && this.isOnline() && this.renew(this.lines()));
  }

  accept(): void {
    this.productService.updateItemPrices();
  }

  private renew(lines: readonly LineItem[]): void {
    const found = lines.filter((line) => hasNewPrice(line) && !this.asked.has(line.id));
    if (!found.length) return;
    for (const { id } of found) this.asked.add(id);
    this.productService.updateItemPrices();
  }

  private compare(lines: readonly (LineItem & Pick<ProductRecord, 'pricedQuantity'>)[]): void {
    const changes = lines.flatMap((line) => {
      const { id, placedPrice, pricedQuantity } = line;
      const before = this.read.get(id);
      if (hasNewPrice(line) && before !== undefined) return [];
      this.asked.delete(id);
      // The server has not priced the customer's own quantity yet.
      if (pricedQuantity !== undefined) {
        this.read.delete(id);
        return [];
      }
      this.read.set(id, placedPrice);
      return before === undefined || before === placedPrice ? [] : this.priceNews.describe(line, before);
    });
    if (changes.length) {
      this.news.tell('prices', this.translateService.instant('checkout.new-prices', { changes }) as string);
    }
  }
}
