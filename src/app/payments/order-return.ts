import { Location } from '@angular/common';
import { HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { catchError, defer, map, type Observable, of, switchMap, tap, throwError, throwIfEmpty } from 'rxjs';
import type { Cart, CartLineAddition, RemarkField } from '#app/api/carts/types';
import { isForbidden, isRefused, isUnknown, type Patience, settleAsDone } from '#app/api/lost-answer';
import { KavApiOrdersService } from '#app/api/orders/client';
import { type Order, OrderStatus } from '#app/api/orders/types';
import {
  CartLinesService,
  CartScope,
  cartRemarksReturned,
  cartRestored,
  CartService,
  isMassOrder,
  OrderNotices,
  OrderRecords,
  quantityIn,
  sendableLines,
} from '#app/cart/index';
import { AlertService } from '#app/core/messages/alert-service';
import { tellDoubt } from '#app/core/messages/tell-doubt';
import { tellFailure } from '#app/core/messages/tell-failure';
import { UnfinishedSteps } from '#app/core/session/unfinished-steps';
import { withBrowserLock } from '#app/core/storage/browser-lock';
import { retryWithPauses } from '#app/core/store/operators';
import { isDateSet, PaymentRights } from '#app/order-history/index';
import { isUnheard, noteReturn, wayToAwaited, wayToWait } from './awaited-payments';
import { EarlierPayment } from './earlier-payment';
import { isOf, orderReturn, type ReturningOrder } from './returning-order';

/** Its type names all of them, so that none is forgotten here. */
const remarksOf = (order: Order): Record<RemarkField, string | undefined> => ({
  comment: order.comment,
  purchaseOrderNumber: order.purchaseOrderNumber,
  // An empty one would hide the usual number.
  receiverPhoneNumber: order.receiverPhoneNumber || undefined,
  preferredDeliveryDate: isDateSet(order.preferredDeliveryDate)
    ? order.preferredDeliveryDate.value
    : undefined,
  shipmentMethodCode: order.shipments?.[0]?.shipmentMethodCode,
  invoiceType: order.invoiceType ?? undefined,
});

/** The order that stays, as it stands now, or the cart: with its lines again, unless that has happened before. */
type End = { order: Order } | { cart: Cart | null; isBackInCart?: boolean };

/** Takes the news that an order is gone for an answer. Every other failure stays one. */
const ifGone =
  <T>(answer: T) =>
  (error: unknown): Observable<T> =>
    error instanceof HttpErrorResponse && error.status === 404 ? of(answer) : throwError(() => error);

const gone = new HttpErrorResponse({ status: 404 });

/**
 * Ends the payment of an order that the customer gives up. One that he has just placed goes, and its lines come back to
 * the cart. The order goes first, so never both are left.
 */
@Service()
export class OrderReturn {
  private readonly alertService = inject(AlertService);
  private readonly cartLines = inject(CartLinesService);
  private readonly cartService = inject(CartService);
  private readonly earlierPayment = inject(EarlierPayment);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly location = inject(Location);
  private readonly orderNotices = inject(OrderNotices);
  private readonly orderRecords = inject(OrderRecords);
  private readonly paymentRights = inject(PaymentRights);
  private readonly scope = inject(CartScope);
  private readonly steps = inject(UnfinishedSteps);
  private readonly store = inject(Store);

  constructor() {
    this.steps.register(orderReturn, (returning, cart) => this.goOn(returning, cart));
  }

  /** The cart, as it was when the customer gave up: he may have ordered the same again since. */
  giveUp(number: string, cart: Cart | null = null): Observable<End> {
    const unpaid = this.orderRecords.findUnpaid(number);
    if (!unpaid) return this.endPayment(number, false).pipe(map((order) => ({ order })));
    const { lines, order, outletId, storeId } = unpaid;
    const returning: ReturningOrder = {
      number,
      outletId,
      storeId,
      lines,
      remarks: remarksOf(order),
      coupon: order.coupons?.[0],
    };
    if (cart && this.takes(cart, returning)) returning.before = sendableLines(cart.items);
    const work = defer(() =>
      this.steps.has(orderReturn, isOf(number))
        ? this.endEarlier(number)
        : this.steps.during(orderReturn, returning, returning, this.takeBack(returning)),
    );
    // Another tab may be giving it up, too.
    return withBrowserLock(`kav-return-${number}`, work);
  }

  private takeBack(returning: ReturningOrder): Observable<End> {
    const filled = this.cartService
      .afterPendingChanges(this.fill(returning))
      .pipe(map((cart) => ({ cart, isBackInCart: true })));
    return this.cartService.getCart().pipe(
      switchMap((cart) =>
        cart && this.takes(cart, returning)
          ? this.remove(returning, cart, tellDoubt(this.alertService))
          : this.endPayment(returning.number, false).pipe(map((order) => ({ order }))),
      ),
      switchMap((end) => (end ? of(end) : filled)),
      // A sign-out ends it without an answer.
      throwIfEmpty(),
    );
  }

  /** An earlier page has begun it, and this turn at the cart goes on with it. */
  private endEarlier(number: string): Observable<End> {
    return this.cartService.getCart().pipe(
      switchMap((cart) => {
        if (this.steps.has(orderReturn, isOf(number))) throw new Error('It can be ended later only');
        return this.readDeleted(number).pipe(
          map((order) => ({ order })),
          catchError(ifGone({ cart })),
        );
      }),
    );
  }

  /** Ends at the next visit what a page that was closed or a server that did not answer has left. */
  private goOn(returning: ReturningOrder, cart: Cart): Observable<Cart> {
    if (!this.takes(cart, returning)) return throwError(() => new Error('An upload stands in it'));
    const tell = () => this.alertService.say('success', 'payments.back-in-basket', { isKept: true });
    return this.remove(returning, cart).pipe(
      switchMap((end) => (end ? of(cart) : this.fill(returning).pipe(tap(tell)))),
    );
  }

  /** Nothing once the order is gone, and its lines are still to come back. */
  private remove(returning: ReturningOrder, cart: Cart, patience?: Patience): Observable<End | null> {
    const { isLeaving, number } = returning;
    const stays = this.readDeleted(number).pipe(map((order) => ({ order })));
    const isGone = stays.pipe(
      map(() => false),
      catchError(ifGone(true)),
    );
    return this.endPayment(number, true, isLeaving ? this.readDeleted(number) : undefined).pipe(
      switchMap((order) => {
        // What may still be paid is never deleted.
        const { canGiveUp, canTakeBack } = this.paymentRights.of(order, { isJustPlaced: true });
        if (!canTakeBack || canGiveUp || this.isAwaited(order)) return of({ order });
        this.note(number, { isLeaving: true });
        return settleAsDone(this.kavApiOrdersService.deleteOrder(number), isGone, Boolean, patience).pipe(
          map(() => null),
          // An earlier request may have deleted it.
          catchError((error: unknown) => (isRefused(error) ? stays : throwError(() => error))),
          catchError(ifGone(null)),
        );
      }),
      // Another page may have taken it back before.
      catchError(ifGone(isLeaving ? null : { cart })),
    );
  }

  /** The order as it stands once no payment is under way any more: the last one may just have arrived. */
  private endPayment(
    number: string,
    isJustPlaced: boolean,
    order$ = this.readOrder(number),
  ): Observable<Order> {
    return order$.pipe(
      switchMap((order) => {
        const { canGiveUp, canTakeBack } = this.paymentRights.of(order, { isJustPlaced });
        // Whoever takes the order back ends its payment in every store.
        const mayEnd = canTakeBack || this.earlierPayment.mayEnd();
        if (!canGiveUp || !mayEnd || this.isAwaited(order)) return of(order);
        return this.kavApiOrdersService.cancelUnfinishedPayments(number).pipe(switchMap(() => order$));
      }),
    );
  }

  /** Brings the lines back in a turn at the cart, which others may have filled meanwhile. */
  private fill(returning: ReturningOrder): Observable<Cart> {
    const { coupon, lines, number, remarks } = returning;
    let { before, isAskedFor } = returning;
    const note = (held: readonly CartLineAddition[]) => {
      before = held;
      this.note(number, { before });
    };
    const amountIn = (items: Parameters<typeof quantityIn>[0], line: CartLineAddition) =>
      quantityIn(items, line, this.scope.isSameLine);
    return this.cartLines.readCart().pipe(
      switchMap((cart) => {
        // The customer has turned to another one, and a later turn at this one goes on with it.
        if (!this.takes(cart, returning)) throw new Error('Another cart is open');
        // The order has gone before its lines had left the cart.
        if (this.orderRecords.takeBack(number, cart)) note([]);
        // What has come since is back already, by an earlier try or since the customer has ordered it again.
        const held = lines.map((line) => ({
          ...line,
          quantity: Math.min(amountIn(cart.items, line), amountIn(before ?? cart.items, line)),
        }));
        const missing = lines
          .map((line) => ({ ...line, quantity: line.quantity + amountIn(held, line) }))
          .filter((line) => amountIn(cart.items, line) < line.quantity);
        if (!missing.length) return of(cart);
        note(held);
        const filled = defer(() => this.cartLines.change(cart, missing));
        // Some servers know nothing more of an order that is gone, or never answer. The next try does without them.
        if (cart.items.length || isAskedFor) return filled;
        isAskedFor = true;
        this.note(number, { isAskedFor });
        return this.kavApiOrdersService
          .restoreCartFromDeletedOrder(number)
          .pipe(switchMap((restored) => (restored.items.length ? of(restored) : filled)));
      }),
      // At once, before somebody else changes the cart.
      retryWithPauses(6, 50),
      switchMap((cart) => (coupon ? this.redeem(coupon, cart) : of(cart))),
      tap((cart) => {
        this.orderNotices.end(number);
        for (const action of [cartRestored(cart), cartRemarksReturned(remarks)]) this.store.dispatch(action);
      }),
    );
  }

  /** The server gives a coupon back by itself to an empty cart only. One that stands there already stays. */
  private redeem(coupon: string, cart: Cart): Observable<Cart> {
    if (cart.coupons.length) return of(cart);
    return this.cartLines.addCoupon(coupon).pipe(
      tellFailure(this.alertService),
      catchError(() => of(cart)),
    );
  }

  /** Nothing joins an order that was uploaded. */
  private takes(cart: Cart, returning: ReturningOrder): boolean {
    return this.scope.isSameCart(returning, cart) && !isMassOrder(cart.items);
  }

  private note(number: string, changes: Partial<ReturningOrder>): void {
    this.steps.note(orderReturn, isOf(number), (returning) => ({ ...returning, ...changes }));
  }

  private isAwaited(order: Order): boolean {
    return wayToAwaited(order.number) !== null || isUnheard(order);
  }

  private readOrder(number: string): Observable<Order> {
    const isBackFromPayment = () => this.location.path().startsWith(wayToWait(number).page.join('/'));
    return this.kavApiOrdersService.getOrderNow(number).pipe(
      // Whoever gave it up may have gone forward again and paid, and the server has not heard of that yet.
      tap((order) => isBackFromPayment() && noteReturn(order)),
    );
  }

  /** A 404 says that the order is gone. Some servers refuse to name a deleted one, or call it cancelled. */
  private readDeleted(number: string): Observable<Order> {
    return this.readOrder(number).pipe(
      tap((order) => {
        if (order.status === OrderStatus.Cancelled && !this.paymentRights.of(order).hasMoney) throw gone;
      }),
      catchError((error: unknown) => {
        // Whoever may not see it now learns nothing from that, and goes on later.
        if (isForbidden(error)) throw new Error('Nobody can tell whether the order is gone');
        throw isUnknown(error) ? gone : error;
      }),
    );
  }
}
