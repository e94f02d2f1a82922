import { computed, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { filter, switchMap } from 'rxjs';
import type { LineItem } from '#app/api/carts/types';
import { OrderSender, selectUndeliverableLines } from '#app/cart/index';
import { ProductService } from '#app/catalog/index';
import { BasketNews } from './basket-news';

/** Takes out of the basket what has sold out, also while the checkout stands open, and says so. */
@Injectable()
export class SoldOut {
  private readonly news = inject(BasketNews);
  private readonly orderSender = inject(OrderSender);
  private readonly translateService = inject(TranslateService);
  private readonly undeliverable = inject(Store).selectSignal(selectUndeliverableLines);

  /** While an order is on its way, its lines stay as they were sent. */
  private readonly lines = computed(() =>
    this.orderSender.isUnderWay() || this.orderSender.found() ? [] : this.undeliverable(),
  );
  /** The server may refuse to let go of them. */
  private readonly dropped = new Set<string>();

  constructor() {
    const productService = inject(ProductService);
    toObservable(this.lines)
      .pipe(
        filter((lines) => lines.some(({ id }) => !this.dropped.has(id))),
        switchMap(() => productService.removeOutOfStockFromCart()),
        takeUntilDestroyed(),
      )
      .subscribe((lines) => this.tell(lines));
  }

  /** Who takes the same road every morning would not notice. */
  private tell(lines: readonly LineItem[]): void {
    for (const { id } of lines) this.dropped.add(id);
    const names = lines.flatMap(({ name }) => name ?? []);
    this.news.tell('dropped', this.translateService.instant('checkout.dropped', { names }) as string);
  }
}
