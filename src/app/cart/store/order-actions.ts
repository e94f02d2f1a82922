import { createAction } from '@ngrx/store';
import type { OrderTemplate } from '#app/api/order-templates/types';
import type { OrderLineItem } from '#app/api/orders/types';
import { withPayload } from '#app/core/store/operators';

/** Lines of an order, by which an answer is checked: a cut connection can make the server add it twice. */
type OrderedLines = readonly Pick<OrderLineItem, 'isGift' | 'productId' | 'quantity' | 'storeId'>[];

/** Adds an earlier order to the cart and goes to the page, if one is named. Reports know the way there as `place`. */
export const cartAddPreviousOrder = createAction(
  'CART_ADD_PREVIOUS_ORDER',
  (
    payload: { id: string; place?: string; route?: string; isForEmptyCart?: boolean },
    lines: OrderedLines,
  ) => ({ payload, lines }),
);
/** An earlier order takes the place of what the cart holds. */
export const cartCreateReorder = createAction(
  'CART_CREATE_REORDER',
  (payload: string, lines: OrderedLines) => ({ payload, lines }),
);

/** Keeps the cart, or an earlier order, as a template with this name. */
export const cartSaveTemplate = createAction('CART_SAVE_TEMPLATE', withPayload<string>);
export const cartSavePreviousOrder = createAction(
  'CART_SAVE_PREVIOUS_ORDER',
  withPayload<{ orderId: string; name: string }>,
);
export const cartSaveTemplateSuccess = createAction('CART_SAVE_TEMPLATE_SUCCESS', withPayload<OrderTemplate>);
export const cartSaveTemplateError = createAction('CART_SAVE_TEMPLATE_ERROR');

export const cartSetCoupon = createAction('CART_SET_COUPON', withPayload<string>);
export const cartDeleteCoupon = createAction('CART_DELETE_COUPON');
/** Takes off a coupon that does not count. For its sake the server may have dropped one that did. */
export const cartWithdrawCoupon = createAction(
  'CART_WITHDRAW_COUPON',
  withPayload<{ code: string; earlierCode?: string }>,
);
