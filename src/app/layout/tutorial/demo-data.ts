import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import type { TutorialPage } from '#app/api/tutorials/types';
import { cartFetched, selectCart, selectCartHasPendingChanges } from '#app/cart/index';
import { mockCart } from './mock-cart';
import { mockOrder } from './mock-order';
import { ordersResponseFetched, ordersResponsePending, selectOrdersResponse } from '#app/order-history/index';

/** Gives a tutorial something to point at on a page that is still empty. */
@Service()
export class DemoData {
  private readonly store = inject(Store);
  private readonly response = this.store.selectSignal(selectOrdersResponse);
  private readonly cart = this.store.selectSignal(selectCart);
  private readonly hasPendingChanges = this.store.selectSignal(selectCartHasPendingChanges);
  private takeBack?: () => void;

  show(page: TutorialPage): void {
    if (page === 'previous-orders') this.showOrder();
    if (page === 'new-order') this.showCart();
  }

  clear(): void {
    this.takeBack?.();
    this.takeBack = undefined;
  }

  private showOrder(): void {
    const response = this.response();
    if (response.orders.length) return;
    this.store.dispatch(ordersResponseFetched({ ...response, orders: [mockOrder], totalCount: 1 }));
    this.takeBack = () => this.store.dispatch(ordersResponsePending());
  }

  private showCart(): void {
    const cart = this.cart();
    // Unsent changes go to the server together with the lines that the store holds.
    if (cart.items.length || this.hasPendingChanges()) return;
    // Without an id, its line never reaches the server with the lines that the user changes meanwhile.
    const demoCart = { ...cart, ...mockCart, id: '' };
    this.store.dispatch(cartFetched(demoCart));
    this.takeBack = () => {
      if (this.cart() === demoCart) this.store.dispatch(cartFetched(cart));
    };
  }
}
