import { distributorOperations } from '#app/api/distributor/operations';
import type {
  DistributorOrderExportCriteria,
  DistributorOrderSearchCriteria,
} from '#app/api/distributor/types';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { workbook } from '../files.ts';
import { searchPortal } from '../orders/portal.ts';
import { ordersWithin } from '../orders/search.ts';
import { deliveredStatistics } from '../orders/statistics.ts';
import { forDistributor, newStatuses, setStatus } from '../orders/write.ts';
import { type ApiRequest, type ApiRoute, on } from '../routes.ts';
import type { State } from '../state.ts';
import { periodOf } from './orders.ts';

export interface DistributorOrdersState {
  /** Ids of orders that no bulk action moves on. */
  stuckOrderIds: string[];
}

export const seedDistributorOrders = (): DistributorOrdersState => ({ stuckOrderIds: [] });

const { Cancelled, Confirmed, ConfirmedDelivery, Delivered, OnTheWay } = OrderStatus;

/** The lists of the portal, by the statuses of their orders. */
const lists = {
  new: newStatuses,
  confirmed: [Confirmed],
  dispatched: [OnTheWay],
  completed: [Delivered, ConfirmedDelivery, Cancelled],
};

const ordersOf = ({ orders }: State, listed: OrderStatus[]): Order[] =>
  orders.filter(({ status }) => listed.includes(status)).map(forDistributor);

/** Filters by what the page lists, and names all of its statuses whatever is asked for. */
const listOf =
  (listed: OrderStatus[]) =>
  ({ body, state }: ApiRequest<DistributorOrderSearchCriteria>) => {
    const onPage = ordersOf(state, listed);
    const statuses = [...new Set(onPage.map(({ extendedStatus }) => extendedStatus))];
    const asked = onPage.filter(
      ({ isOfflineOrder }) => Boolean(isOfflineOrder) === Boolean(body.isExternalOrders),
    );
    return { ...searchPortal(asked, body), statuses };
  };

/** The whole list as it is filtered, or the one order of it that is asked for by its number. */
const tableOf =
  (listed: OrderStatus[]) =>
  ({ body, state }: ApiRequest<DistributorOrderExportCriteria>) => {
    const { orders } = searchPortal(ordersOf(state, listed), {
      ...body,
      pageNumber: 1,
      pageSize: state.orders.length,
    });
    const asked = orders.filter(({ number }) => !body.keyword || number === body.keyword);
    return workbook([
      ['Order', 'Outlet', 'Status'],
      ...asked.map(({ number, outletName, status }) => [number, outletName, status]),
    ]);
  };

function moveOn({ body, state }: ApiRequest<string[]>, from: OrderStatus[], to: OrderStatus) {
  return body.map((orderId) => {
    const order = state.orders.find(({ id }) => id === orderId);
    const succeeded = Boolean(order && from.includes(order.status) && !state.stuckOrderIds.includes(orderId));
    if (order && succeeded) {
      // Nobody names a day for several orders at once, so each is for the one that its customer has seen.
      order.deliveryDate ??= order.estimatedDeliveryDate;
      setStatus(order, to);
    }
    return { orderId, succeeded };
  });
}

export const distributorOrderRoutes: ApiRoute[] = [
  on(distributorOperations.searchNewOrders, listOf(lists.new)),
  on(distributorOperations.searchConfirmedOrders, listOf(lists.confirmed)),
  on(distributorOperations.searchDispatchedOrders, listOf(lists.dispatched)),
  on(distributorOperations.searchCompletedOrders, listOf(lists.completed)),
  on(distributorOperations.exportNewOrdersToExcel, tableOf(lists.new)),
  on(distributorOperations.exportConfirmedOrdersToExcel, tableOf(lists.confirmed)),
  on(distributorOperations.exportDispatchedOrdersToExcel, tableOf(lists.dispatched)),
  on(distributorOperations.exportCompletedOrdersToExcel, tableOf(lists.completed)),
  on(distributorOperations.confirmOrders, (request) => moveOn(request, newStatuses, Confirmed)),
  on(distributorOperations.shipOrders, (request) => moveOn(request, [Confirmed], OnTheWay)),
  on(distributorOperations.getDeliveredOrdersStatistics, (request) =>
    deliveredStatistics(ordersWithin(request.state.orders, periodOf(request))),
  ),
];
