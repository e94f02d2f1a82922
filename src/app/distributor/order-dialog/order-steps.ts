import type { HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { catchError, map, Observable, of, switchMap, throwError, timeout } from 'rxjs';
import { KavApiDistributorsService } from '#app/api/distributor/client';
import type { OrderStatusReasons } from '#app/api/distributor/types';
import { VanSalesManOrdersClient } from '#app/api/field-sales/client';
import { isRefused } from '#app/api/lost-answer';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { isReason } from '#app/core/messages/explain-failure';
import type { EditedLine, Received } from '#app/order-details/index';
import { hasBecome, isChanged, isChangedOrPaid, paymentOf } from '#app/order-history/index';
import { OrderOutcome, refusedByStatus } from '../orders/order-outcome';
import { confirmed, withStatus } from '../orders/shown-order';
import { asRequest } from './portal-editor';

const refusedDelivery = 'Order delivery cannot be confirmed in current order status';
/** In milliseconds. Whoever can't see the order in time leaves it to the server to judge. */
const longestLook = 10_000;

/** What has become of an order after a step that somebody has asked for. */
export interface Step {
  /** The order as it is now; null when its list has to be read anew. */
  order: Order | null;
  /** Somebody else was faster, and nothing was done. */
  hasMovedOn?: boolean;
  /** It is no longer as its user has read it, and nothing was done. */
  hasChanged?: boolean;
  /** Why nothing was done, in the server's words. */
  refusal?: string;
}

interface Terms {
  deliveryDate: string | null;
  distributorAdjustmentReason?: string;
}

/** An order with the changes of its user. */
interface Changed {
  order: Order;
  lines: readonly EditedLine[];
  /** The order without them, as it was read just now. */
  now: Order;
}

/** A step with an order. */
interface Asked {
  /** The order as its user has read it. */
  seen: Order;
  /** The order as the step makes it. */
  wanted: Order;
  /** Tells it from what others may have done to the same end. */
  isOwn?: (found: Order) => boolean;
  /** Whether the step is for another order than this one by now. Most don't mind that it was paid. */
  isOutdated?: (now: Order, seen: Order) => boolean;
  /** A van sales man brings it also once the office has sent it on its way. */
  mayBeSent?: boolean;
  /** The order as it is now. */
  now?: Observable<Order>;
}

const isSo = (order: Order, { isOwn, wanted }: Asked): boolean =>
  hasBecome(order, wanted) && (isOwn?.(order) ?? true);

/** Where the order was so before, nothing tells that a press has arrived. */
const isDone = (found: Order, asked: Asked): boolean => isSo(found, asked) && !isSo(asked.seen, asked);

/** Leads an order to its outlet, or turns it down. */
@Service()
export class OrderSteps {
  private readonly distributorsApi = inject(KavApiDistributorsService);
  private readonly outcome = inject(OrderOutcome);
  private readonly vanSalesManOrdersClient = inject(VanSalesManOrdersClient);

  confirm(seen: Order, deliveryDate: string | null, now?: Observable<Order>): Observable<Step> {
    const request = this.distributorsApi.confirmOrder({ orderId: seen.id, body: { deliveryDate } });
    return this.step({ seen, wanted: confirmed(seen, deliveryDate), now }, request);
  }

  /** Confirms an order with other lines than it came with. */
  confirmChanged(seen: Order, { lines, now, order }: Changed, terms: Terms): Observable<Step> {
    const body = { items: asRequest(lines), ...terms };
    const request = this.distributorsApi.updateOrder({ orderId: seen.id, body });
    return this.step({ seen, wanted: confirmed(order, terms.deliveryDate), now: of(now) }, request);
  }

  reject(seen: Order, rejectionReason: string): Observable<Step> {
    const request = this.distributorsApi.rejectOrder({ orderId: seen.id, body: { rejectionReason } });
    const wanted = {
      ...withStatus(seen, OrderStatus.Cancelled),
      distributorRejectionReason: rejectionReason,
    };
    // Customers cancel orders too.
    const isOwn = (found: Order) => found.distributorRejectionReason === rejectionReason;
    return this.step({ seen, wanted, isOwn, isOutdated: isChangedOrPaid }, request);
  }

  cancel(seen: Order, cancelReason: string): Observable<Step> {
    const request = this.distributorsApi.cancelOrder({ orderId: seen.id, cancelReason });
    const wanted = {
      ...withStatus(seen, OrderStatus.Cancelled),
      kavOrderRejectionReason: cancelReason.split('|'),
    };
    const isOwn = (found: Order) => found.kavOrderRejectionReason?.join('|') === cancelReason;
    return this.step({ seen, wanted, isOwn, isOutdated: isChangedOrPaid }, request, (cancelled) => {
      if (!cancelled) return wanted;
      const { cancelledBy, extendedStatus, kavOrderRejectionReason, status } = cancelled;
      return { ...seen, cancelledBy, extendedStatus, kavOrderRejectionReason, status };
    });
  }

  dispatch(seen: Order): Observable<Step> {
    const wanted = withStatus(seen, OrderStatus.OnTheWay);
    return this.step({ seen, wanted }, this.distributorsApi.shipOrder(seen.id));
  }

  /** A refusal that the server puts into words is an answer too. */
  confirmDelivery(seen: Order, received: Received): Observable<Step> {
    const request = this.distributorsApi.confirmOrderDeliveryByDistributor({
      orderId: seen.id,
      ...received,
    });
    const answered = request.pipe(
      catchError((failure: unknown) =>
        isRefused(failure) && isReason(failure.error)
          ? of({ succeeded: false, errors: [failure.error] })
          : throwError(() => failure),
      ),
    );
    const items = seen.items.map((line, at) => ({
      ...line,
      deliveredQuantity: received.items[at]?.quantity,
    }));
    const asked: Asked = { seen, wanted: { ...withStatus(seen, OrderStatus.Delivered), items } };
    const step = this.outcome
      .of(seen, answered, (found) => isDone(found, asked))
      .pipe(
        map((outcome) =>
          outcome.is === 'answered' ? outcome.reply : { succeeded: outcome.is === 'done', errors: [] },
        ),
        switchMap(({ errors = [], succeeded }) =>
          this.outcome.read(seen.id).pipe(
            catchError(() => of(null)),
            map((found): Step => {
              if (succeeded || (found && isDone(found, asked))) return { order: found };
              const isOutdated = errors.includes(refusedDelivery) || !errors.length;
              return isOutdated
                ? { order: found, hasMovedOn: true }
                : { order: found, refusal: `${errors.join('. ')}.` };
            }),
          ),
        ),
      );
    return this.unlessChanged(asked, step);
  }

  /** Gives no reasons where they do not load: the dialog still takes the user's own words. */
  getPartialDeliveryReasons(): Observable<OrderStatusReasons[]> {
    return this.distributorsApi.getOrderPartialDeliveryReasons().pipe(catchError(() => of([])));
  }

  getCancellationReasons(): Observable<OrderStatusReasons[]> {
    return this.distributorsApi.getOrderRejectionReasons().pipe(catchError(() => of([])));
  }

  /** What a van sales man hands over, before he has done so. */
  keepDelivered(seen: Order, { lines, now, order }: Changed): Observable<Step> {
    const request = this.vanSalesManOrdersClient.putOrder(seen.id, asRequest(lines));
    const { extendedStatus, status } = now;
    const wanted = { ...order, ...paymentOf(now), extendedStatus, status };
    // Else it would look as if his changes had sent it on its way, and had arrived.
    const read = status === OrderStatus.OnTheWay ? { ...seen, status } : seen;
    return this.step({ seen: read, wanted, now: of(now) }, request);
  }

  deliver(seen: Order): Observable<Step> {
    const wanted = withStatus(seen, OrderStatus.ConfirmedDelivery);
    return this.step({ seen, wanted, mayBeSent: true }, this.vanSalesManOrdersClient.confirmOrder(seen.id));
  }

  private step<Reply>(
    asked: Asked,
    request: Observable<Reply>,
    after: (reply: Reply) => Order = () => asked.wanted,
  ): Observable<Step> {
    const step = this.outcome
      .of(asked.seen, request, (found) => isDone(found, asked))
      .pipe(
        map((outcome) =>
          outcome.is === 'answered'
            ? { order: after(outcome.reply) }
            : { order: outcome.thing, hasMovedOn: outcome.is === 'changed' },
        ),
      );
    return this.unlessChanged(asked, step);
  }

  /** Others may have gone on with the order, changed it or paid it. Each step is for the one that its user has read. */
  private unlessChanged(asked: Asked, step: Observable<Step>): Observable<Step> {
    const { isOutdated = isChanged, mayBeSent, seen, now = this.outcome.read(seen.id) } = asked;
    return now.pipe(
      timeout(longestLook),
      // Some may not look at a single order. Then the server judges.
      catchError(() => of(seen)),
      switchMap((order) => {
        // An earlier press has arrived.
        if (isDone(order, asked)) return of({ order });
        const { status } = mayBeSent && order.status === OrderStatus.OnTheWay ? order : seen;
        if (order.status !== status) return of({ order, hasMovedOn: true });
        return isOutdated(order, { ...seen, status }) ? of({ order, hasChanged: true }) : step;
      }),
      // Who may not look at a single order finds in his list what has become of it. One that its customer has taken back
      // before he paid is gone.
      catchError((failure: HttpErrorResponse) =>
        failure.error === refusedByStatus || failure.status === 404
          ? of({ order: null, hasMovedOn: true })
          : throwError(() => failure),
      ),
    );
  }
}
