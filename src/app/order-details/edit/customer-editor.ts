/*
 * Implements the order editor for customers: it converts between items on screen and edited lines,
 * has the server recalculate an order, and saves it. Both requests go through send() and differ in
 * the saveOrder flag. When one fails, explain() reads the order again to find out whether its
 * status is the reason. Orders that were renewed or saved are dispatched to the store, while a
 * recalculated one is just returned.
 */
import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { catchError, EMPTY, firstValueFrom, Observable, of, switchMap, tap, throwError } from 'rxjs';
import type { Product } from '#app/api/catalog/types';
import type { OrderEditRequest } from '#app/api/orders/requests';
import { type Finding, isAnswer, settle } from '#app/api/lost-answer';
import { type Order, type OrderLineItem, OrderStatus } from '#app/api/orders/types';
import { FeaturesService } from '#app/core/features/features-service';
import { asScreensCount, asServerCounts } from '#app/core/quantity/units';
import { injectOrderName, OrderService, updateOrder } from '#app/order-history/index';
import { Attendance } from '#app/core/inactivity/attendance';
import { AlertService } from '#app/core/messages/alert-service';
import { tellDoubt } from '#app/core/messages/tell-doubt';
import { tellFailure } from '#app/core/messages/tell-failure';
import { forItsUser } from '#app/core/session/kept-work';
import { OrderDetailsService } from '../order-details-service';
import { type EditedLine, linesOf, type OrderEditor } from './order-editor';

/** Changes an order while its distributor still lets customers do so. Gifts come and go by themselves. */
@Service()
export class CustomerEditor implements OrderEditor {
  private readonly alertService = inject(AlertService);
  private readonly attendance = inject(Attendance);
  private readonly countsPackages = inject(FeaturesService).UsePackagesWithCartsAndOrders;
  private readonly nameOf = injectOrderName();
  private readonly orderDetailsService = inject(OrderDetailsService);
  private readonly orderService = inject(OrderService);
  private readonly store = inject(Store);

  /** The order as it is now, for a start; null when it cannot be read. */
  async renew(order: Order): Promise<Order | null> {
    try {
      const now = await firstValueFrom(this.read(order).pipe(tellFailure(this.alertService)));
      this.store.dispatch(updateOrder(now));
      return now;
    } catch {
      return null;
    }
  }

  read({ number }: Order): Observable<Order> {
    return this.orderService.getOrderNow(number);
  }

  /**
   * The stored quantity goes into the line, not the one on screen; quantity steps in where none is
   * stored. Gifts give null, so they don't become lines to edit.
   */
  lineOf({ id, isGift, productId, quantity, storedQuantity = quantity }: OrderLineItem): EditedLine | null {
    return isGift ? null : { id, productId, isGift: false, quantity: storedQuantity };
  }

  withQuantity(row: OrderLineItem, storedQuantity: number): OrderLineItem {
    // Both quantities are set together, because the screen reads one and lineOf() the other.
    return { ...row, storedQuantity, quantity: this.packagesIn(row, storedQuantity) };
  }

  packagesIn({ packageSize }: OrderLineItem, storedQuantity: number): number {
    return asScreensCount(storedQuantity, packageSize, this.countsPackages);
  }

  withProduct(lines: readonly EditedLine[], product: Product, packages: number): EditedLine[] {
    const { id, packageSize, productId = id } = product;
    const inUnits = (count: number) => asServerCounts(count, packageSize, this.countsPackages);
    const added = { productId, isGift: false, quantity: inUnits(packages) };
    // What is less than a package gives way to the packages that join.
    const place = lines.findIndex((line) => line.productId === productId && line.quantity < inUnits(1));
    // Suppose a package is 24 units and two are added. A line of this product at 10 becomes 48,
    // not 58, and keeps its id and place. A line at 24 is left alone, and a new one is appended.
    return place < 0 ? [...lines, added] : lines.with(place, { ...lines[place], ...added });
  }

  recalculate(order: Order, lines: readonly EditedLine[]): Observable<Order> {
    return this.send(order, lines, false).pipe(catchError((error: unknown) => this.explain(order, error)));
  }

  /** Saves the order. Nothing comes where that is no longer possible, since the customer has read why. */
  save(order: Order, lines: readonly EditedLine[]): Observable<Order> {
    const change = this.send(order, lines, true);
    const judge = (found: Order): Finding => {
      // The lines are compared before the status: if the order already holds what was wanted, the
      // change has arrived, even if the order has moved on since.
      if (isSame(linesOf(found, this), lines)) return 'done';
      return hasMovedOn(found) ? 'changed' : 'unchanged';
    };
    const patience = tellDoubt(this.alertService, this.nameOf(order));
    return settle(change, this.attendance.unasked(this.read(order)), judge, patience).pipe(
      forItsUser(),
      switchMap((settled) => {
        if (settled.is === 'answered') return of(settled.reply);
        // The reply may be lost although the change was stored. The order as read afterwards then
        // takes the place of the reply.
        if (settled.is === 'done') return of(settled.thing);
        if (settled.is === 'changed') return this.tellMovedOn(order);
        return throwError(() => new Error('Nobody knows of the change'));
      }),
      tap((saved) => this.store.dispatch(updateOrder(saved))),
      catchError((error: unknown) => this.explain(order, error)),
    );
  }

  /** What the distributor has confirmed can't be changed, however often the customer tries. */
  private explain(order: Order, error: unknown): Observable<never> {
    // An error that is no answer of the server says nothing about the order, so it is passed on
    // without another read.
    if (!isAnswer(error)) return throwError(() => error);
    return this.read(order).pipe(
      catchError(() => throwError(() => error)),
      switchMap((found) => (hasMovedOn(found) ? this.tellMovedOn(found) : throwError(() => error))),
    );
  }

  private tellMovedOn(order: Order): Observable<never> {
    this.orderDetailsService.tellMovedOn(order, 'order-details.edit.not-saved');
    // Completes without a value, so a caller that uses firstValueFrom needs a default or must
    // expect its EmptyError.
    return EMPTY;
  }

  private send(order: Order, lines: readonly EditedLine[], saveOrder: boolean): Observable<Order> {
    // Ids stay behind: the request names each line by product and quantity.
    const items: OrderEditRequest['items'] = lines.map(({ productId, quantity }) => ({
      productId,
      quantity,
    }));
    return this.orderService.editOrder(order, { saveOrder, items });
  }
}

/**
 * Any status other than Received ends the customer's chance to change the order.
 */
const hasMovedOn = ({ status }: Order): boolean => status !== OrderStatus.Received;

const isSame = (one: readonly EditedLine[], other: readonly EditedLine[]): boolean =>
  contentOf(one) === contentOf(other);

/**
 * Sorting makes the order of lines irrelevant, and ids are ignored, since an added line has none
 * yet. Ale 24 and beer 48 equal beer 48 and ale 24, but two lines of ale 24 differ from one of 48.
 */
const contentOf = (lines: readonly EditedLine[]): string =>
  lines
    .map(({ productId, quantity }) => `${productId}:${quantity}`)
    .sort()
    .join();
