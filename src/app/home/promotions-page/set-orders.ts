import { inject, Injectable, OnDestroy, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { filter, first, skip } from 'rxjs';
import type { Promotion } from '#app/api/marketing/types';
import { cartClearWithApiRequest, selectCart, selectCartHasItems } from '#app/cart/index';
import { ProductService, selectPromotionLinesForSetQuantity } from '#app/catalog/index';
import { StoreService } from '#app/core/store/store-service';

interface SetOrder {
  promotion: Promotion;
  newSetQuantity: number;
}

const pause = 500;

/**
 * Orders whole sets of promotions. What is chosen within a moment goes to the cart together, since each change
 * sends all lines and two at once would undo one another.
 */
@Injectable()
export class SetOrders implements OnDestroy {
  private readonly productService = inject(ProductService);
  private readonly store = inject(Store);
  private readonly storeService = inject(StoreService);
  private readonly waiting = new Map<string, SetOrder>();
  private timer?: ReturnType<typeof setTimeout>;

  /** Needs an empty cart, and so an answer first. */
  readonly question = signal<SetOrder | null>(null);
  /** The user would rather keep the cart. */
  readonly refused = signal<SetOrder | null>(null);

  ngOnDestroy(): void {
    this.send();
  }

  order(promotion: Promotion, newSetQuantity: number): void {
    const order = { promotion, newSetQuantity };
    if (promotion.isConsignment && this.storeService.getSelector(selectCartHasItems))
      this.question.set(order);
    else this.add(order);
  }

  answer(isAgreed: boolean): void {
    const order = this.question();
    this.question.set(null);
    if (!order) return;
    if (!isAgreed) return this.refused.set(order);
    this.store.dispatch(cartClearWithApiRequest());
    // When the cart could not be emptied it is read again, and holds what it held.
    this.store
      .select(selectCart)
      .pipe(
        skip(1),
        first(),
        filter(({ items }) => !items.length),
      )
      .subscribe(() => this.add(order));
  }

  private add(order: SetOrder): void {
    this.waiting.set(order.promotion.id, order);
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.send(), pause);
  }

  private send(): void {
    clearTimeout(this.timer);
    const orders = [...this.waiting.values()];
    this.waiting.clear();
    const lines = orders.flatMap((order) =>
      this.storeService.getSelector(selectPromotionLinesForSetQuantity(order)),
    );
    if (!lines.length) return;
    const isConsignment = orders.some(({ promotion }) => promotion.isConsignment);
    this.productService.replaceItemsInCart(lines, isConsignment);
  }
}
