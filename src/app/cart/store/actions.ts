import { createAction } from '@ngrx/store';
import type { Cart, CartLineAddition, LineItem } from '#app/api/carts/types';
import type { Product } from '#app/api/catalog/types';
import type { CartChangesBuffer, CartError, CartItemChange } from './state';

/** Reads the cart again. With true, what the server does not send stays as it is. */
export const cartPending = createAction('CART_PENDING', (payload?: boolean) => ({ payload }));
/** The server's cart takes the place of ours. */
export const cartFetched = createAction('CART_FETCHED', (payload: Cart) => ({ payload }));
export const cartDataUpdated = createAction('CART_DATA_UPDATED', (payload: Cart) => ({ payload }));
/** The server has the order: what it holds is in neither the cart nor its changes any more. */
export const cartOrdered = createAction(
  'CART_ORDERED',
  (payload: { cart: Cart; changesBuffer: CartChangesBuffer }) => ({ payload }),
);
/** An order was not paid; what it held is in the cart again. */
export const cartRestored = createAction('CART_RESTORED', (payload: Cart) => ({ payload }));
export const cartError = createAction('CART_ERROR', (payload: CartError) => ({ payload }));
export const cartErrorCodes = createAction('CART_ERROR_CODES', (payload: string[]) => ({ payload }));
export const cartErrorClear = createAction('CART_ERROR_CLEAR');
/** The server works for another outlet now, which has a cart of its own. */
export const cartOutletChanged = createAction('CART_OUTLET_CHANGED');

/** A new quantity, from whatever screen. */
export const cartInProgress = createAction('CART_IN_PROGRESS', (payload: CartItemChange) => ({ payload }));
/** The server has not taken the new quantities yet. */
export const cartChangeFailed = createAction('CART_CHANGE_FAILED');

// The life of the products buffer, which alone sends these.
export const cartAddPendingChanges = createAction(
  'CART_ADD_PENDING_CHANGES',
  (payload: CartChangesBuffer) => ({ payload }),
);
export const cartMovePendingToProcessChanges = createAction(
  'CART_MOVE_PENDING_TO_PROCESS_CHANGES',
  (payload: CartChangesBuffer) => ({ payload }),
);
export const cartClearProcessChanges = createAction(
  'CART_CLEAR_PROCESS_CHANGES',
  (payload: CartChangesBuffer) => ({ payload }),
);
export const cartClearChangedItems = createAction(
  'CART_CLEAR_CHANGED_ITEMS',
  (payload: CartChangesBuffer) => ({ payload }),
);

/** Adds to what the cart holds. */
export const cartItemsAdd = createAction('CART_ITEMS_ADD', (payload: CartLineAddition[]) => ({ payload }));
/** Takes these lines into the next order, or leaves them out of it. */
export const cartItemsSelect = createAction(
  'CART_ITEMS_SELECT',
  (payload: { itemIds: readonly string[]; isSelected: boolean }) => ({ payload }),
);
export const cartItemRemove = createAction('CART_ITEM_REMOVE', (payload: LineItem) => ({ payload }));
/** Accepts the present price of a line. */
export const cartUpdateItem = createAction('CART_UPDATE_ITEM', (payload: string) => ({ payload }));
/** Accepts the present prices of some lines. Without any, the server judges the cart anew. */
export const cartUpdateItems = createAction('CART_UPDATE_ITEMS', (payload: string[]) => ({ payload }));
/** In an uploaded cart, whose lines each belong to a purchase order. */
export const cartRenamePurchaseOrder = createAction(
  'CART_RENAME_PURCHASE_ORDER',
  (payload: { number: string; newNumber: string }) => ({ payload }),
);
/** Takes over whether the user is told when the product is back in stock. */
export const cartProductUpdate = createAction(
  'CART_PRODUCT_UPDATE',
  (payload: Pick<Product, 'id' | 'isSubscribed'>) => ({ payload }),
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
  (payload: Product[]) => ({ payload }),
);
export const cartRecommendedProductsClear = createAction('CART_RECOMMENDED_PRODUCTS_CLEAR');
export const cartRecommendedProductsLoadingStatus = createAction(
  'CART_RECOMMENDED_PRODUCTS_LOADING_STATUS',
  (payload: boolean) => ({ payload }),
);
