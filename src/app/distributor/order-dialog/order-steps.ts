import type { HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { catchError, map, Observable, of, throwError } from 'rxjs';
import { KavApiDistributorsService } from '#app/api/distributor/client';
import type {
  DeliveryConfirmation,
  DeliveryConfirmationReply,
  OrderStatusReasons,
} from '#app/api/distributor/types';
import { VanSalesManOrdersClient } from '#app/api/field-sales/client';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { selectStoreSettings } from '#app/core/settings/selectors';
import type { EditedLine } from '#app/order-details/index';
import { shownOrder, withStatus } from '../orders/shown-order';
import { asRequest } from './portal-editor';

/** The order after a step; null where somebody else has moved on with it meanwhile, and nothing was done. */
export interface Step {
  order: Order | null;
}

const refusedByStatus = 'Requested order cannot be updated in current status';

function asStep<Reply>(request: Observable<Reply>, after: (reply: Reply) => Order): Observable<Step> {
  return request.pipe(
    map((reply) => ({ order: after(reply) })),
    catchError((failure: HttpErrorResponse) =>
      failure.error === refusedByStatus ? of({ order: null }) : throwError(() => failure),
    ),
  );
}

/** Leads an order to its outlet, or turns it down. */
@Service()
export class OrderSteps {
  private readonly distributorsApi = inject(KavApiDistributorsService);
  private readonly vanSalesManOrdersClient = inject(VanSalesManOrdersClient);
  private readonly settings = inject(Store).selectSignal(selectStoreSettings);

  read({ id }: Order): Observable<Order> {
    return this.distributorsApi.getOrderById(id).pipe(map((order) => shownOrder(order, this.settings())));
  }

  confirm(order: Order, deliveryDate: string | null): Observable<Step> {
    return asStep(this.distributorsApi.confirmOrder({ orderId: order.id, body: { deliveryDate } }), () =>
      withStatus(order, OrderStatus.Confirmed),
    );
  }

  /** With other lines than it came with. */
  confirmChanged(
    order: Order,
    lines: readonly EditedLine[],
    terms: { deliveryDate: string | null; distributorAdjustmentReason?: string },
  ): Observable<Step> {
    const body = { items: asRequest(lines), ...terms };
    return asStep(this.distributorsApi.updateOrder({ orderId: order.id, body }), () =>
      withStatus(order, OrderStatus.Confirmed),
    );
  }

  reject(order: Order, rejectionReason: string): Observable<Step> {
    return asStep(this.distributorsApi.rejectOrder({ orderId: order.id, body: { rejectionReason } }), () => ({
      ...withStatus(order, OrderStatus.Cancelled),
      distributorRejectionReason: rejectionReason,
    }));
  }

  cancel(order: Order, cancelReason: string): Observable<Step> {
    return asStep(
      this.distributorsApi.cancelOrder({ orderId: order.id, cancelReason }),
      ({ cancelledBy, extendedStatus, kavOrderRejectionReason, status }) => ({
        ...order,
        cancelledBy,
        extendedStatus,
        kavOrderRejectionReason,
        status,
      }),
    );
  }

  dispatch(order: Order): Observable<Step> {
    return asStep(this.distributorsApi.shipOrder(order.id), () => withStatus(order, OrderStatus.OnTheWay));
  }

  /** A refusal that the server puts into words is an answer too. */
  confirmDelivery(request: DeliveryConfirmation): Observable<DeliveryConfirmationReply> {
    return this.distributorsApi.confirmOrderDeliveryByDistributor(request).pipe(
      catchError((failure: HttpErrorResponse) => {
        const { error, status } = failure as { error: unknown; status: number };
        const isRefusal = status >= 400 && status < 500 && typeof error === 'string' && error;
        return isRefusal ? of({ succeeded: false, errors: [error] }) : throwError(() => failure);
      }),
    );
  }

  /** Without them a dialog still takes the user's own words. */
  getPartialDeliveryReasons(): Observable<OrderStatusReasons[]> {
    return this.distributorsApi.getOrderPartialDeliveryReasons().pipe(catchError(() => of([])));
  }

  getCancellationReasons(): Observable<OrderStatusReasons[]> {
    return this.distributorsApi.getOrderRejectionReasons().pipe(catchError(() => of([])));
  }

  /** What a van sales man hands over, before he has done so. */
  keepDelivered({ id }: Order, lines: readonly EditedLine[]): Observable<Step> {
    return this.vanSalesManOrdersClient.putOrder(id, asRequest(lines)).pipe(map(() => ({ order: null })));
  }

  deliver(order: Order): Observable<Step> {
    return asStep(this.vanSalesManOrdersClient.confirmOrder(order.id), () =>
      withStatus(order, OrderStatus.ConfirmedDelivery),
    );
  }
}
