import { createAction } from '@ngrx/store';
import type { CartValidationRequest, CartValidationResult } from '#app/api/carts/types';
import type {
  ConfirmOrderDeliveryRequest,
  OrderStatusReasonSet,
  RejectOrderByCustomerRequest,
} from '#app/api/orders/requests';
import type {
  Order,
  OrderSearchCriteria,
  OrderSearchResult,
  OrderStatistics,
  OrderStatus,
} from '#app/api/orders/types';

export const OrderActionType = {
  ORDERS_RESPONSE_PENDING: 'ORDERS_RESPONSE_PENDING',
  ORDERS_RESPONSE_FETCHED: 'ORDERS_RESPONSE_FETCHED',
  ORDERS_RESPONSE_ERROR: 'ORDERS_RESPONSE_ERROR',
  ORDERS_NEXT_PAGE: 'ORDERS_NEXT_PAGE',
  ORDERS_PREVIOUS_PENDING: 'ORDERS_PREVIOUS_PENDING',
  ORDERS_PREVIOUS_FETCHED: 'ORDERS_PREVIOUS_FETCHED',
  ORDERS_LAST_PENDING: 'ORDERS_LAST_PENDING',
  ORDERS_LAST_FETCHED: 'ORDERS_LAST_FETCHED',
  ORDERS_CHANGE_STATUS: 'ORDERS_CHANGE_STATUS',
  ORDERS_CHANGE_RATING: 'ORDERS_CHANGE_RATING',
  ORDERS_UPDATE_SEARCH_CRITERIA: 'ORDERS_UPDATE_SEARCH_CRITERIA',
  ORDERS_SET_DEFAULT_SEARCH_CRITERIA: 'ORDERS_SET_DEFAULT_SEARCH_CRITERIA',
  UPDATE_ORDER: 'UPDATE_ORDER',
  ORDER_SYNCHRONIZE: 'ORDER_SYNCHRONIZE',
  ORDERS_CUSTOMER_REJECT_REASONS: 'ORDERS_CUSTOMER_REJECT_REASONS',
  ORDERS_CUSTOMER_REJECT_REASONS_SUCCESS: 'ORDERS_CUSTOMER_REJECT_REASONS_SUCCESS',
  REJECT_ORDER_BY_CUSTOMER: 'REJECT_ORDER_BY_CUSTOMER',
  REJECT_ORDER_BY_CUSTOMER_SUCCESS: 'REJECT_ORDER_BY_CUSTOMER_SUCCESS',
  CONFIRM_ORDER_BY_CUSTOMER: 'CONFIRM_ORDER_BY_CUSTOMER',
  CONFIRM_ORDER_BY_CUSTOMER_SUCCESS: 'CONFIRM_ORDER_BY_CUSTOMER_SUCCESS',
  ORDER_SIMULATION_TAXCALCULATION: 'ORDER_SIMULATION_TAXCALCULATION',
  ORDER_SIMULATION_SUCCESSFUL_RESPONSE: 'ORDER_SIMULATION_SUCCESSFUL_RESPONSE',
  ORDER_SIMULATION_FAILURE: 'ORDER_SIMULATION_FAILURE',
  ORDER_SIMULATION_RESET: 'ORDER_SIMULATION_RESET',
  ORDERS_ERROR: 'ORDERS_ERROR',
} as const;

const Type = OrderActionType;

/** Searches with the criteria that the slice holds. */
export const ordersResponsePending = createAction(Type.ORDERS_RESPONSE_PENDING);
export const ordersResponseFetched = createAction(
  Type.ORDERS_RESPONSE_FETCHED,
  (payload: OrderSearchResult) => ({ payload }),
);
export const ordersResponseError = createAction(Type.ORDERS_RESPONSE_ERROR, (payload: unknown) => ({
  payload,
}));
/** Adds the next page to the orders found so far. */
export const ordersNextPage = createAction(Type.ORDERS_NEXT_PAGE);
/** Searches anew, from the first page. */
export const ordersUpdateSearchCriteria = createAction(
  Type.ORDERS_UPDATE_SEARCH_CRITERIA,
  (payload: OrderSearchCriteria) => ({ payload }),
);
/** The orders of the last weeks up to now: to be sent when the orders page opens, not when it is left. */
export const ordersSetDefaultSearchCriteria = createAction(Type.ORDERS_SET_DEFAULT_SEARCH_CRITERIA);

export const ordersPreviousPending = createAction(Type.ORDERS_PREVIOUS_PENDING);
export const ordersPreviousFetched = createAction(
  Type.ORDERS_PREVIOUS_FETCHED,
  (payload: { orders: Order[]; statistics: OrderStatistics | null }) => ({ payload }),
);
export const ordersLastPending = createAction(Type.ORDERS_LAST_PENDING);
export const ordersLastFetched = createAction(
  Type.ORDERS_LAST_FETCHED,
  (payload: { latestOrder: Order[] }) => ({ payload }),
);

export interface OrderStatusChange {
  orderId: string;
  status: OrderStatus;
  extendedStatus: string;
}
export const ordersChangeStatus = createAction(Type.ORDERS_CHANGE_STATUS, (payload: OrderStatusChange) => ({
  payload,
}));
export const ordersChangeRating = createAction(
  Type.ORDERS_CHANGE_RATING,
  (payload: { orderId: string } & Pick<Order, 'rating' | 'isOrderRated'>) => ({ payload }),
);
/** Reads one order again. */
export const orderSynchronize = createAction(Type.ORDER_SYNCHRONIZE, (payload: Pick<Order, 'number'>) => ({
  payload,
}));
export const updateOrder = createAction(Type.UPDATE_ORDER, (payload: Order) => ({ payload }));

export const ordersCustomerRejectReasons = createAction(Type.ORDERS_CUSTOMER_REJECT_REASONS);
export const ordersCustomerRejectReasonsSuccess = createAction(
  Type.ORDERS_CUSTOMER_REJECT_REASONS_SUCCESS,
  (payload: OrderStatusReasonSet[]) => ({ payload }),
);
export const rejectOrderByCustomer = createAction(
  Type.REJECT_ORDER_BY_CUSTOMER,
  (payload: RejectOrderByCustomerRequest) => ({ payload }),
);
/** Both carry the order's id. */
export const rejectOrderByCustomerSuccess = createAction(
  Type.REJECT_ORDER_BY_CUSTOMER_SUCCESS,
  (payload: string) => ({ payload }),
);
export const confirmOrderByCustomer = createAction(
  Type.CONFIRM_ORDER_BY_CUSTOMER,
  (payload: ConfirmOrderDeliveryRequest) => ({ payload }),
);
export const confirmOrderByCustomerSuccess = createAction(
  Type.CONFIRM_ORDER_BY_CUSTOMER_SUCCESS,
  (payload: string) => ({ payload }),
);

/** Asks the back office for the taxes and the delivery date of an order of the present cart. */
export const orderSimulationTaxcalculation = createAction(
  Type.ORDER_SIMULATION_TAXCALCULATION,
  (payload: CartValidationRequest) => ({ payload }),
);
export const orderSimulationSuccessfulResponse = createAction(
  Type.ORDER_SIMULATION_SUCCESSFUL_RESPONSE,
  (payload: CartValidationResult) => ({ payload }),
);
export const orderSimulationFailure = createAction(
  Type.ORDER_SIMULATION_FAILURE,
  (payload: CartValidationResult) => ({ payload }),
);
export const orderSimulationReset = createAction(Type.ORDER_SIMULATION_RESET);

/** Any request but the search has failed. */
export const ordersError = createAction(Type.ORDERS_ERROR, (payload: unknown) => ({ payload }));
