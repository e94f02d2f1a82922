/*
 * Describes the order requests of two field-sales roles as typed operations, each with its verb,
 * path, reply type and argument type. Both roles search with the same criteria and result type, on
 * different paths; only the van sales table can also change an order.
 */
import type {
  DeliveredOrdersStatistics,
  DistributorOrderSearchResult,
  OrderLineChange,
} from '#app/api/distributor/types';
import { get, post, put } from '#app/api/operation';
import type { Order } from '#app/api/orders/types';
import type { FieldOrderSearchCriteria } from './types';

const vsmOrders = '/storefrontapi/kav/vsm/orders';

/**
 * confirmOrder takes the bare id for its one placeholder; updateOrder and recalculateOrder carry
 * orderId beside the body. Only the recalculation types its reply as an Order.
 */
export const vanSalesOperations = {
  searchOrders: post<DistributorOrderSearchResult, FieldOrderSearchCriteria>(`${vsmOrders}/search`, {
    body: true,
  }),
  getDeliveredOrdersStatistics: get<
    DeliveredOrdersStatistics,
    { startDate: string; outletId?: string; endDate: string }
  >(`${vsmOrders}/statistics/delivered`, { query: ['startDate', 'outletId', 'endDate'] }),
  confirmOrder: put<unknown, string>(`${vsmOrders}/{orderId}/confirm`),
  updateOrder: put<unknown, { orderId: string; body: { items: OrderLineChange[] } }>(
    `${vsmOrders}/{orderId}`,
    { body: true },
  ),
  recalculateOrder: post<Order, { orderId: string; body: { items: OrderLineChange[] } }>(
    `${vsmOrders}/{orderId}/recalculate`,
    { body: true },
  ),
};

export const salesRepresentativeOperations = {
  searchOrders: post<DistributorOrderSearchResult, FieldOrderSearchCriteria>(
    '/storefrontapi/kav/sales-representative/orders/search',
    { body: true },
  ),
};
