/*
 * Holds the catalogues twice: as they were read, in offlineCatalogs, and as they are listed, in
 * catalogs. A load fills both, a search adds pages to the listed ones, and a clear empties only
 * those, so an offline search still has its source. Replies and cart quantities carry a depot id
 * and change just the matching entry. The progress of a search is kept apart from that of a load,
 * so one can fail without touching the other.
 */
import { createFeature, createReducer, on } from '@ngrx/store';
import { failed, loaded, loading } from '#app/core/store/data-slice';
import * as catalog from './actions';
import { syncCatalogWithCart } from './cart-quantities';
import { ofDepot } from '#app/core/store/of-depot';
import { searchOfflineCatalog } from './offline-search';
import { addProducts, appendSearchPage, firstEntry, refreshProducts } from './search-results';
import { CatalogData, CatalogEntry, CatalogState, initialCatalogState } from './state';

/**
 * The one object for a search at rest. Putting the same reference back means that clearing an idle
 * listing is no change for whoever selects the search state.
 */
const idle = initialCatalogState.search;

const withData = (state: CatalogState, data: Partial<CatalogData>): CatalogState => ({
  ...state,
  data: { ...state.data, ...data },
});

/** A reply for a depot that is not shown any more changes nothing. */
function withEntry(
  data: CatalogData,
  depotId: string,
  change: (entry: CatalogEntry) => CatalogEntry,
): CatalogData {
  // Entries are compared by identity. If the depot isn't found, entry is undefined and equals none
  // of them, so change is never called.
  const entry = ofDepot(data.catalogs, depotId);
  return { ...data, catalogs: data.catalogs.map((other) => (other === entry ? change(other) : other)) };
}

/**
 * The flag offlineCatalogFetched turns false when a load starts, even if older catalogues are
 * still in the data, and true on success. After a failure it depends on what is kept: true with at
 * least one catalogue, false with an empty list.
 */
export const catalogReducer = createReducer(
  initialCatalogState,

  on(catalog.offlineCatalogPending, catalog.offlineCatalogPendingFromDepot, (state): CatalogState => ({
    ...loading(state),
    offlineCatalogFetched: false,
  })),
  on(catalog.offlineCatalogFetched, (state, { payload: { data, withProducts } }): CatalogState => ({
    ...loaded(state, {
      ...state.data,
      offlineCatalogs: data,
      catalogs: data.map((one) => firstEntry(one, withProducts)),
    }),
    offlineCatalogFetched: true,
  })),
  on(catalog.offlineCatalogRenewed, (state, { payload }): CatalogState =>
    withData(state, {
      offlineCatalogs: payload,
      catalogs: state.data.catalogs.map((entry) => ({
        ...entry,
        products: refreshProducts(entry.products, ofDepot(payload, entry.id ?? '')?.products ?? []),
      })),
    }),
  ),

  on(catalog.catalogProductsSearch, (state): CatalogState => ({
    ...state,
    search: { error: null, pending: true },
  })),
  on(catalog.catalogProductsSearchSuccess, (state, { payload: { data, ffcId } }): CatalogState => ({
    ...withData(
      state,
      withEntry(state.data, ffcId, (entry) => appendSearchPage(entry, data)),
    ),
    search: idle,
  })),
  on(catalog.catalogError, (state, { payload: error }): CatalogState => ({
    ...state,
    search: { error, pending: false },
  })),
  on(catalog.catalogProductsReloadSuccess, (state, { payload: { data, ffcId } }): CatalogState =>
    withData(
      state,
      withEntry(state.data, ffcId, (entry) => ({
        ...entry,
        products: refreshProducts(entry.products, data.products ?? []),
        totalCount: data.totalCount ?? entry.totalCount,
      })),
    ),
  ),
  on(catalog.offlineCatalogProductsSearch, (state, { payload }): CatalogState => {
    const { criteria, ffcId, loadOfflineDataForOnline } = payload;
    // Searches the catalogue as it was read, not the listing, which may be cleared or hold only
    // some pages.
    const source = ofDepot(state.data.offlineCatalogs, ffcId);
    // With no catalogue for the depot the state is returned unchanged, including a search that is
    // still pending.
    if (!source) return state;
    const { products, totalCount } = searchOfflineCatalog(source, criteria);
    // The page is added to what is listed, while the total counts all matches: page 1 with size 2
    // out of four matches adds 2 products and sets 4. With loadOfflineDataForOnline the source's
    // own total goes first, and the number of matches serves only where it has none.
    const data = withEntry(state.data, ffcId, (entry) => ({
      ...entry,
      products: addProducts(entry.products, products),
      totalCount: loadOfflineDataForOnline ? (source.totalCount ?? totalCount) : totalCount,
    }));
    return { ...withData(state, data), search: idle };
  }),
  on(catalog.catalogCategoriesSearchSuccess, (state, { payload: { ffcId, categories } }): CatalogState => ({
    ...state,
    data: withEntry(state.data, ffcId, (entry) => ({ ...entry, categories })),
  })),
  // Whoever waits for the answer goes on with what there is.
  on(catalog.offlineCatalogError, (state, { payload }): CatalogState => ({
    ...failed(state, payload),
    fetched: true,
    offlineCatalogFetched: state.data.offlineCatalogs.length > 0,
  })),

  on(catalog.catalogProductsClear, (state): CatalogState => ({
    ...withData(state, {
      catalogs: state.data.catalogs.map((entry) => ({
        ...entry,
        products: [],
        productBrandGroups: [],
        totalCount: 0,
      })),
    }),
    search: idle,
  })),

  on(catalog.emptiesCatalogFetched, (state, { payload }): CatalogState =>
    withData(state, { emptiesCatalogs: payload }),
  ),

  on(catalog.catalogSynchronizedSuccess, (state, { payload: { ffc, cartItems } }): CatalogState =>
    withData(state, { catalogs: syncCatalogWithCart(state.data.catalogs, cartItems, ffc) }),
  ),
  on(catalog.emptiesCatalogSynchronizedSuccess, (state, { payload: { ffc, cartItems } }): CatalogState =>
    withData(state, { emptiesCatalogs: syncCatalogWithCart(state.data.emptiesCatalogs, cartItems, ffc) }),
  ),
  on(catalog.catalogItemChangeSubscription, (state, { payload }): CatalogState =>
    withData(state, { catalogs: state.data.catalogs.map((entry) => withSubscription(entry, payload)) }),
  ),

  on(catalog.catalogApplyMultiFilter, (state, { payload }): CatalogState =>
    withData(state, { multiFilter: payload }),
  ),
  on(catalog.catalogClearMultiFilter, (state): CatalogState =>
    withData(state, { multiFilter: initialCatalogState.data.multiFilter }),
  ),
);

/** The id may be that of the product or of one of its units. */
const withSubscription = (entry: CatalogEntry, id: string): CatalogEntry => ({
  ...entry,
  products: entry.products.map((product) =>
    [product, ...(product.unitsOfMeasure ?? [])].some((item) => item.id === id)
      ? { ...product, isSubscribed: true }
      : product,
  ),
});

/**
 * The name is the key of this state in the store, and createFeature also builds the names of its
 * selectors from it, such as selectCatalogState.
 */
export const catalogFeature = createFeature({ name: 'catalog', reducer: catalogReducer });
