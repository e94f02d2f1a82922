import { HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { catchError, defer, firstValueFrom, map, Observable, of, switchMap, tap, throwError } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import type { Cart } from '#app/api/carts/types';
import { KavApiOrdersService } from '#app/api/orders/client';
import type { Order } from '#app/api/orders/types';
import { cartPending, cartRestored, CartService } from '#app/cart/index';
import { StorageKey } from '#app/core/config/storage-key';
import { retryWithPauses } from '#app/core/store/operators';

/** The order that goes while its lines are not back yet. */
const returning = (): string | null => localStorage.getItem(StorageKey.returningOrder);

/** Gives an order up and its lines back to the basket. Whatever breaks off in between, never both are left. */
@Service()
export class OrderReturn {
  private readonly cartService = inject(CartService);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly store = inject(Store);

  /** Nothing when the order has stayed, since its lines would take the place of others. Fails when nobody knows. */
  async takeBack(order: Order): Promise<Cart | null> {
    try {
      return await this.inTurn((cart) => (hasRoomFor(order, cart) ? this.exchange(order.number) : of(null)));
    } catch (error) {
      this.store.dispatch(cartPending());
      if (returning()) throw error;
      return null;
    }
  }

  /** What an earlier page has begun. A basket that holds something has its lines already, or is a new one. */
  async finish(): Promise<void> {
    if (!returning()) return;
    await this.inTurn((cart) => {
      const number = returning();
      if (!number) return of(null);
      return this.isThere(number).pipe(
        switchMap((isThere) => (isThere || cart.items.length ? of(null) : this.restore(number))),
        tap(() => localStorage.removeItem(StorageKey.returningOrder)),
      );
    });
  }

  /** The basket is read in the same turn as it is filled, so that nobody puts anything into it meanwhile. */
  private async inTurn(change: (cart: Cart) => Observable<Cart | null>): Promise<Cart | null> {
    const turn = this.kavApiCartsService.getCart().pipe(switchMap(change));
    const cart = await firstValueFrom(this.cartService.afterPendingChanges(turn));
    if (cart) this.store.dispatch(cartRestored(cart));
    return cart;
  }

  private exchange(number: string): Observable<Cart | null> {
    return defer(() => {
      localStorage.setItem(StorageKey.returningOrder, number);
      return this.remove(number);
    }).pipe(
      switchMap((isGone) => (isGone ? this.restore(number) : of(null))),
      tap(() => localStorage.removeItem(StorageKey.returningOrder)),
    );
  }

  /** After a failure the server may have done it all the same. */
  private remove(number: string): Observable<boolean> {
    return this.kavApiOrdersService.deleteOrder(number).pipe(
      map(() => true),
      catchError(() => this.isThere(number).pipe(map((isThere) => !isThere))),
    );
  }

  private isThere(number: string): Observable<boolean> {
    return this.kavApiOrdersService.getOrderNow(number).pipe(
      map(() => true),
      catchError((error: unknown) =>
        error instanceof HttpErrorResponse && error.status === 404 ? of(false) : throwError(() => error),
      ),
    );
  }

  private restore(number: string): Observable<Cart> {
    return this.kavApiOrdersService.restoreCartFromDeletedOrder(number).pipe(retryWithPauses(3, 500));
  }
}

/** The server keeps a cart for each outlet and store, and fills the one that is open now. */
const hasRoomFor = ({ outletId, storeId }: Order, cart: Cart): boolean => {
  const isSame = (one?: string, other?: string) => !one || !other || one === other;
  return !cart.items.length && isSame(outletId, cart.outletId) && isSame(storeId, cart.storeId);
};
