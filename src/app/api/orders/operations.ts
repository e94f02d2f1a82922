import type { Cart } from '#app/api/carts/types';
import { del, get, post, put } from '#app/api/operation';
import { orderTemplatesPath } from '#app/api/order-templates/operations';
import type { OrderTemplate } from '#app/api/order-templates/types';
import type {
  AttachmentExportEntry,
  ConfirmOrderDeliveryRequest,
  CustomerInvoiceSearchCriteria,
  CustomerInvoiceSearchResult,
  DeliveryConfirmation,
  GroupAccountOrderSearchCriteria,
  InformationBanner,
  LowRatingReason,
  OrderCancellation,
  OrderEditRequest,
  OrderPaymentRequest,
  OrderRatingRequest,
  OrderStatusReasonSet,
  ProcessOrderPaymentResult,
  RejectOrderByCustomerRequest,
  ReportOrderIssueRequest,
} from './requests';
import type {
  ExtendedOrderStatistics,
  GroupAccountStatistics,
  GroupAccountStatisticsRequest,
} from './statistics';
import type { Order, OrderSearchCriteria, OrderSearchResult, OrderStatistics, Period } from './types';

/**
 * A word such as `latest` or `statistics` stands in the same place as `{orderNumber}`, so the
 * shape of a path alone does not tell a list from a single order.
 */
const orders = '/storefrontapi/kav/orders';
/**
 * Not a prefix of the paths above, nor the other way round: the `singleOrders` pattern in paths.ts
 * looks for `/kav/orders/` and therefore does not match these.
 */
const groupAccount = '/storefrontapi/kav/group-account/orders';

/**
 * Some paths take the order's `id` and others its `number`. Both are strings, so the compiler does
 * not notice a mix-up: reading, deleting and restoring go by number, while confirming, cancelling,
 * editing and exporting go by id. A sole parameter travels bare, two or more in a record.
 * `getLatestOrdersNow(1)` has only `pageSize` and asks for `orders/latest?pageSize=1`, which is
 * one of the `quietAddresses` in paths.ts; another size or a further parameter gives an address
 * that may not be listed there. `query` also fixes the order of sending, so reordering it changes
 * the address.
 */
