/*
 * Derives what the catalogue pages read from the store. Most selectors start from the data of the
 * slice and pick the entry of the current depot, so a change of depot switches them all without a
 * new action. Two small factories build the selectors for listing fields and for product lists,
 * and a third takes filter items out of aggregations by name. Where a depot has no entry, lists
 * fall back to one shared empty array and the count to 0.
 */
import { createSelector } from '@ngrx/store';
import { selectDepotId } from '#app/depots/index';
import type { Aggregation } from '#app/api/catalog/types';
import { selectOnline } from '#app/core/settings/selectors';
import { ofDepot } from '#app/core/store/of-depot';
import { productLabel } from './offline-search';
import type { CatalogData, CatalogEntry } from './state';
import { catalogFeature } from './reducer';

const selectCatalogState = catalogFeature.selectCatalogState;
const selectCatalogData = createSelector(selectCatalogState, (state) => state.data);

export const selectOfflineCatalogs = createSelector(selectCatalogData, (data) => data.offlineCatalogs);
export const selectOfflineCatalogFetched = createSelector(
  selectCatalogState,
  (state) => state.offlineCatalogFetched,
);
/** Without the network, there is only what was read before. */
export const selectIsCatalogMissing = createSelector(
  selectCatalogState,
  selectDepotId,
  selectOnline,
  ({ data, pending }, depotId, isOnline) => !isOnline && !pending && !ofDepot(data.offlineCatalogs, depotId),
);
export const selectCatalogFetched = createSelector(selectCatalogState, (state) => state.fetched);
export const selectCatalogPending = createSelector(selectCatalogState, (state) => state.pending);
/** There may be something to show from before. */
export const selectCatalogHasFailed = createSelector(
  selectCatalogState,
  ({ error, pending }) => Boolean(error) && !pending,
);
export const selectIsSearching = createSelector(selectCatalogState, ({ search }) => search.pending);
/**
 * Unlike the failure of the catalogue above, an error counts here even while a search is pending,
 * for as long as the state holds it.
 */
export const selectHasSearchFailed = createSelector(selectCatalogState, ({ search }) =>
  Boolean(search.error),
);
export const selectCurrentCatalogIsReady = createSelector(
  selectCatalogData,
  ({ catalogs }) => catalogs.length > 0,
);

// One list for all answers, so that an empty catalogue does not look new each time.
const none: never[] = [];

/**
 * Finds nothing until the depot has an entry, so whatever builds on it needs a fallback.
 */
const selectCurrentEntry = createSelector(selectCatalogData, selectDepotId, ({ catalogs }, depotId) =>
  ofDepot(catalogs, depotId),
);
/**
 * The id and the total count are left out because they are no lists, and the shared empty array
 * could not stand in for them.
 */
const field = <Key extends Exclude<keyof CatalogEntry, 'id' | 'totalCount'>>(key: Key) =>
  createSelector(selectCurrentEntry, (entry): CatalogEntry[Key] => entry?.[key] ?? none);

export const selectCatalogProducts = field('products');
/**
 * The number that the last page reported, which can be higher than the number of products loaded
 * so far.
 */
export const selectCatalogProductsCount = createSelector(
  selectCurrentEntry,
  (entry) => entry?.totalCount ?? 0,
);
export const selectCatalogCategories = field('categories');
/**
 * Belongs to the last search, since each page replaces the aggregations of its entry.
 */
const selectCatalogAggregations = field('aggregations');
export const selectCatalogBrandGroups = field('brandGroups');
export const selectCatalogPackageTypes = field('packageTypes');
export const selectCatalogPriceRanges = field('priceRanges');
export const selectCatalogBrandOwners = field('brandOwners');
export const selectCatalogProductBrandGroups = field('productBrandGroups');

/**
 * The name must equal the field exactly. With items a and b under 'Type' and c under 'Is
 * alcoholic', asking for 'Type' gives a and b; a name that does not occur gives an empty list.
 */
const filterItems = (name: string, select: (state: object) => Aggregation[] = selectCatalogAggregations) =>
  createSelector(select, (aggregations) =>
    aggregations.filter((aggregation) => aggregation.field === name).flatMap(({ items }) => items),
  );

export const selectCatalogBrandTypes = filterItems('Type');
/** The types of everything that the depot sells, whatever was searched for last. */
export const selectWholeCatalogTypes = filterItems(
  'Type',
  createSelector(
    selectCatalogData,
    selectDepotId,
    ({ offlineCatalogs }, depotId) => ofDepot(offlineCatalogs, depotId)?.aggregations ?? none,
  ),
);
export const selectAlcoholicFilterItems = filterItems('Is alcoholic');
export const selectHighProfitMarginFilterItems = filterItems('Is high profit margin');

/**
 * Reads the full catalogues kept beside the listing, so searches and loaded pages do not change
 * the result.
 */
const productsOf = (key: keyof Pick<CatalogData, 'offlineCatalogs' | 'emptiesCatalogs'>) =>
  createSelector(
    selectCatalogData,
    selectDepotId,
    (data, depotId) => ofDepot(data[key], depotId)?.products ?? none,
  );

export const selectOfflineProducts = productsOf('offlineCatalogs');
export const selectEmptiesProducts = productsOf('emptiesCatalogs');
export const selectOfflineProductNames = createSelector(selectOfflineProducts, (products) =>
  products.map(productLabel),
);

export const selectMultiFilter = createSelector(selectCatalogData, (data) => data.multiFilter);
/**
 * One criterion is enough. The initial state, with a null category, no types and the flag off,
 * counts as inactive, and so does an empty category id.
 */
export const selectIsMultiFilterActive = createSelector(
  selectMultiFilter,
  ({ categoryId, isSoldByBrevanto, selectedTypes }) =>
    Boolean(categoryId) || isSoldByBrevanto || selectedTypes.length > 0,
);
