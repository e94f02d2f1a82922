import { createAction } from '@ngrx/store';
import type { LineItem } from '#app/api/carts/types';
import type { Catalog, Category, ProductSearchCriteria } from '#app/api/catalog/types';
import type { InPackages } from '#app/core/quantity/lines-in-packages';
import type { CatalogData, MultiFilter } from './state';

export const CatalogActionType = {
  CATALOG_SYNCHRONIZED: 'CATALOG_SYNCHRONIZED',
  CATALOG_SYNCHRONIZED_SUCCESS: 'CATALOG_SYNCHRONIZED_SUCCESS',
  CATALOG_ITEM_CHANGE_SUBSCRIPTION: 'CATALOG_ITEM_CHANGE_SUBSCRIPTION',
  EMPTIES_CATALOG_PENDING: 'EMPTIES_CATALOG_PENDING',
  EMPTIES_CATALOG_FETCHED: 'EMPTIES_CATALOG_FETCHED',
  EMPTIES_CATALOG_SYNCHRONIZED: 'EMPTIES_CATALOG_SYNCHRONIZED',
  EMPTIES_CATALOG_SYNCHRONIZED_SUCCESS: 'EMPTIES_CATALOG_SYNCHRONIZED_SUCCESS',
  CATALOG_PRODUCTS_CLEAR: 'CATALOG_PRODUCTS_CLEAR',
  CATALOG_CLEAR: 'CATALOG_CLEAR',
  CATALOG_PRODUCTS_SEARCH: 'CATALOG_PRODUCTS_SEARCH',
  CATALOG_PRODUCTS_SEARCH_SUCCESS: 'CATALOG_PRODUCTS_SEARCH_SUCCESS',
  OFFLINE_CATALOG_PRODUCTS_SEARCH: 'OFFLINE_CATALOG_PRODUCTS_SEARCH',
  OFFLINE_CATALOG_PENDING: 'OFFLINE_CATALOG_PENDING',
  OFFLINE_CATALOG_PENDING_FROM_CENTER: 'OFFLINE_CATALOG_PENDING_FROM_CENTER',
  OFFLINE_CATALOG_FETCHED: 'OFFLINE_CATALOG_FETCHED',
  OFFLINE_CATALOG_RENEW: 'OFFLINE_CATALOG_RENEW',
  OFFLINE_CATALOG_RENEWED: 'OFFLINE_CATALOG_RENEWED',
  CATALOG_APPLY_MULTI_FILTER: 'CATALOG_APPLY_MULTI_FILTER',
  CATALOG_CLEAR_MULTI_FILTER: 'CATALOG_CLEAR_MULTI_FILTER',
  CATALOG_APPLY_ADVANCE_FILTER: 'CATALOG_APPLY_ADVANCE_FILTER',
  CART_DATA_GET_PENDING: 'CART_DATA_GET_PENDING',
  CATALOG_PRODUCTS_RELOAD: 'CATALOG_PRODUCTS_RELOAD',
  CATALOG_PRODUCTS_RELOAD_SUCCESS: 'CATALOG_PRODUCTS_RELOAD_SUCCESS',
  CATALOG_CATEGORIES_SEARCH: 'CATALOG_CATEGORIES_SEARCH',
  CATALOG_CATEGORIES_SEARCH_SUCCESS: 'CATALOG_CATEGORIES_SEARCH_SUCCESS',
  CATALOG_ERROR: 'CATALOG_ERROR',
  OFFLINE_CATALOG_ERROR: 'OFFLINE_CATALOG_ERROR',
} as const;

const Type = CatalogActionType;

export interface CatalogSearch {
  criteria: ProductSearchCriteria;
  ffcId: string;
}

export interface CatalogSearchReply {
  data: Catalog;
  ffcId: string;
}

/** The lines that count for the products of one centre. */
export interface CartLinesOfCenter {
  ffc: string;
  cartItems: InPackages<LineItem>[];
}

/** The cart has changed, and with it the quantities that the products show. */
export const catalogSynchronized = createAction(Type.CATALOG_SYNCHRONIZED);
export const catalogSynchronizedSuccess = createAction(
  Type.CATALOG_SYNCHRONIZED_SUCCESS,
  (payload: CartLinesOfCenter) => ({ payload }),
);
/** The user is told when the product is back in stock. */
export const catalogItemChangeSubscription = createAction(
  Type.CATALOG_ITEM_CHANGE_SUBSCRIPTION,
  (payload: string) => ({ payload }),
);