export const orderOperations = {
  searchOrders: post<OrderSearchResult, OrderSearchCriteria>(`${orders}/search`, { body: true }),
  getLatestOrders: get<Order[], Period & { pageSize?: number }>(`${orders}/latest`, {
    query: ['startDate', 'pageSize', 'endDate'],
  }),
  /** For whoever learns from it whether an order has arrived. */
  getLatestOrdersNow: get<Order[], number>(`${orders}/latest`, {
    query: ['pageSize'],
    isLive: true,
  }),
  closeInformationBanner: post<unknown, InformationBanner>(`${orders}/close-information-banner`, {
    body: true,
  }),
  /** The latest orders whose payment failed. */
  getLatestOrdersByStatus: get<Order[], number | undefined>(`${orders}/failed-payment`, {
    query: ['pageSize'],
  }),
  getReason: get<LowRatingReason[]>(`${orders}/low-rating-reasons`),
  addRatingReason: post<boolean, OrderRatingRequest>(`${orders}/adding-rating-reasons`, {
    body: true,
    reply: 'truth',
  }),
  getCustomerOrderRejectionReasons: get<OrderStatusReasonSet[]>(`${orders}/customer-rejection-reasons`),
  getOrderPartialDeliveryReasons: get<OrderStatusReasonSet[]>(`${orders}/customer-partial-delivery-reasons`),
  getOrdersStatistics: get<OrderStatistics, Period>(`${orders}/statistics`, {
    query: ['startDate', 'endDate'],
  }),
  getExtendedOrderStatistics: get<ExtendedOrderStatistics, Period>(`${orders}/statistics/extended`, {
    query: ['startDate', 'endDate'],
  }),
  getDeliveredOrdersStatistics: get<OrderStatistics, Period>(`${orders}/statistics/delivered`, {
    query: ['startDate', 'endDate'],
  }),
  getOrderByNumber: get<Order, { orderNumber: string; languageCode?: string }>(`${orders}/{orderNumber}`, {
    query: ['languageCode'],
    findsOne: true,
  }),
  /** For whoever decides by it over money. */
  getOrderNow: get<Order, string>(`${orders}/{orderNumber}`, { isLive: true, findsOne: true }),
  deleteOrder: del<unknown, string>(`${orders}/{orderNumber}`),
  getOrdersByOriginalNumber: get<Order[], string>(`${orders}/get-orders-by-original-number/{originalNumber}`),
  searchOrdersByNumbers: post<Order[], string[]>(`${orders}/search-by-number`, { body: true }),
  confirmOrder: put<unknown, string>(`${orders}/{orderId}/confirmed`),
  cancelOrder: put<OrderCancellation, { orderId: string; cancelReason?: string }>(
    `${orders}/{orderId}/canceled`,
    { query: ['cancelReason'] },
  ),
  rejectOrderByCustomer: put<unknown, RejectOrderByCustomerRequest>(`${orders}/reject-order`, { body: true }),
  confirmOrderDeliveryByCustomer: put<unknown, ConfirmOrderDeliveryRequest>(`${orders}/confirm-delivery`, {
    body: true,
  }),
  editOrder: put<Order, { orderId: string; body: OrderEditRequest }>(`${orders}/{orderId}/edit`, {
    body: true,
  }),
  confirmOrderDelivery: put<{ succeeded: boolean }, { orderId: string; body: DeliveryConfirmation }>(
    `${orders}/{orderId}/confirmed-delivery`,
    { body: true },
  ),
  addItemsToCart: post<Cart, { orderId: string; languageCode?: string }>(`${orders}/{orderId}/cart`, {
    query: ['languageCode'],
  }),
  replaceItemsInCart: put<Cart, string>(`${orders}/{orderId}/cart`),
  restoreCartFromDeletedOrder: put<Cart, string>(`${orders}/{orderNumber}/restore`),
  saveOrderAsTemplate: post<OrderTemplate, { orderId: string; name?: string }>(
    `${orders}/{orderId}/template`,
    { query: ['name'], outdates: [orderTemplatesPath] },
  ),
  processOrderPayment: post<ProcessOrderPaymentResult, OrderPaymentRequest>(`${orders}/payments/process`, {
    query: [
      'token',
      'selectedPaymentCode',
      'paymentGatewayName',
      'paymentGatewayId',
      'orderNumber',
      'msisdn',
      'amount',
    ],
  }),
  processOrdersPayment: post<ProcessOrderPaymentResult>(`${orders}/payment-process`),
  cancelUnfinishedPayments: post<unknown, string>(`${orders}/payments/cancel-unfinished`, {
    query: ['orderNumber'],
  }),
  exportOrder: post<Blob, { orderId: string; format: string }>(`${orders}/{orderId}/export/{format}`),
  /** The workbook to fill in for a bulk upload. */
  getTemplate: get<{ templateUrl: string }>(`${orders}/mou-template`),
  exportFile: post<Blob, AttachmentExportEntry[]>(`${orders}/export/attachments`, { body: true }),
  searchCustomerInvoices: post<CustomerInvoiceSearchResult, CustomerInvoiceSearchCriteria>(
    `${orders}/get-user-invoices`,
    { body: true },
  ),
  reportOrderIssue: post<unknown, ReportOrderIssueRequest>(`${orders}/report-order-issue`, { body: true }),
};

/** The orders of all outlets of a group account. */
export const groupAccountOperations = {
  searchOrders: post<OrderSearchResult, GroupAccountOrderSearchCriteria>(`${groupAccount}/search`, {
    body: true,
  }),
  getOrdersStatistics: post<GroupAccountStatistics, GroupAccountStatisticsRequest>(
    `${groupAccount}/statistics`,
    { body: true },
  ),
};

/**
 * Spelled out in full because it lies under neither of the two prefixes above. The bare argument
 * is the delivery's id, not that of its order, and the ending `/export` makes the path match
 * `exportedFiles`, which allows for slow replies.
 */
export const deliveryOperations = {
  /** Its products as a spreadsheet. */
  exportDelivery: post<Blob, string>('/storefrontapi/kav/deliveries/{deliveryId}/export'),
};
