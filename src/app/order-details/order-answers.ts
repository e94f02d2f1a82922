import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { catchError, Observable, of, tap } from 'rxjs';
import { KavApiOrdersService } from '#app/api/orders/client';
import type {
  LowRatingReason,
  OrderStatusReasonSet,
  ReportOrderIssueRequest,
} from '#app/api/orders/requests';
import type { Order } from '#app/api/orders/types';
import { ordersChangeRating } from '#app/order-history/index';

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
}
