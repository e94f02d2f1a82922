/*
 * Answers a product search with one page of products, the total and the lists to filter by.
 * searchProducts filters first, then sorts, then cuts out the page; total and lists are taken from
 * everything found, not from the page. countItems does the counting for most lists, while price
 * ranges and categories come from the state. seedPriceRanges supplies those ranges for a country.
 */
import type {
  BrandGroup,
  FilterItem,
  PriceRange,
  ProductSearchCriteria,
  ProductSearchResult,
} from '#app/api/catalog/types';
import type { Place } from '../countries/place.ts';
import { picture } from '../seeds.ts';
import type { State } from '../state.ts';
import { filterProducts } from './filter.ts';
import { present, type StockedProduct } from './stock.ts';

/**
 * Derived from the result type, so a required list added there must also be filled in facetsOf
 * before this compiles.
 */
type Facets = Omit<ProductSearchResult, 'products' | 'totalCount'>;

/**
 * Also makes text of booleans: true becomes "True". Only a first letter from a to z is changed.
 */
const capital = (value: unknown): string => String(value).replace(/^[a-z]/, (letter) => letter.toUpperCase());

/**
 * Label and value are the same here; packageTypesOf puts a translated label over it afterwards.
 */
export function countItems(
  products: StockedProduct[],
  groupLabel: string,
  read: (product: StockedProduct) => unknown,
): FilterItem[] {
  // A Map keeps the order in which values first turn up, so the items follow the order of the
  // products.
  const counts = new Map<string, number>();
  for (const product of products) {
    const value = capital(read(product));
    counts.set(value, (counts.get(value) ?? 0) + 1);
  }
  return [...counts].map(([value, count]) => ({ label: value, value, groupLabel, count }));
}

/**
 * Each type is listed once per brand group, however many products share it.
 */
function brandGroupsOf(products: StockedProduct[]): BrandGroup[] {
  const names = new Set(products.map(({ brandGroup = '' }) => brandGroup));
  return [...names].map((name) => ({
    name,
    imageUrl: name === 'Brevanto' ? picture('brevanto-wordmark') : '',
    type: [...new Set(products.filter(({ brandGroup }) => brandGroup === name).map(({ type = '' }) => type))],
  }));
}

/** The client sends the type, and shows what it is called. */
const packageTypesOf = (products: StockedProduct[]): FilterItem[] =>
  countItems(products, 'Package type', ({ packageType }) => packageType).map((item) => ({
    ...item,
    label: products.find(({ packageType }) => packageType === item.value)?.shelf.packageLabel ?? item.label,
  }));

/** For prices of the demo data, in major units. */
export function seedPriceRanges({ country, price }: Place): PriceRange[] {
  // With two decimal digits, an amount that `price` leaves at 30000 becomes 300.
  const major = (amount: number) => price(amount) / 10 ** country.currency.decimalDigits;
  const [low, high] = [major(30000), major(60000)];
  // Gives up to 300, 300 to 600 and from 600 in that case, labelled prices-1 to prices-3. The
  // outer ranges leave one bound out.
  return [{ upper: low }, { lower: low, upper: high }, { lower: high }].map((range, index) => ({
    ...range,
    label: `prices-${index + 1}`,
    groupType: 'pricerange',
  }));
}

/** What the found products have, each list only where the search asks for it. So a filter also shortens its own list. */
function facetsOf(found: StockedProduct[], criteria: ProductSearchCriteria, state: State): Facets {
  const count = (groupLabel: string, read: (product: StockedProduct) => unknown) =>
    countItems(found, groupLabel, read);
  // A price range stays only if at least one found product falls into it, whereas the categories
  // are not narrowed. The `!!` counts products without the margin flag as "False" instead of
  // "Undefined".
  return {
    aggregations: criteria.withAggregations
      ? [
          { field: 'Type', items: count('Type', ({ type }) => type) },
          { field: 'Is alcoholic', items: count('Is alcoholic', ({ isAlcoholic }) => isAlcoholic) },
          {
            field: 'Is high profit margin',
            items: count('is_high_profit_margin', (product) => !!product.isHighProfitMargin),
          },
        ]
      : [],
    brandGroups: criteria.withBrandGroups ? brandGroupsOf(found) : [],
    packageTypes: criteria.withPackageTypes ? packageTypesOf(found) : [],
    brandOwners: criteria.withAggregations ? count('Sold by', ({ shelf }) => shelf.owner) : [],
    priceRanges: criteria.withPriceRanges
      ? state.priceRanges.filter((priceRange) => filterProducts(found, { priceRange }, state).length > 0)
      : [],
    categories: criteria.withCategories ? state.categories : [],
  };
}

export function searchProducts(
  products: StockedProduct[],
  criteria: ProductSearchCriteria,
  state: State,
): ProductSearchResult {
  const found = filterProducts(products, criteria, state);
  // The fallback only keeps the lookup valid; without a sorting type the found order stays.
  const direction = { asc: 1, desc: -1 }[criteria.priceSortingType ?? 'asc'];
  if (criteria.priceSortingType) found.sort((a, b) => (a.salePrice - b.salePrice) * direction);
  // Pages count from 1: page 2 of 20 starts at index 20. A page past the end is empty, but the
  // total remains.
  const start = (criteria.pageNumber - 1) * criteria.pageSize;
  return {
    products: found.slice(start, start + criteria.pageSize).map(present),
    totalCount: found.length,
    ...facetsOf(found, criteria, state),
  };
}
