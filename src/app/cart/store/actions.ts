import { createAction } from '@ngrx/store';
import type { Cart, CartLineAddition, LineItem } from '#app/api/carts/types';
import type { Product } from '#app/api/catalog/types';
import { withPayload } from '#app/core/store/operators';
import type { CartChangesBuffer, CartError, CartItemChange, LineTicks } from './state';

/** Another depot's cart is open. Until it is read, products would count on from the quantities of the last one. */
export const cartLeft = createAction('CART_LEFT');
/** Reads the cart again. With true, what the server does not send stays as it is. */
export const cartPending = createAction('CART_PENDING', (payload?: boolean) => ({ payload }));
/** The server's cart takes the place of ours. */
export const cartFetched = createAction('CART_FETCHED', withPayload<Cart>);
export const cartDataUpdated = createAction('CART_DATA_UPDATED', withPayload<Cart>);
/** The server has the order: what it holds is in neither the cart nor its changes any more. */
export const cartOrdered = createAction(
  'CART_ORDERED',
  withPayload<{ cart: Cart; changesBuffer: CartChangesBuffer; leavesRest?: boolean }>,
);
/** An order was not paid; what it held is in the cart again. */
export const cartRestored = createAction('CART_RESTORED', withPayload<Cart>);
export const cartError = createAction('CART_ERROR', withPayload<CartError>);
export const cartErrorCodes = createAction('CART_ERROR_CODES', withPayload<string[]>);
export const cartErrorClear = createAction('CART_ERROR_CLEAR');

/** A new quantity, from whatever screen. */
export const cartInProgress = createAction('CART_IN_PROGRESS', withPayload<CartItemChange>);
/** The server has not taken the new quantities yet. */
export const cartChangeFailed = createAction('CART_CHANGE_FAILED');

// The life of the products buffer, which alone sends these.
export const cartAddPendingChanges = createAction('CART_ADD_PENDING_CHANGES', withPayload<CartChangesBuffer>);
export const cartMovePendingToProcessChanges = createAction(
  'CART_MOVE_PENDING_TO_PROCESS_CHANGES',
  withPayload<CartChangesBuffer>,
);
export const cartClearProcessChanges = createAction(
  'CART_CLEAR_PROCESS_CHANGES',
  withPayload<CartChangesBuffer>,
);
export const cartClearChangedItems = createAction('CART_CLEAR_CHANGED_ITEMS', withPayload<CartChangesBuffer>);

/** Adds to what the cart holds. */
export const cartItemsAdd = createAction('CART_ITEMS_ADD', withPayload<CartLineAddition[]>);
/** Takes these lines into the next order, or leaves them out of it. */
export const cartItemsSelect = createAction('CART_ITEMS_SELECT', withPayload<LineTicks>);
/** The server has answered these ticks, or never will. */
export const cartItemsSelected = createAction('CART_ITEMS_SELECTED', withPayload<LineTicks>);
export const cartItemRemove = createAction('CART_ITEM_REMOVE', withPayload<LineItem>);
/** Accepts the present price of a line. */
export const cartUpdateItem = createAction('CART_UPDATE_ITEM', withPayload<string>);
/** Accepts the present prices of some lines. Without any, the server judges the cart anew. */
export const cartUpdateItems = createAction('CART_UPDATE_ITEMS', withPayload<string[]>);
/** In an uploaded cart, whose lines each belong to a purchase order. */
export const cartRenamePurchaseOrder = createAction(
  'CART_RENAME_PURCHASE_ORDER',
  withPayload<{ number: string; newNumber: string }>,
);
/** Takes over whether the user is told when the product is back in stock. */
export const cartProductUpdate = createAction(
  'CART_PRODUCT_UPDATE',
  withPayload<Pick<Product, 'id' | 'isSubscribed'>>,
);
/** Empties the cart, here and on the server. */
export const cartClearWithApiRequest = createAction('CART_CLEAR_WITH_API_REQUEST');

/** Asks what goes with these lines, or with those of the cart. */
export const cartRecommendedProducts = createAction(
  'CART_RECOMMENDED_PRODUCTS',
  (payload?: Pick<LineItem, 'productId'>[]) => ({ payload }),
);
export const cartRecommendedProductsSuccess = createAction(
  'CART_RECOMMENDED_PRODUCTS_SUCCESS',
  withPayload<Product[]>,
);
export const cartRecommendedProductsClear = createAction('CART_RECOMMENDED_PRODUCTS_CLEAR');
export const cartRecommendedProductsLoadingStatus = createAction(
  'CART_RECOMMENDED_PRODUCTS_LOADING_STATUS',
  withPayload<boolean>,
);
