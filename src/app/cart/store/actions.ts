import { createAction } from '@ngrx/store';
import type { Cart } from '#app/api/carts/types';
import type { CartError } from './state';

export const CartActionType = {
  CART_PENDING: 'CART_PENDING',
  CART_FETCHED: 'CART_FETCHED',
  CART_ERROR: 'CART_ERROR',
  CART_OFFLINE_SYNCHRONIZED: 'CART_OFFLINE_SYNCHRONIZED',
} as const;

const Type = CartActionType;

/** Reads the cart again. */
export const cartPending = createAction(Type.CART_PENDING);
/** The server's cart takes the place of ours. */
export const cartFetched = createAction(Type.CART_FETCHED, (payload: Cart) => ({ payload }));
export const cartError = createAction(Type.CART_ERROR, (payload: CartError) => ({ payload }));
/** Without the network, the cart kept on this device takes the place of ours. */
export const cartOfflineSynchronized = createAction(Type.CART_OFFLINE_SYNCHRONIZED);
