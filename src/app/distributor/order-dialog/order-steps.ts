import type { HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { catchError, map, Observable, of, switchMap, throwError } from 'rxjs';
import { KavApiDistributorsService } from '#app/api/distributor/client';
import type { OrderStatusReasons } from '#app/api/distributor/types';
import { VanSalesManOrdersClient } from '#app/api/field-sales/client';
import { isRefused } from '#app/api/lost-answer';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { meansSameDay } from '#app/core/dates/date-reading';
import { isReason } from '#app/core/messages/explain-failure';
import type { EditedLine, Received } from '#app/order-details/index';
import { isDateSet } from '#app/order-history/index';
import { OrderOutcome, refusedByStatus } from '../orders/order-outcome';
import { hasNewLines, holdsSame } from '../orders/ordered-lines';
import { withStatus } from '../orders/shown-order';
import { asRequest, DistributorEditor, VanSalesEditor } from './portal-editor';

const refusedDelivery = 'Order delivery cannot be confirmed in current order status';

/** What has become of an order after a step that somebody has asked for. */
export interface Step {
  /** The order as it is now; null when its list has to be read anew. */
  order: Order | null;
  /** Somebody else was faster, and nothing was done. */
  hasMovedOn?: boolean;
  /** The customer wants something else by now, and nothing was done. */
  hasNewLines?: boolean;
  /** Why nothing was done, in the server's words. */
  refusal?: string;
}

interface Terms {
  deliveryDate: string | null;
  distributorAdjustmentReason?: string;
}

/** Leads an order to its outlet, or turns it down. */
@Service()
export class OrderSteps {
  private readonly distributorEditor = inject(DistributorEditor);
  private readonly distributorsApi = inject(KavApiDistributorsService);
  private readonly outcome = inject(OrderOutcome);
  private readonly vanSalesEditor = inject(VanSalesEditor);
  private readonly vanSalesManOrdersClient = inject(VanSalesManOrdersClient);

  /** Customers may still change what their distributor has on his list. He confirms only what he has seen. */
  unlessChanged(seen: Order, step: Observable<Step>, now = this.outcome.read(seen.id)): Observable<Step> {
    if (!seen.editEndDate) return step;
    return now.pipe(
      catchError(() => of(null)),
      switchMap((order) => (order && hasNewLines(order, seen) ? of({ order, hasNewLines: true }) : step)),
    );
  }

  confirm(order: Order, deliveryDate: string | null): Observable<Step> {
    const request = this.distributorsApi.confirmOrder({ orderId: order.id, body: { deliveryDate } });
    return this.lead(order, OrderStatus.Confirmed, request, isFor(deliveryDate));
  }

  /** Confirms an order with other lines than it came with. */
  confirmChanged(order: Order, lines: readonly EditedLine[], terms: Terms): Observable<Step> {
    const body = { items: asRequest(lines), ...terms };
    const request = this.distributorsApi.updateOrder({ orderId: order.id, body });
    const isForDay = isFor(terms.deliveryDate);
    return this.lead(
      order,
      OrderStatus.Confirmed,
      request,
      (found) => isForDay(found) && holdsSame(this.distributorEditor.linesOf(found), lines),
    );
  }

  reject(order: Order, rejectionReason: string): Observable<Step> {
    const request = this.distributorsApi.rejectOrder({ orderId: order.id, body: { rejectionReason } });
    const turnedDown = { ...order, distributorRejectionReason: rejectionReason };
    // Customers cancel orders too.
    const isForReason = (found: Order) => found.distributorRejectionReason === rejectionReason;
    return this.lead(turnedDown, OrderStatus.Cancelled, request, isForReason);
  }

  cancel(order: Order, cancelReason: string): Observable<Step> {
    const request = this.distributorsApi.cancelOrder({ orderId: order.id, cancelReason });
    return this.step(
      order,
      request,
      ({ cancelledBy, extendedStatus, kavOrderRejectionReason, status }) => ({
        ...order,
        cancelledBy,
        extendedStatus,
        kavOrderRejectionReason,
        status,
      }),
      ({ kavOrderRejectionReason, status }) =>
        status === OrderStatus.Cancelled && kavOrderRejectionReason?.join('|') === cancelReason,
    );
  }

  dispatch(order: Order): Observable<Step> {
    return this.lead(order, OrderStatus.OnTheWay, this.distributorsApi.shipOrder(order.id));
  }

  /** A refusal that the server puts into words is an answer too. */
  confirmDelivery(order: Order, received: Received): Observable<Step> {
    const request = this.distributorsApi.confirmOrderDeliveryByDistributor({
      orderId: order.id,
      ...received,
    });
    const answered = request.pipe(
      catchError((failure: unknown) =>
        isRefused(failure) && isReason(failure.error)
          ? of({ succeeded: false, errors: [failure.error] })
          : throwError(() => failure),
      ),
    );
    const isDelivered = ({ status }: Order) => status === OrderStatus.Delivered;
    return this.outcome.of(order, answered, isDelivered).pipe(
      map((outcome) =>
        outcome.is === 'answered' ? outcome.reply : { succeeded: outcome.is === 'done', errors: [] },
      ),
      switchMap(({ errors = [], succeeded }) =>
        this.outcome.read(order.id).pipe(
          catchError(() => of(null)),
          map((found): Step => {
            if (succeeded || (found && isDelivered(found))) return { order: found };
            const isOutdated = errors.includes(refusedDelivery) || !errors.length;
            return isOutdated
              ? { order: found, hasMovedOn: true }
              : { order: found, refusal: `${errors.join('. ')}.` };
          }),
        ),
      ),
    );
  }

  /** Gives no reasons where they do not load: the dialog still takes the user's own words. */
  getPartialDeliveryReasons(): Observable<OrderStatusReasons[]> {
    return this.distributorsApi.getOrderPartialDeliveryReasons().pipe(catchError(() => of([])));
  }

  getCancellationReasons(): Observable<OrderStatusReasons[]> {
    return this.distributorsApi.getOrderRejectionReasons().pipe(catchError(() => of([])));
  }

  /** What a van sales man hands over, before he has done so. */
  keepDelivered(order: Order, lines: readonly EditedLine[]): Observable<Step> {
    const request = this.vanSalesManOrdersClient.putOrder(order.id, asRequest(lines));
    return this.step(
      order,
      request,
      () => order,
      (found) => found.status === order.status && holdsSame(this.vanSalesEditor.linesOf(found), lines),
    );
  }

  deliver(order: Order): Observable<Step> {
    return this.lead(
      order,
      OrderStatus.ConfirmedDelivery,
      this.vanSalesManOrdersClient.confirmOrder(order.id),
    );
  }

  private lead(
    order: Order,
    status: OrderStatus,
    request: Observable<unknown>,
    isAsWanted: (found: Order) => boolean = () => true,
  ): Observable<Step> {
    return this.step(
      order,
      request,
      () => withStatus(order, status),
      (found) => found.status === status && isAsWanted(found),
    );
  }

  private step<Reply>(
    order: Order,
    request: Observable<Reply>,
    after: (reply: Reply) => Order | null,
    isDone: (found: Order) => boolean,
  ): Observable<Step> {
    return this.outcome.of(order, request, isDone).pipe(
      map((outcome) =>
        outcome.is === 'answered'
          ? { order: after(outcome.reply) }
          : { order: outcome.thing, hasMovedOn: outcome.is === 'changed' },
      ),
      // Who may not look at a single order finds in his list what has become of it.
      catchError((failure: HttpErrorResponse) =>
        failure.error === refusedByStatus ? of({ order: null, hasMovedOn: true }) : throwError(() => failure),
      ),
    );
  }
}

/** Whether an order is delivered on this day, or the day was left open. */
const isFor =
  (sent: string | null) =>
  ({ deliveryDate }: Order): boolean =>
    !sent || !isDateSet(deliveryDate) || meansSameDay(deliveryDate.value, sent);
