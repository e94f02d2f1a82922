import { createAction } from '@ngrx/store';
import type { CartValidationRequest, CartValidationResult } from '#app/api/carts/types';
import type {
  ConfirmOrderDeliveryRequest,
  OrderStatusReasonSet,
  RejectOrderByCustomerRequest,
} from '#app/api/orders/requests';
import type { Order, OrderSearchCriteria, OrderSearchResult, OrderStatus } from '#app/api/orders/types';
import { withPayload } from '#app/core/store/operators';

/** Searches with the criteria that the slice holds. */
export const ordersResponsePending = createAction('ORDERS_RESPONSE_PENDING');
export const ordersResponseFetched = createAction('ORDERS_RESPONSE_FETCHED', withPayload<OrderSearchResult>);
export const ordersResponseError = createAction('ORDERS_RESPONSE_ERROR', withPayload<unknown>);
/** Adds the next page to the orders found so far. */
export const ordersNextPage = createAction('ORDERS_NEXT_PAGE');
/** Searches anew, from the first page. */
export const ordersUpdateSearchCriteria = createAction(
  'ORDERS_UPDATE_SEARCH_CRITERIA',
  withPayload<OrderSearchCriteria>,
);
/** Reads all pages so far anew. The orders found before stay until then, and where one does not arrive. */
export const ordersRenewalPending = createAction('ORDERS_RENEWAL_PENDING', withPayload<OrderSearchCriteria>);
export const ordersRenewed = createAction('ORDERS_RENEWED', withPayload<OrderSearchResult>);
/** The orders of the last weeks up to now: to be sent when the orders page opens, not when it is left. */
export const ordersSetDefaultSearchCriteria = createAction('ORDERS_SET_DEFAULT_SEARCH_CRITERIA');

export const ordersPreviousPending = createAction('ORDERS_PREVIOUS_PENDING');
export const ordersPreviousFetched = createAction('ORDERS_PREVIOUS_FETCHED', withPayload<Order[]>);
export const ordersPreviousError = createAction('ORDERS_PREVIOUS_ERROR');
export const ordersLastPending = createAction('ORDERS_LAST_PENDING');
export const ordersLastFetched = createAction('ORDERS_LAST_FETCHED', withPayload<{ latestOrder: Order[] }>);

export const ordersLastError = createAction('ORDERS_LAST_ERROR');

export interface OrderStatusChange {
  orderId: string;
  number: string;
  status: OrderStatus;
  extendedStatus: string;
  /** What the customer gave, where the order is cancelled. */
  cancelReason?: string;
}
export const ordersChangeStatus = createAction('ORDERS_CHANGE_STATUS', withPayload<OrderStatusChange>);
export const ordersChangeRating = createAction(
  'ORDERS_CHANGE_RATING',
  withPayload<{ orderId: string } & Pick<Order, 'rating' | 'isOrderRated'>>,
);
/** Reads one order again. */
export const orderSynchronize = createAction('ORDER_SYNCHRONIZE', withPayload<Pick<Order, 'number'>>);
export const updateOrder = createAction('UPDATE_ORDER', withPayload<Order>);
/** A dialog shows this order, which no list may have: it may be of another outlet. */
export const orderOpened = createAction('ORDER_OPENED', withPayload<Order>);

export const ordersCustomerRejectReasons = createAction('ORDERS_CUSTOMER_REJECT_REASONS');
export const ordersCustomerRejectReasonsSuccess = createAction(
  'ORDERS_CUSTOMER_REJECT_REASONS_SUCCESS',
  withPayload<OrderStatusReasonSet[]>,
);
export const rejectOrderByCustomer = createAction(
  'REJECT_ORDER_BY_CUSTOMER',
  withPayload<RejectOrderByCustomerRequest>,
);
/** Carries the order's id. */
export const rejectOrderByCustomerSuccess = createAction(
  'REJECT_ORDER_BY_CUSTOMER_SUCCESS',
  withPayload<string>,
);
export const confirmOrderByCustomer = createAction(
  'CONFIRM_ORDER_BY_CUSTOMER',
  withPayload<ConfirmOrderDeliveryRequest>,
);
export const confirmOrderByCustomerSuccess = createAction(
  'CONFIRM_ORDER_BY_CUSTOMER_SUCCESS',
  withPayload<string>,
);

/** Asks the back office for the taxes and the delivery date of an order of the present cart. */
export const orderSimulationTaxcalculation = createAction(
  'ORDER_SIMULATION_TAXCALCULATION',
  withPayload<CartValidationRequest>,
);
export const orderSimulationSuccessfulResponse = createAction(
  'ORDER_SIMULATION_SUCCESSFUL_RESPONSE',
  withPayload<CartValidationResult>,
);
export const orderSimulationFailure = createAction(
  'ORDER_SIMULATION_FAILURE',
  withPayload<CartValidationResult>,
);
export const orderSimulationReset = createAction('ORDER_SIMULATION_RESET');

/** A request has failed that is neither the search nor that for the latest order. */
export const ordersError = createAction('ORDERS_ERROR', withPayload<unknown>);
