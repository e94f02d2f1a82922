/*
 * Gathers the lists of options that the filters can offer, in one shape from two sources: the
 * catalog selectors of the store or a single search result. A last step merges the current choice
 * into such lists, so that a chosen option stays visible even when the results no longer contain
 * it. None of the functions changes the lists it is given.
 */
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
import { isChosen } from './option-key';
import type { FilterChoice, FilterOffers, FilterOption } from './types';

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
  // Lists that the result lacks become empty ones, so callers need no checks.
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

/** What is chosen can be taken back, also where no product found has it. One option alone is no choice. */
export function withChosen(offers: FilterOffers, choice: FilterChoice): FilterOffers {
  const { brand, brandOwners, packageTypes, priceRange } = choice;
  // Without a brand this is falsy and the offered brands are passed on as the same array.
  const isMissing = brand && !offers.brands.some(({ name }) => name === brand);
  return {
    ...offers,
    brands: isMissing ? [...offers.brands, { name: brand, imageUrl: '', type: [] }] : offers.brands,
    packageTypes: optionsWith(packageTypes, offers.packageTypes),
    brandOwners: optionsWith(brandOwners, offers.brandOwners),
    priceRanges: optionsWith(priceRange ? [priceRange] : [], offers.priceRanges),
  };
}

/**
 * Adds the chosen options that are not offered, compared by key and not by identity, after the
 * offered ones.
 */
function optionsWith<Option extends FilterOption>(
  chosen: readonly Option[],
  offered: readonly Option[],
): readonly Option[] {
  // Offered [Can] with nothing chosen gives an empty list; offered [Can] with Can chosen gives
  // [Can], so that it can be unticked.
  const options = [...offered, ...chosen.filter((option) => !isChosen(offered, option))];
  return options.length > 1 || chosen.length ? options : [];
}