export const emptiesCatalogPending = createAction(Type.EMPTIES_CATALOG_PENDING);
export const emptiesCatalogFetched = createAction(Type.EMPTIES_CATALOG_FETCHED, (payload: Catalog[]) => ({
  payload,
}));
export const emptiesCatalogSynchronized = createAction(Type.EMPTIES_CATALOG_SYNCHRONIZED);
export const emptiesCatalogSynchronizedSuccess = createAction(
  Type.EMPTIES_CATALOG_SYNCHRONIZED_SUCCESS,
  (payload: CartLinesOfCenter) => ({ payload }),
);

export const catalogProductsClear = createAction(Type.CATALOG_PRODUCTS_CLEAR);
export const catalogClear = createAction(Type.CATALOG_CLEAR);
/** Adds a page to the products that are listed. A new search clears them first. */
export const catalogProductsSearch = createAction(
  Type.CATALOG_PRODUCTS_SEARCH,
  (payload: CatalogSearch, isInitialLoad = false) => ({ payload, isInitialLoad }),
);
export const catalogProductsSearchSuccess = createAction(
  Type.CATALOG_PRODUCTS_SEARCH_SUCCESS,
  (payload: CatalogSearchReply) => ({ payload }),
);
/** The same search, answered on this device. */
export const offlineCatalogProductsSearch = createAction(
  Type.OFFLINE_CATALOG_PRODUCTS_SEARCH,
  (payload: CatalogSearch & { loadOfflineDataForOnline?: boolean }) => ({ payload }),
);

/** Loads what the listing begins with: for the current centre, or for all of them while offline. */
export const offlineCatalogPending = createAction(Type.OFFLINE_CATALOG_PENDING);
export const offlineCatalogPendingFromCenter = createAction(
  Type.OFFLINE_CATALOG_PENDING_FROM_CENTER,
  (payload: string) => ({ payload }),
);
export const offlineCatalogFetched = createAction(
  Type.OFFLINE_CATALOG_FETCHED,
  (payload: { data: Catalog[]; withProducts: boolean }) => ({ payload }),
);
/** The same while a list is in use: it stays, with new prices and stock. */
export const offlineCatalogRenew = createAction(Type.OFFLINE_CATALOG_RENEW);
export const offlineCatalogRenewed = createAction(Type.OFFLINE_CATALOG_RENEWED, (payload: Catalog[]) => ({
  payload,
}));

export const catalogApplyMultiFilter = createAction(
  Type.CATALOG_APPLY_MULTI_FILTER,
  (payload: MultiFilter) => ({ payload }),
);
export const catalogClearMultiFilter = createAction(Type.CATALOG_CLEAR_MULTI_FILTER);
export const catalogApplyAdvanceFilter = createAction(
  Type.CATALOG_APPLY_ADVANCE_FILTER,
  (payload: CatalogData['advanceFilter']) => ({ payload }),
);

/** Reads the cart for the first time after a sign-in. */
export const cartDataGetPending = createAction(Type.CART_DATA_GET_PENDING);

/** Brings new prices and stock for the products that are listed. */
export const catalogProductsReload = createAction(Type.CATALOG_PRODUCTS_RELOAD, (payload: CatalogSearch) => ({
  payload,
}));
export const catalogProductsReloadSuccess = createAction(
  Type.CATALOG_PRODUCTS_RELOAD_SUCCESS,
  (payload: CatalogSearchReply) => ({ payload }),
);
export const catalogCategoriesSearch = createAction(
  Type.CATALOG_CATEGORIES_SEARCH,
  (payload: CatalogSearch) => ({ payload }),
);
export const catalogCategoriesSearchSuccess = createAction(
  Type.CATALOG_CATEGORIES_SEARCH_SUCCESS,
  (payload: { ffcId: string; categories: Category[] }) => ({ payload }),
);
/** A search has failed: what was listed before is what there is. */
export const catalogError = createAction(Type.CATALOG_ERROR, (payload: unknown) => ({ payload }));
/** A load has failed: the catalogues that are here still serve. */
export const offlineCatalogError = createAction(Type.OFFLINE_CATALOG_ERROR, (payload: unknown) => ({
  payload,
}));
