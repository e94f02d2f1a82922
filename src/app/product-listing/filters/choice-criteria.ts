/*
 * Translates a choice into the fields of a product search, without any state. Package types, brand
 * owners and switches end up in one list of terms, while brand, category, stock, price and order
 * have fields of their own.
 */
import type { FilterItem, ProductSearchCriteria, SearchTerm } from '#app/api/catalog/types';
import type { FilterChoice, StaticFilter } from './types';

/**
 * Filtered out of the terms below, since it has its own field: true when chosen, otherwise null,
 * not false.
 */
const inStock = 'showOnlyInStock';
const alcoholic = 'Is alcoholic';

const toTerm = ({ groupLabel, value }: FilterItem): SearchTerm => ({ name: groupLabel, value });
/** Who asks for one of these products wants them without alcohol. */
const toSwitchTerm = ({ groupLabel }: StaticFilter): SearchTerm => ({
  name: groupLabel,
  value: groupLabel !== alcoholic,
});

/** The part of a product search that the advanced filters decide. */
export function criteriaOf(choice: FilterChoice) {
  const { category, brand, packageTypes, brandOwners, staticFilters, priceRange, sortOrder } = choice;
  // The upper bound is left out: a range from 10 to 20 takes in a price of 10 but not one of 20.
  // Without a range, priceRange stays null.
  return {
    brandGroup: brand,
    categoryId: category?.id,
    terms: [
      ...packageTypes.map(toTerm),
      ...brandOwners.map(({ value }) => ({ name: 'Brand group', value })),
      ...staticFilters.filter(({ groupLabel }) => groupLabel !== inStock).map(toSwitchTerm),
    ],
    showOnlyInStock: staticFilters.some(({ groupLabel }) => groupLabel === inStock) || null,
    withBrandGroups: true,
    withPackageTypes: true,
    withPriceRanges: true,
    priceSortingType: sortOrder?.code ?? null,
    priceRange: priceRange && {
      lower: priceRange.lower,
      upper: priceRange.upper,
      includeLower: true,
      includeUpper: false,
    },
  } satisfies Partial<ProductSearchCriteria>;
}
