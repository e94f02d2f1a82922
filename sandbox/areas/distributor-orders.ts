import { distributorOperations } from '#app/api/distributor/operations';
import type { DistributorOrderSearchCriteria } from '#app/api/distributor/types';
import { OrderStatus } from '#app/api/orders/types';
import { searchPortal } from '../orders/portal.ts';
import { ordersWithin } from '../orders/search.ts';
import { deliveredStatistics } from '../orders/statistics.ts';
import { forDistributor, newStatuses, setStatus } from '../orders/write.ts';
import { type ApiRequest, type ApiRoute, on } from '../routes.ts';
import { periodOf } from './orders.ts';

export interface DistributorOrdersState {
  /** Ids of orders that no bulk action moves on. */
  stuckOrderIds: string[];
}

export const seedDistributorOrders = (): DistributorOrdersState => ({ stuckOrderIds: [] });

const { Cancelled, Confirmed, ConfirmedDelivery, Delivered, OnTheWay } = OrderStatus;

/** Filters by what the page lists, and names all of its statuses whatever is asked for. */
const listOf =
  (...listed: OrderStatus[]) =>
  ({ body, state }: ApiRequest<DistributorOrderSearchCriteria>) => {
    const onPage = state.orders.filter(({ status }) => listed.includes(status)).map(forDistributor);
    const statuses = [...new Set(onPage.map(({ extendedStatus }) => extendedStatus))];
    const asked = onPage.filter(
      ({ isOfflineOrder }) => Boolean(isOfflineOrder) === Boolean(body.isExternalOrders),
    );
    return { ...searchPortal(asked, body), statuses };
  };

function moveOn({ body, state }: ApiRequest<string[]>, from: OrderStatus[], to: OrderStatus) {
  return body.map((orderId) => {
    const order = state.orders.find(({ id }) => id === orderId);
    const succeeded = Boolean(order && from.includes(order.status) && !state.stuckOrderIds.includes(orderId));
    if (order && succeeded) setStatus(order, to);
    return { orderId, succeeded };
  });
}

export const distributorOrderRoutes: ApiRoute[] = [
  on(distributorOperations.searchNewOrders, listOf(...newStatuses)),
  on(distributorOperations.searchConfirmedOrders, listOf(Confirmed)),
  on(distributorOperations.searchDispatchedOrders, listOf(OnTheWay)),
  on(distributorOperations.searchCompletedOrders, listOf(Delivered, ConfirmedDelivery, Cancelled)),
  on(distributorOperations.confirmOrders, (request) => moveOn(request, newStatuses, Confirmed)),
  on(distributorOperations.shipOrders, (request) => moveOn(request, [Confirmed], OnTheWay)),
  on(distributorOperations.getDeliveredOrdersStatistics, (request) =>
    deliveredStatistics(ordersWithin(request.state.orders, periodOf(request))),
  ),
];
