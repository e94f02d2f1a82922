import { inject, Service } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { type Action, Store } from '@ngrx/store';
import { catchError, filter, map, Observable, of, Subject, take, tap } from 'rxjs';
import { KavApiOrdersService } from '#app/api/orders/client';
import type {
  DeliveryConfirmation,
  LowRatingReason,
  OrderStatusReasonSet,
  ReportOrderIssueRequest,
} from '#app/api/orders/requests';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { authUserLogout } from '#app/core/auth-state/actions';
import {
  OrderService,
  ordersChangeRating,
  ordersChangeStatus,
  ordersError,
  updateOrder,
} from '#app/order-history/index';
import { UnansweredOrders } from './edit/unanswered-orders';
import { OrderDetailsService } from './order-details-service';

/** What customers tell about an order that has reached them. */
@Service()
export class OrderAnswers {
  private readonly actions$ = inject(Actions);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly orderDetailsService = inject(OrderDetailsService);
  private readonly orderService = inject(OrderService);
  private readonly store = inject(Store);
  private readonly unanswered = inject(UnansweredOrders);

  /** The ids of orders, once a report about their products has arrived. */
  readonly reported = new Subject<string>();

  /** The distributor or a colleague may have said since the page was opened what has arrived. Then their word stands. */
  answer(order: Order, answer: Action): void {
    // The order is read anew at the end, whatever becomes of it, unless its user has signed out. Others may be read before.
    this.actions$
      .pipe(
        ofType(updateOrder, ordersError, authUserLogout),
        filter((action) => action.type !== updateOrder.type || action.payload.id === order.id),
        take(1),
      )
      .subscribe(this.unanswered.add(order));
    this.orderService
      .getOrderNow(order.number)
      .pipe(catchError(() => of(order)))
      .subscribe(({ status }) => {
        if (status === order.status) this.store.dispatch(answer);
        else this.orderDetailsService.tellMovedOn(order, 'order-details.not-answered');
      });
  }

  /** Without the reasons a dialog still takes the customer's own words. */
  getLowRatingReasons(): Observable<LowRatingReason[]> {
    return this.kavApiOrdersService.getReason().pipe(catchError(() => of([])));
  }

  getPartialDeliveryReasons(): Observable<OrderStatusReasonSet[]> {
    return this.kavApiOrdersService.getOrderPartialDeliveryReasons().pipe(catchError(() => of([])));
  }

  /** Tells whether the server has kept it. A rating of 0 says that the customer does not want to rate. */
  rate({ id, fulfillmentCenterId }: Order, rating: number, reasons: readonly string[]): Observable<boolean> {
    const isOrderRated = rating > 0;
    return this.kavApiOrdersService
      .addRatingReason({
        orderId: id,
        fulfillmentCenterId,
        rating,
        lowRatingReason: reasons.length ? `{${reasons.join(',')}}` : null,
        isOrderRated,
      })
      .pipe(
        tap((isKept) => {
          if (isKept) this.store.dispatch(ordersChangeRating({ orderId: id, rating, isOrderRated }));
        }),
      );
  }

  reportIssues(request: ReportOrderIssueRequest): Observable<true> {
    return this.kavApiOrdersService.reportOrderIssue(request).pipe(
      map(() => true as const),
      tap(() => this.reported.next(request.orderId)),
    );
  }

  /** Tells whether the server has taken it. */
  confirmDelivery({ id, number }: Order, body: DeliveryConfirmation): Observable<boolean> {
    return this.kavApiOrdersService.confirmOrderDelivery({ orderId: id, body }).pipe(
      map(({ succeeded }) => succeeded),
      tap((isConfirmed) => {
        if (!isConfirmed) return;
        const extendedStatus = 'confirmed-delivery.distributor.default';
        this.store.dispatch(
          ordersChangeStatus({ orderId: id, number, status: OrderStatus.ConfirmedDelivery, extendedStatus }),
        );
      }),
    );
  }
}
