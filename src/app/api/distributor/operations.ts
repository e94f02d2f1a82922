/*
 * Declares the calls of a distributor: orders from search through confirming, shipping and
 * cancelling to delivery, and besides them settings, product availability, statistics and exports.
 * Two small builders, search and exportOrders, make the entries that differ only in the stage of
 * the orders. A call on a single order has the order's id in its path or in its body. Where both
 * an id and a body are needed, the argument is a record with orderId and body; where the id is
 * enough, it is the bare string.
 */
import type { CarouselBanner } from '#app/api/marketing/types';
import { get, patch, post, put } from '#app/api/operation';
import type { Order } from '#app/api/orders/types';
import type {
  BulkOrderResult,
  CancelledOrder,
  DeliveredOrdersStatistics,
  DeliveryConfirmation,
  DeliveryConfirmationReply,
  DistributorOrderExportCriteria,
  DistributorOrderSearchCriteria,
  DistributorOrderSearchResult,
  DistributorOrdersStatistics,
  DistributorOrderUpdate,
  DistributorSettings,
  OrderCancellation,
  OrderLineChange,
  OrderPdfRequest,
  OrderStatusReasons,
  OutletStatisticsQuery,
  ProductAvailability,
} from './types';

const distributor = '/storefrontapi/kav/distributor';

/**
 * The stage is the last part of the path: search('new') posts to
 * /storefrontapi/kav/distributor/orders/search/new. The page and the filters travel together in
 * the body, and the stages share one type of criteria and one type of result.
 */
const search = (stage: string) =>
  post<DistributorOrderSearchResult, DistributorOrderSearchCriteria>(
    `${distributor}/orders/search/${stage}`,
    { body: true },
  );

/** Exports arrive as files, whatever the operation declares; an interceptor sees to it. */
const exportOrders = (stage: string) =>
  post<Blob, DistributorOrderExportCriteria>(`${distributor}/orders/export/${stage}`, {
    body: true,
    reply: 'text',
  });

/**
 * A call that succeeds doesn't mean that each order went through: confirmOrders and shipOrders
 * answer with a succeeded flag per order, and confirmOrderDeliveryByDistributor with one for the
 * delivery, which the caller has to read. getDistributorOrdersStatistics is a POST with its
 * criteria in the query, and those names are capitalised as in OutletStatisticsQuery. Its Page
 * starts at 0, while pageNumber in the order searches starts at 1.
 */
export const distributorOperations = {
  getDistributorCarouselBanners: get<CarouselBanner[]>(
    `${distributor}/marketing/distributor-carousel-banners`,
  ),
  updateDistributorSettings: post<unknown, DistributorSettings>(`${distributor}/distributor-settings`, {
    body: true,
  }),
  getProductAvailabilities: get<ProductAvailability[]>(`${distributor}/product-availabilities`, {
    isLive: true,
  }),
  updateProductAvailabilities: post<unknown, ProductAvailability[]>(`${distributor}/product-availabilities`, {
    body: true,
  }),
  searchNewOrders: search('new'),
  searchConfirmedOrders: search('confirmed'),
  searchDispatchedOrders: search('dispatched'),
  searchCompletedOrders: search('completed'),
  getOrderById: get<Order, string>(`${distributor}/orders/{orderId}`, { isLive: true, findsOne: true }),
  updateOrder: put<unknown, { orderId: string; body: DistributorOrderUpdate }>(
    `${distributor}/orders/{orderId}`,
    { body: true },
  ),
  confirmOrder: put<unknown, { orderId: string; body: { deliveryDate: string | null } }>(
    `${distributor}/orders/{orderId}/confirm`,
    { body: true },
  ),
  /** Takes the ids of the orders; single ones may fail. */
  confirmOrders: patch<BulkOrderResult[], string[]>(`${distributor}/orders/confirm`, { body: true }),
  rejectOrder: put<unknown, { orderId: string; body: { rejectionReason: string } }>(
    `${distributor}/orders/{orderId}/reject`,
    { body: true },
  ),
  shipOrder: put<unknown, string>(`${distributor}/orders/{orderId}/ship`),
  recalculateOrder: post<Order, { orderId: string; body: { items: OrderLineChange[] } }>(
    `${distributor}/orders/{orderId}/recalculate`,
    { body: true },
  ),
  getDeliveredOrdersStatistics: get<DeliveredOrdersStatistics, { startDate: string; endDate: string }>(
    `${distributor}/orders/statistics/delivered`,
    { query: ['startDate', 'endDate'] },
  ),
  /** Takes the side on which a sub-distributor works: "Customer" or "Distributor". */
  changeSubDistributorUserType: post<unknown, string>(`${distributor}/user-types/current/{userType}`),
  exportNewOrdersToExcel: exportOrders('new'),
  exportConfirmedOrdersToExcel: exportOrders('confirmed'),
  exportDispatchedOrdersToExcel: exportOrders('dispatched'),
  exportCompletedOrdersToExcel: exportOrders('completed'),
  exportOrderToPDF: post<Blob, OrderPdfRequest>(`${distributor}/order/export`, { body: true, reply: 'text' }),
  getDistributorOrdersStatistics: post<DistributorOrdersStatistics, OutletStatisticsQuery>(
    `${distributor}/order/statistics`,
    { query: ['StartDate', 'Page', 'OutletKeyword', 'EndDate'] },
  ),
  getOrderRejectionReasons: get<OrderStatusReasons[]>(`${distributor}/orders/rejection-reasons`),
  getOrderPartialDeliveryReasons: get<OrderStatusReasons[]>(`${distributor}/orders/partial-delivery-reasons`),
  shipOrders: post<BulkOrderResult[], string[]>(`${distributor}/orders/ship`, { body: true }),
  /** The answer may be empty. */
  cancelOrder: post<CancelledOrder | null, OrderCancellation>(`${distributor}/orders/cancel`, { body: true }),
  confirmOrderDeliveryByDistributor: put<DeliveryConfirmationReply, DeliveryConfirmation>(
    `${distributor}/confirm-delivery`,
    { body: true },
  ),
};
