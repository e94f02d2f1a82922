import { createAction } from '@ngrx/store';
import { CartActionType as Type } from './action-types';

/** Adds an earlier order to the cart and goes to the page, if one is named. */
export const cartAddPreviousOrder = createAction(
  Type.CART_ADD_PREVIOUS_ORDER,
  (payload: { id: string; route?: string }) => ({ payload }),
);
/** An earlier order takes the place of what the cart holds. */
export const cartCreateReorder = createAction(Type.CART_CREATE_REORDER, (payload: string) => ({ payload }));

/** Keeps the cart, or an earlier order, as a template with this name. */
export const cartSaveTemplate = createAction(Type.CART_SAVE_TEMPLATE, (payload: string) => ({ payload }));
export const cartSavePreviousOrder = createAction(
  Type.CART_SAVE_PREVIOUS_ORDER,
  (payload: { orderId: string; name: string }) => ({ payload }),
);
export const cartSaveTemplateSuccess = createAction(Type.CART_SAVE_TEMPLATE_SUCCESS);

export const cartSetCoupon = createAction(Type.CART_SET_COUPON, (payload: string) => ({ payload }));
export const cartDeleteCoupon = createAction(Type.CART_DELETE_COUPON);
