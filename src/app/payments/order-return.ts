import { HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { catchError, defer, firstValueFrom, map, Observable, of, switchMap, tap, throwError } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import type { Cart, CheckoutRemarks } from '#app/api/carts/types';
import { KavApiOrdersService } from '#app/api/orders/client';
import type { Order } from '#app/api/orders/types';
import {
  cartPending,
  cartRemarksClear,
  cartRestored,
  CartService,
  isSameCart,
  OrderRecords,
} from '#app/cart/index';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { selectHoldsAllStores } from '#app/core/features/feature-selector';
import { readJson } from '#app/core/storage/storage-service';
import { isDateSet } from '#app/order-history/index';
import { retryWithPauses } from '#app/core/store/operators';

/** An order that goes, as long as its lines are not back in the cart of its outlet and store. */
type Returning = Pick<Order, 'number' | 'outletId' | 'storeId'> & {
  userId?: string;
  remarks?: CheckoutRemarks;
};

/** What the customer had wished and written, which he orders with again. */
const remarksOf = (order: Order): CheckoutRemarks => ({
  comment: order.comment ?? '',
  purchaseOrderNumber: order.purchaseOrderNumber ?? '',
  preferredDeliveryDate: isDateSet(order.preferredDeliveryDate) ? order.preferredDeliveryDate.value : '',
  shipmentMethodCode: order.shipments?.[0]?.shipmentMethodCode ?? '',
  ...(order.receiverPhoneNumber && { receiverPhoneNumber: order.receiverPhoneNumber }),
});

/** Of all users and carts. An older version kept one order alone. */
const read = (): Returning[] => [readJson<Returning | Returning[]>(StorageKey.returningOrder) ?? []].flat();

/** With the last word on this order, or without any. */
const write = (number: string, ...last: Returning[]): void => {
  const orders = [...read().filter((order) => order.number !== number), ...last];
  if (orders.length) localStorage.setItem(StorageKey.returningOrder, JSON.stringify(orders));
  else localStorage.removeItem(StorageKey.returningOrder);
};

const isUnknown = (error: unknown): boolean => error instanceof HttpErrorResponse && error.status === 404;

/**
 * Gives an order up and its lines back to the cart. The order goes first, so never both are left. What is still to be
 * done stands in the browser's storage, and whoever reads the cart next does it.
 */
@Service()
export class OrderReturn {
  private readonly cartService = inject(CartService);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly orderRecords = inject(OrderRecords);
  private readonly store = inject(Store);
  private readonly holdsAllStores = this.store.selectSignal(selectHoldsAllStores);
  private readonly user = this.store.selectSignal(selectAuthUser);

  /** Nothing when the order has stayed, since its lines would take the place of others. Fails when nobody knows. */
  async takeBack(order: Order): Promise<Cart | null> {
    try {
      return await this.inTurn((cart) =>
        !cart.items.length && this.isCartOf(order, cart) ? this.exchange(order) : of(null),
      );
    } catch (error) {
      this.store.dispatch(cartPending());
      if (this.returning().some(({ number }) => number === order.number)) throw error;
      return null;
    }
  }

  /** What an earlier page has begun. A cart that holds something has the lines already, or is a new one. */
  async finish(): Promise<void> {
    if (!this.returning().length) return;
    await this.inTurn((cart) => {
      const order = this.returning().find((returning) => this.isCartOf(returning, cart));
      if (!order) return of(null);
      const strikeOff = () => write(order.number);
      return this.isThere(order.number).pipe(
        switchMap((isThere) => (isThere || cart.items.length ? of(null) : this.restore(order))),
        tap({ next: strikeOff, error: (error: unknown) => isUnknown(error) && strikeOff() }),
      );
    });
  }

  /** The cart is read in the same turn as it is filled, so that nobody puts anything into it meanwhile. */
  private async inTurn(change: (cart: Cart) => Observable<Cart | null>): Promise<Cart | null> {
    const turn = this.kavApiCartsService.getCart().pipe(switchMap(change));
    const cart = await firstValueFrom(this.cartService.afterPendingChanges(turn));
    if (cart) this.store.dispatch(cartRestored(cart));
    return cart;
  }

  private exchange(order: Order): Observable<Cart | null> {
    const { number, outletId, storeId } = order;
    const returning = { number, outletId, storeId, userId: this.user()?.id, remarks: remarksOf(order) };
    return defer(() => {
      write(number, returning);
      this.orderRecords.takeBack(number);
      return this.remove(number);
    }).pipe(
      switchMap((isGone) => (isGone ? this.restore(returning) : of(null))),
      tap(() => write(number)),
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
      catchError((error: unknown) => (isUnknown(error) ? of(false) : throwError(() => error))),
    );
  }

  private restore({ number, remarks }: Returning): Observable<Cart> {
    return this.kavApiOrdersService.restoreCartFromDeletedOrder(number).pipe(
      retryWithPauses(3, 500),
      tap(() => this.store.dispatch(cartRemarksClear(remarks))),
    );
  }

  private returning(): Returning[] {
    return read().filter(({ userId }) => userId === this.user()?.id);
  }

  private isCartOf(order: Pick<Order, 'outletId' | 'storeId'>, cart: Cart): boolean {
    return isSameCart(order, cart, this.holdsAllStores());
  }
}
