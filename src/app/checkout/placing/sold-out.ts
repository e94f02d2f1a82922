import { computed, inject, Injectable } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import type { LineItem } from '#app/api/carts/types';
import { OrderSender } from '#app/cart/index';
import { ProductService } from '#app/catalog/index';
import { CartNews } from './cart-news';
import { selectOrderSituation } from './obstacles';

const namesOf = (lines: readonly LineItem[]) => lines.flatMap(({ name }) => name ?? []);

/**
 * Opening the checkout takes out of the cart what has sold out, and says so: who takes the same road every morning
 * would not notice. Others share the cart, so what sells out later bars the order until somebody takes it out.
 */
@Injectable()
export class SoldOut {
  private readonly productService = inject(ProductService);
  private readonly situation = inject(Store).selectSignal(selectOrderSituation);

  readonly names = computed(() => namesOf(this.situation().unavailable));

  constructor() {
    const news = inject(CartNews);
    // The lines of an order on its way stay as they were sent.
    if (inject(OrderSender).isUnderWay()) return;
    this.productService
      .removeOutOfStockFromCart()
      .pipe(takeUntilDestroyed())
      .subscribe((lines) => {
        if (lines.length) news.tell('checkout.dropped', { names: namesOf(lines) });
      });
  }

  takeOut(): void {
    this.productService.takeOut(this.situation().unavailable);
  }
}
