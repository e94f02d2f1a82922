import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { catchError, map, Observable, of, tap } from 'rxjs';
import { KavApiOrdersService } from '#app/api/orders/client';
import type {
  DeliveryConfirmation,
  LowRatingReason,
  OrderStatusReasonSet,
  ReportOrderIssueRequest,
} from '#app/api/orders/requests';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { ordersChangeRating, ordersChangeStatus } from '#app/order-history/index';

/** What customers tell about an order that has reached them. */
@Service()
export class OrderAnswers {
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly store = inject(Store);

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

  reportIssues(request: ReportOrderIssueRequest): Observable<unknown> {
    return this.kavApiOrdersService.reportOrderIssue(request);
  }

  /** Tells whether the server has taken it. */
  confirmDelivery({ id }: Order, body: DeliveryConfirmation): Observable<boolean> {
    return this.kavApiOrdersService.confirmOrderDelivery({ orderId: id, body }).pipe(
      map(({ succeeded }) => succeeded),
      tap((isConfirmed) => {
        if (!isConfirmed) return;
        const extendedStatus = 'confirmed-delivery.distributor.default';
        this.store.dispatch(
          ordersChangeStatus({ orderId: id, status: OrderStatus.ConfirmedDelivery, extendedStatus }),
        );
      }),
    );
  }
}
