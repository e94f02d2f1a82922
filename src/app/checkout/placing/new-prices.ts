import { inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { filter } from 'rxjs';
import type { LineItem } from '#app/api/carts/types';
import {
  acceptsNewPrices,
  cartChangeFailed,
  cartDataUpdated,
  hasNewPrice,
  PriceNews,
  selectCartItems,
} from '#app/cart/index';
import { ProductService } from '#app/catalog/index';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { selectOnline } from '#app/core/settings/selectors';
import { BasketNews } from './basket-news';

/**
 * Opening the checkout takes over the prices that have changed; Greece and Italy do so as long as it is open. Nobody
 * orders at a price that he has not read, so each is told beside the old one.
 */
@Injectable()
export class NewPrices {
  private readonly news = inject(BasketNews);
  private readonly priceNews = inject(PriceNews);
  private readonly productService = inject(ProductService);
  private readonly store = inject(Store);
  private readonly translateService = inject(TranslateService);
  private readonly lines = this.store.selectSignal(selectCartItems);
  private readonly isOnline = this.store.selectSignal(selectOnline);
  private readonly goesOn = acceptsNewPrices(inject(ConfigurationService).getCurrentConfiguration());

  /** As the customer knows them, until their new price is there. */
  private readonly outdated = new Map<string, LineItem>();
  private isOpening = true;

  constructor() {
    this.store
      .select(selectCartItems)
      .pipe(
        filter((lines) => lines.length > 0),
        takeUntilDestroyed(),
      )
      .subscribe((lines) => {
        this.tell(lines.filter((line) => this.outdated.has(line.id) && !hasNewPrice(line)));
        if (this.isOnline() && (this.isOpening || this.goesOn)) this.renew(lines);
        this.isOpening = false;
      });
    const actions$ = inject(Actions);
    actions$.pipe(ofType(cartChangeFailed), takeUntilDestroyed()).subscribe(() => this.outdated.clear());
    // After a failure the next look at the cart tries again, though its lines are the same.
    actions$
      .pipe(ofType(cartDataUpdated), takeUntilDestroyed())
      .subscribe(() => this.goesOn && this.isOnline() && this.renew(this.lines()));
  }

  private renew(lines: readonly LineItem[]): void {
    const found = lines.filter((line) => hasNewPrice(line) && !this.outdated.has(line.id));
    if (!found.length) return;
    for (const line of found) this.outdated.set(line.id, line);
    this.productService.updateItemPrices();
  }

  private tell(renewed: readonly LineItem[]): void {
    const changes = renewed.flatMap((line) => {
      const oldPrice = this.outdated.get(line.id)?.placedPrice;
      this.outdated.delete(line.id);
      return oldPrice === line.placedPrice ? [] : this.priceNews.describe(line, oldPrice);
    });
    if (changes.length) {
      this.news.tell('prices', this.translateService.instant('checkout.new-prices', { changes }) as string);
    }
  }
}
