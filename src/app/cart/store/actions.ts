import { createAction } from '@ngrx/store';
import type { Cart } from '#app/api/carts/types';

export const CartActionType = {
  CART_FETCHED: 'CART_FETCHED',
  CART_OFFLINE_SYNCHRONIZED: 'CART_OFFLINE_SYNCHRONIZED',
} as const;

const Type = CartActionType;

/** The server's cart takes the place of ours. */
export const cartFetched = createAction(Type.CART_FETCHED, (payload: Cart) => ({ payload }));
/** Without the network, the cart kept on this device does. */
export const cartOfflineSynchronized = createAction(Type.CART_OFFLINE_SYNCHRONIZED);
