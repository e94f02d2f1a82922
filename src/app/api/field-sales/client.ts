/*
 * Offers the calls of sales representatives and of van sales as two injectable services built by
 * restClient. A third service wraps the one for van sales: it takes separate arguments, packs them
 * into the single argument that an operation expects, and hands back the same Observable. It keeps
 * no state, and errors reach the caller as they come.
 */
import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import type {
  DeliveredOrdersStatistics,
  DistributorOrderSearchResult,
  OrderLineChange,
} from '#app/api/distributor/types';
import type { Order } from '#app/api/orders/types';
import { salesRepresentativeReplies, vanSalesReplies } from '#app/api/reply-shapes';
import { restClient } from '#app/api/rest-client';
import { salesRepresentativeOperations, vanSalesOperations } from './operations';
import type { FieldOrderSearchCriteria } from './types';

@Service()
export class SalesRepresentativesApi extends restClient(
  salesRepresentativeOperations,
  salesRepresentativeReplies,
) {}

@Service()
export class VsmServiceApi extends restClient(vanSalesOperations, vanSalesReplies) {}

/** The van sales man's order calls in the shape that the order dialogs use for every kind of seller. */
@Service()
export class VanSalesManOrdersClient {
  private readonly vsmServiceApi = inject(VsmServiceApi);

  searchOrders(criteria: FieldOrderSearchCriteria): Observable<DistributorOrderSearchResult> {
    return this.vsmServiceApi.searchOrders(criteria);
  }

  /**
   * Takes the changed lines and answers with an Order, whereas putOrder sends the same argument to
   * updateOrder and promises nothing about the reply.
   */
  recalculateOrder(orderId: string, items: OrderLineChange[]): Observable<Order> {
    return this.vsmServiceApi.recalculateOrder({ orderId, body: { items } });
  }

  putOrder(orderId: string, items: OrderLineChange[]): Observable<unknown> {
    return this.vsmServiceApi.updateOrder({ orderId, body: { items } });
  }

  confirmOrder(orderId: string): Observable<unknown> {
    return this.vsmServiceApi.confirmOrder(orderId);
  }

  getOrdersStatistics(startDate: string, endDate: string): Observable<DeliveredOrdersStatistics> {
    return this.vsmServiceApi.getDeliveredOrdersStatistics({ startDate, endDate });
  }
}
