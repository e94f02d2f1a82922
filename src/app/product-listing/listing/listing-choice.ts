/*
 * Describes what a listing is narrowed by, with the value that narrows nothing and two pure
 * functions over it. One tells whether a choice differs from that value, the other turns it into
 * search criteria.
 */
import type { Category, ProductSearchCriteria } from '#app/api/catalog/types';
import type { MultiFilter } from '#app/catalog/index';
import type { TermOption } from '../filters/terms-param';

/** The whole catalogue, where a brand is named. */
export const everyBrand = 'all';

/** What narrows the list, apart from the advanced filters. */
export interface ListingChoice {
  brand: string;
  keyword: string;
  types: readonly TermOption[];
  category: Category | null;
  subCategory: Category | null;
  multiFilter: MultiFilter | null;
  /** Null takes all of them. */
  brandNames: readonly string[] | null;
}

export const noChoice: ListingChoice = {
  brand: everyBrand,
  keyword: '',
  types: [],
  category: null,
  subCategory: null,
  multiFilter: null,
  brandNames: null,
};

/**
 * A subcategory is not asked about, since it counts through the category it belongs to.
 */
export const isNarrowed = (choice: ListingChoice): boolean =>
  choice.brand !== everyBrand ||
  choice.keyword !== '' ||
  choice.types.length > 0 ||
  [choice.category, choice.multiFilter, choice.brandNames].some((filter) => filter !== null);

/**
 * The narrowest category wins: "kegs" below "beer" sends the id of "kegs", and the multi-filter's
 * category is used only when neither is chosen. Types and brand names share one list of terms,
 * told apart by name, and "all" is sent as a null brand group.
 */
export const criteriaOf = ({ multiFilter, ...choice }: ListingChoice): Partial<ProductSearchCriteria> => ({
  brandGroup: choice.brand === everyBrand ? null : choice.brand,
  keyword: choice.keyword,
  categoryId: choice.subCategory?.id ?? choice.category?.id ?? multiFilter?.categoryId,
  isSoldByBrevanto: multiFilter?.isSoldByBrevanto,
  terms: [
    ...choice.types.map(({ groupLabel, value }) => ({ name: groupLabel, value })),
    ...(multiFilter?.selectedTypes ?? []).map((value) => ({ name: 'Type', value })),
    ...(choice.brandNames ?? []).map((value) => ({ name: 'Brand group', value })),
  ],
});
