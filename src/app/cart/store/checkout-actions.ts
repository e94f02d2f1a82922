import { createAction } from '@ngrx/store';
import type { CreateOrderResponse, CustomerRemarks, RemarkField } from '#app/api/carts/types';
import type { DeliveryMethod, Order } from '#app/api/orders/types';
import type { SavedCardTokens } from '#app/api/payment-provider/types';
import type { PaymentMethod } from '#app/api/settings/types';
import { withPayload } from '#app/core/store/operators';
import type { CartData } from './state';

export const cartRemarksEdit = createAction(
  'CART_REMARKS_EDIT',
  withPayload<{ field: RemarkField; value: string }>,
);
/** Remarks from before a reload, with their purchase. */
export const cartRemarksRestored = createAction(
  'CART_REMARKS_RESTORED',
  withPayload<Pick<CartData, 'purchase' | 'remarks'>>,
);
/** Those of an order whose lines are in the cart again. They fill only what the cart has none of. */
export const cartRemarksReturned = createAction('CART_REMARKS_RETURNED', withPayload<CustomerRemarks>);
/** An empty text clears the date. */
export const cartSetDeliveryDate = createAction('CART_SET_DELIVERY_DATE', withPayload<string>);
export const cartSetShipmentMethod = createAction(
  'CART_SET_SHIPMENT_METHOD',
  withPayload<DeliveryMethod | ''>,
);
/** From now on a missing shipment method counts as a mistake. */
export const cartValidateShipmentMethod = createAction('CART_VALIDATE_SHIPMENT_METHOD', withPayload<boolean>);
export const cartSetPaymentMethod = createAction('CART_SET_PAYMENT_METHOD', withPayload<PaymentMethod>);
export const getCustomerTokens = createAction('GET_CUSTOMER_TOKENS', withPayload<SavedCardTokens>);

export const cartCreateOrder = createAction('CART_CREATE_ORDER');
export const cartCreateOrderSuccess = createAction('CART_CREATE_ORDER_SUCCESS', withPayload<Order>);
/** Makes an order for each supplier or purchase order. With true, drinks with and without alcohol part as well. */
export const cartCreateOrders = createAction('CART_CREATE_ORDERS', withPayload<boolean>);
/** Carries the order numbers. */
export const cartCreateOrdersSuccess = createAction('CART_CREATE_ORDERS_SUCCESS', withPayload<string[]>);
/** An order of an earlier page or another tab, whose answer nobody has seen, has arrived after all. */
export const cartOrderFound = createAction('CART_ORDER_FOUND', withPayload<readonly Order[]>);
/** The server has written some of several orders. The lines of the others are still in the cart. */
export const cartOrderPartFound = createAction('CART_ORDER_PART_FOUND', withPayload<readonly Order[]>);
export const cartOrderLost = createAction('CART_ORDER_LOST');
/** Cart and store settings may be out of date. */
export const cartOrderPlacementError = createAction('CART_ORDER_PLACEMENT_ERROR');
/** A promotion or a discount has expired before the order. */
export const cartPromoError = createAction('CART_PROMO_ERROR', withPayload<CreateOrderResponse | string[]>);
export const cartPromoErrorClear = createAction('CART_PROMO_ERROR_CLEAR');
