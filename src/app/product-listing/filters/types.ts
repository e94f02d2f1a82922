import type { BrandGroup, Category, FilterItem, PriceRange } from '#app/api/catalog/types';

/** A filter that is on or off. */
export interface StaticFilter {
  /** The key of the caption ends with it. */
  name: 'in-stock' | 'is-favorite' | 'is-alcoholic' | 'is-high-profit';
  /** "showOnlyInStock", else the name of the search term that it becomes. */
  groupLabel: string;
}

export interface SortOption {
  /** Key of its text. */
  label: string;
  code: 'asc' | 'desc';
}

/** A category as far as it can be chosen. */
export type CategoryChoice = Pick<Category, 'id' | 'name' | 'title'>;

/** One entry of a list that a dialog offers. */
export type FilterOption = FilterItem | PriceRange | SortOption | CategoryChoice;

/** The choice of no category. */
export const allProducts: CategoryChoice = {
  id: 'all',
  name: '',
  title: 'shared.advanced-filters.All Products',
};

export type FilterListName = 'Package type' | 'Price range' | 'Brand owner' | 'Sort by' | 'Product Category';

export interface FilterOptionList {
  filterType: FilterListName;
  filters: readonly FilterOption[];
  isMultiselect: boolean;
  /** What is chosen so far. */
  activeFilter: readonly FilterOption[];
}

/** What somebody chose in a dialog; nothing is an empty list. */
export interface FilterSelection {
  filterName: FilterListName;
  selectedFilter: readonly FilterOption[];
}

/** Everything that a customer has chosen; null and empty lists narrow nothing. */
export interface FilterChoice {
  category: CategoryChoice | null;
  brand: string | null;
  packageTypes: readonly FilterItem[];
  brandOwners: readonly FilterItem[];
  priceRange: PriceRange | null;
  sortOrder: SortOption | null;
  /** Those that are on. */
  staticFilters: readonly StaticFilter[];
}

/** What there is to choose from among the products found. */
export interface FilterOffers {
  brands: readonly BrandGroup[];
  packageTypes: readonly FilterItem[];
  brandOwners: readonly FilterItem[];
  priceRanges: readonly PriceRange[];
  /** How many products are alcoholic and not, and profitable and not. */
  alcoholic: readonly FilterItem[];
  highProfit: readonly FilterItem[];
}

export const noChoice: FilterChoice = {
  category: null,
  brand: null,
  packageTypes: [],
  brandOwners: [],
  priceRange: null,
  sortOrder: null,
  staticFilters: [],
};
