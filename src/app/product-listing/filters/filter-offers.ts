import { createSelector } from '@ngrx/store';
import type { ProductSearchResult } from '#app/api/catalog/types';
import {
  selectAlcoholicFilterItems,
  selectCatalogBrandOwners,
  selectCatalogPackageTypes,
  selectCatalogPriceRanges,
  selectCatalogProductBrandGroups,
  selectHighProfitMarginFilterItems,
} from '#app/catalog/index';
import type { FilterOffers } from './types';

export const noOffers: FilterOffers = {
  brands: [],
  packageTypes: [],
  brandOwners: [],
  priceRanges: [],
  alcoholic: [],
  highProfit: [],
};

/** Those of the list. */
export const selectOffers = createSelector(
  selectCatalogProductBrandGroups,
  selectCatalogPackageTypes,
  selectCatalogBrandOwners,
  selectCatalogPriceRanges,
  selectAlcoholicFilterItems,
  selectHighProfitMarginFilterItems,
  (brands, packageTypes, brandOwners, priceRanges, alcoholic, highProfit): FilterOffers => ({
    brands,
    packageTypes,
    brandOwners,
    priceRanges,
    alcoholic,
    highProfit,
  }),
);

/** Those of a search that was made for them alone. */
export function offersOf(result: Partial<ProductSearchResult>): FilterOffers {
  const { aggregations = [], brandGroups: brands = [], ...lists } = result;
  const itemsOf = (name: string) => aggregations.find(({ field }) => field === name)?.items ?? [];
  return {
    brands,
    packageTypes: lists.packageTypes ?? [],
    brandOwners: lists.brandOwners ?? [],
    priceRanges: lists.priceRanges ?? [],
    alcoholic: itemsOf('Is alcoholic'),
    highProfit: itemsOf('Is high profit margin'),
  };
}
