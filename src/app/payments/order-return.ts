import { HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { catchError, map, type Observable, of, switchMap, tap, throwError, throwIfEmpty } from 'rxjs';
import type { Cart, CheckoutRemarks } from '#app/api/carts/types';
import { isRefused, type Patience, settleAsDone } from '#app/api/lost-answer';
import { KavApiOrdersService } from '#app/api/orders/client';
import type { Order } from '#app/api/orders/types';
import {
  CartLinesService,
  cartRemarksClear,
  cartRestored,
  CartService,
  isSameCart,
  OrderRecords,
} from '#app/cart/index';
import { selectHoldsAllStores } from '#app/core/features/feature-selector';
import { AlertService } from '#app/core/messages/alert-service';
import { tellDoubt } from '#app/core/messages/tell-doubt';
import { UnfinishedSteps } from '#app/core/session/unfinished-steps';
import { retryWithPauses } from '#app/core/store/operators';
import { isDateSet, PaymentRights } from '#app/order-history/index';
import { isUnheard, wayToAwaited } from './awaited-payments';
import { EarlierPayment } from './earlier-payment';
import { orderReturn, type ReturningOrder } from './returning-order';

const remarksOf = (order: Order): CheckoutRemarks => ({
  comment: order.comment ?? '',
  purchaseOrderNumber: order.purchaseOrderNumber ?? '',
  preferredDeliveryDate: isDateSet(order.preferredDeliveryDate) ? order.preferredDeliveryDate.value : '',
  shipmentMethodCode: order.shipments?.[0]?.shipmentMethodCode ?? '',
  ...(order.receiverPhoneNumber && { receiverPhoneNumber: order.receiverPhoneNumber }),
});

/** The order that stays, as it stands now, or the cart that has its lines again. */
type End = { order: Order } | { cart: Cart };

const toEnd = (order: Order): End => ({ order });

const isUnknown = (error: unknown): boolean => error instanceof HttpErrorResponse && error.status === 404;

/**
 * Ends the payment of an order that the customer gives up. One that he has just placed goes, and its lines come back to
 * the basket. The order goes first, so never both are left.
 */
@Service()
export class OrderReturn {
  private readonly alertService = inject(AlertService);
  private readonly cartLines = inject(CartLinesService);
  private readonly cartService = inject(CartService);
  private readonly earlierPayment = inject(EarlierPayment);
  private readonly holdsAllStores = inject(Store).selectSignal(selectHoldsAllStores);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly orderRecords = inject(OrderRecords);
  private readonly paymentRights = inject(PaymentRights);
  private readonly steps = inject(UnfinishedSteps);
  private readonly store = inject(Store);

  constructor() {
    this.steps.register(orderReturn, (returning, cart) => this.goOn(returning, cart));
  }

  giveUp(number: string): Observable<End> {
    const unpaid = this.orderRecords.findUnpaid(number);
    if (!unpaid) return this.endPayment(number, false).pipe(map(toEnd));
    const { lines, order: placed } = unpaid;
    const returning: ReturningOrder = { number, lines, remarks: remarksOf(placed) };
    const isOfCart = (cart: Cart) => isSameCart(unpaid, cart, this.holdsAllStores());
    // This turn also ends what an earlier page has begun.
    const work = this.cartService.getCart().pipe(
      switchMap((cart) => {
        if (!cart || !isOfCart(cart)) return this.endPayment(number, false).pipe(map(toEnd));
        return this.remove(number, tellDoubt(this.alertService)).pipe(
          map((order) => order && toEnd(order)),
          // It has gone before, and its lines are in the basket.
          catchError((error: unknown) => (isUnknown(error) ? of({ cart }) : throwError(() => error))),
          switchMap((end) => (end ? of(end) : this.fillInTurn(returning, isOfCart))),
        );
      }),
      // A sign-out ends it without an answer.
      throwIfEmpty(),
    );
    return this.steps.during(orderReturn, unpaid, returning, work);
  }

  /** At the next visit, when the page was closed in between or the server did not answer. */
  private goOn(returning: ReturningOrder, cart: Cart): Observable<Cart> {
    return this.remove(returning.number).pipe(
      catchError((error: unknown) => (isUnknown(error) ? of(null) : throwError(() => error))),
      switchMap((order) => {
        if (order) return of(cart);
        return this.fill(cart, returning).pipe(
          tap(() => this.alertService.success(null, true, 'payments.back-in-basket')),
        );
      }),
    );
  }

  /** The order if it stays; nothing once it is gone. */
  private remove(number: string, patience?: Patience): Observable<Order | null> {
    const isGone = this.readOrder(number).pipe(
      map(() => false),
      catchError((error: unknown) => (isUnknown(error) ? of(true) : throwError(() => error))),
    );
    return this.endPayment(number, true).pipe(
      switchMap((order) => {
        // What may still be paid is never deleted.
        const { canGiveUp, canTakeBack } = this.paymentRights.of(order, { isJustPlaced: true });
        if (!canTakeBack || canGiveUp || this.isAwaited(order)) return of(order);
        this.orderRecords.takeBack(number);
        const removing = this.kavApiOrdersService.deleteOrder(number);
        return settleAsDone(removing, isGone, Boolean, patience).pipe(
          map(() => null),
          catchError((error: unknown) => {
            if (isUnknown(error)) return of(null);
            return isRefused(error) ? of(order) : throwError(() => error);
          }),
        );
      }),
    );
  }

  /** The order as it stands once no payment is under way any more: the last one may just have arrived. */
  private endPayment(number: string, isJustPlaced: boolean): Observable<Order> {
    return this.readOrder(number).pipe(
      switchMap((order) => {
        const { canGiveUp, canTakeBack } = this.paymentRights.of(order, { isJustPlaced });
        // Whoever takes the order back ends its payment in every store.
        const mayEnd = canTakeBack || this.earlierPayment.mayEnd();
        if (!canGiveUp || !mayEnd || this.isAwaited(order)) return of(order);
        const ended = this.kavApiOrdersService.cancelUnfinishedPayments(number);
        return ended.pipe(switchMap(() => this.readOrder(number)));
      }),
    );
  }

  private fillInTurn(returning: ReturningOrder, isOfCart: (cart: Cart) => boolean): Observable<End> {
    const filled = this.cartLines.currentCart().pipe(
      switchMap((cart) => {
        // The customer has turned to another one, and the next turn at his goes on with it.
        if (!isOfCart(cart)) throw new Error('Another cart is open');
        return this.fill(cart, returning);
      }),
    );
    return this.cartService.afterPendingChanges(filled).pipe(map((cart) => ({ cart })));
  }

  /** In a turn at the cart, which may have the lines already, or hold others by now. */
  private fill(cart: Cart, { lines, number, remarks }: ReturningOrder): Observable<Cart> {
    const { isSameLine } = this.cartLines;
    const isThere = (line: (typeof lines)[number]) =>
      cart.items.some((item) => isSameLine(item, line) && item.quantity >= line.quantity);
    if (cart.items.length && lines.every(isThere)) return of(cart);
    const filled = cart.items.length
      ? this.cartLines.fill(cart, { lines })
      : this.kavApiOrdersService.restoreCartFromDeletedOrder(number).pipe(retryWithPauses(3, 500));
    return filled.pipe(
      tap((restored) => {
        for (const news of [cartRemarksClear(remarks), cartRestored(restored)]) this.store.dispatch(news);
      }),
    );
  }

  private isAwaited(order: Order): boolean {
    return wayToAwaited(order.number) !== null || isUnheard(order);
  }

  private readOrder(number: string): Observable<Order> {
    return this.kavApiOrdersService.getOrderNow(number);
  }
}
