import { createAction } from '@ngrx/store';
import type { Cart, LineItem } from '#app/api/carts/types';
import type { ProductRecord } from '#app/api/catalog/types';
import type { OrderLineItem } from '#app/api/orders/types';
import { withPayload } from '#app/core/store/operators';
import type { OrderedLine } from '../order-record/ordered-line';

// Without the network the cart lives on this device. Quantities are in the unit in which the server counts.

/** Puts a product into the cart with its quantity. Its id is that of the chosen unit. */
export const cartOfflineAddItem = createAction('CART_OFFLINE_ADD_ITEM', withPayload<ProductRecord>);
export const cartOfflineChangeItem = createAction('CART_OFFLINE_CHANGE_ITEM', withPayload<ProductRecord>);
/** Takes a line out, by its own id or that of its product. */
export const cartOfflineRemoveItem = createAction('CART_OFFLINE_REMOVE_ITEM', withPayload<{ id: string }>);
/** The cart kept on this device takes the place of ours. */
export const cartOfflineSynchronized = createAction('CART_OFFLINE_SYNCHRONIZED');
/** Some lines can't be ordered without the network. The server's cart keeps them. */
export const cartOfflineUnavailable = createAction(
  'CART_OFFLINE_UNAVAILABLE',
  withPayload<readonly LineItem[]>,
);
export const cartOfflineClear = createAction('CART_OFFLINE_CLEAR');
/** Lines that have become an order without the network, perhaps one that waits here. */
export const cartOfflineOrdered = createAction(
  'CART_OFFLINE_ORDERED',
  (payload: readonly OrderedLine[], orderId?: string) => ({ payload, orderId }),
);
/** The network is left: only the server can give gifts. */
export const cartItemsRemoveGifts = createAction('CART_ITEMS_REMOVE_GIFTS');
/** Adds the lines of an earlier order. */
export const cartAddPreviousOrderOffline = createAction(
  'CART_ADD_PREVIOUS_ORDER_OFFLINE',
  withPayload<readonly OrderLineItem[]>,
);
/** An earlier order takes the place of what the cart holds. */
export const cartOfflineCreateReorder = createAction(
  'CART_OFFLINE_CREATE_REORDER',
  withPayload<readonly OrderLineItem[]>,
);
/** An order placed without the network has arrived. */
export const cartWaitingOrderSent = createAction('CART_WAITING_ORDER_SENT');
/** The cart as it has been changed on this device. */
export const cartUpdate = createAction('CART_UPDATE', withPayload<Cart>);
