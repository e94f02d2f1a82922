import { createAction } from '@ngrx/store';
import type { Catalog, Category, ProductSearchCriteria } from '#app/api/catalog/types';
import type { ChosenLine } from '#app/core/quantity/merge-cart-lines';
import { withPayload } from '#app/core/store/operators';
import type { MultiFilter } from './state';

interface CatalogSearch {
  criteria: ProductSearchCriteria;
  ffcId: string;
}

interface CatalogSearchReply {
  data: Catalog;
  ffcId: string;
}

/** The lines that count for the products of one depot. */
interface CartLinesOfDepot {
  ffc: string;
  cartItems: readonly ChosenLine[];
}

/** The cart has changed, and with it the quantities that the products show. */
export const catalogSynchronizedSuccess = createAction(
  'CATALOG_SYNCHRONIZED_SUCCESS',
  withPayload<CartLinesOfDepot>,
);
/** The user is told when the product is back in stock. */
export const catalogItemChangeSubscription = createAction(
  'CATALOG_ITEM_CHANGE_SUBSCRIPTION',
  withPayload<string>,
);

export const emptiesCatalogPending = createAction('EMPTIES_CATALOG_PENDING');
export const emptiesCatalogFetched = createAction('EMPTIES_CATALOG_FETCHED', withPayload<Catalog[]>);
export const emptiesCatalogSynchronizedSuccess = createAction(
  'EMPTIES_CATALOG_SYNCHRONIZED_SUCCESS',
  withPayload<CartLinesOfDepot>,
);

export const catalogProductsClear = createAction('CATALOG_PRODUCTS_CLEAR');
/** Adds a page to the products that are listed. A new search clears them first. */
export const catalogProductsSearch = createAction(
  'CATALOG_PRODUCTS_SEARCH',
  (payload: CatalogSearch, isInitialLoad = false) => ({ payload, isInitialLoad }),
);
export const catalogProductsSearchSuccess = createAction(
  'CATALOG_PRODUCTS_SEARCH_SUCCESS',
  withPayload<CatalogSearchReply>,
);
/** Searches the catalogue that is kept on this device. */
export const offlineCatalogProductsSearch = createAction(
  'OFFLINE_CATALOG_PRODUCTS_SEARCH',
  withPayload<CatalogSearch & { loadOfflineDataForOnline?: boolean }>,
);

/** Loads what the listing begins with: for the current depot, or for all of them while offline. */
export const offlineCatalogPending = createAction('OFFLINE_CATALOG_PENDING');
export const offlineCatalogPendingFromDepot = createAction(
  'OFFLINE_CATALOG_PENDING_FROM_CENTER',
  withPayload<string>,
);
export const offlineCatalogFetched = createAction(
  'OFFLINE_CATALOG_FETCHED',
  withPayload<{ data: Catalog[]; withProducts: boolean }>,
);
/** While a list is in use it stays, and gets new prices and stock. */
export const offlineCatalogRenew = createAction('OFFLINE_CATALOG_RENEW');
export const offlineCatalogRenewed = createAction('OFFLINE_CATALOG_RENEWED', withPayload<Catalog[]>);

export const catalogApplyMultiFilter = createAction('CATALOG_APPLY_MULTI_FILTER', withPayload<MultiFilter>);
export const catalogClearMultiFilter = createAction('CATALOG_CLEAR_MULTI_FILTER');

/** Reads the cart for the first time after a sign-in. */
export const cartDataGetPending = createAction('CART_DATA_GET_PENDING');

/** Brings new prices and stock for the products that are listed. */
export const catalogProductsReload = createAction('CATALOG_PRODUCTS_RELOAD', withPayload<CatalogSearch>);
export const catalogProductsReloadSuccess = createAction(
  'CATALOG_PRODUCTS_RELOAD_SUCCESS',
  withPayload<CatalogSearchReply>,
);
export const catalogCategoriesSearch = createAction('CATALOG_CATEGORIES_SEARCH', withPayload<CatalogSearch>);
export const catalogCategoriesSearchSuccess = createAction(
  'CATALOG_CATEGORIES_SEARCH_SUCCESS',
  withPayload<{ ffcId: string; categories: Category[] }>,
);
export const catalogCategoriesError = createAction('CATALOG_CATEGORIES_ERROR');
/** A search has failed: what was listed before is what there is. */
export const catalogError = createAction('CATALOG_ERROR', withPayload<unknown>);
/** A load has failed: the catalogues that are here still serve. */
export const offlineCatalogError = createAction('OFFLINE_CATALOG_ERROR', withPayload<unknown>);
