/*
 * Lists orders for the two kinds of field staff and counts delivered ones for van sales. The
 * routes start from the user's own orders, narrowed to the outlets that the body names; an empty
 * or absent list of outlets means no narrowing. Paging and further filters are left to
 * searchPortal.
 */
import { salesRepresentativeOperations, vanSalesOperations } from '#app/api/field-sales/operations';
import { type Order, OrderStatus } from '#app/api/orders/types';
import type { Asked } from '../context.ts';
import { searchPortal } from '../orders/portal.ts';
import { deliveredStatistics } from '../orders/statistics.ts';
import { ordersWithin } from '../orders/search.ts';
import { type ApiRoute, on } from '../routes.ts';
import { ownOrders, periodOf } from './orders.ts';

/** The orders of the outlets that the user visits. */
const visited = (request: Asked, outletIds: readonly string[] = []): Order[] =>
  ownOrders(request).filter(({ outletId }) => !outletIds.length || outletIds.includes(outletId));

/**
 * Van sales see only orders in these statuses, so an order leaves their list once it is delivered
 * or cancelled.
 */
const toDeliver: OrderStatus[] = [OrderStatus.Confirmed, OrderStatus.OnTheWay];

export const fieldSalesRoutes: ApiRoute[] = [
  on(salesRepresentativeOperations.searchOrders, (request) =>
    searchPortal(visited(request, request.body.outletIds), request.body),
  ),
  on(vanSalesOperations.searchOrders, (request) =>
    searchPortal(
      visited(request, request.body.outletIds).filter(({ status }) => toDeliver.includes(status)),
      request.body,
    ),
  ),
  on(vanSalesOperations.getDeliveredOrdersStatistics, (request) =>
    deliveredStatistics(ordersWithin(visited(request), periodOf(request))),
  ),
];
