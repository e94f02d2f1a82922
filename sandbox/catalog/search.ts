import type {
  BrandGroup,
  FilterItem,
  PriceRange,
  ProductSearchCriteria,
  ProductSearchResult,
} from '#app/api/catalog/types';
import { picture } from '../seeds.ts';
import { categoryTree } from './categories.ts';
import { filterProducts } from './filter.ts';
import { present, type StockedProduct } from './stock.ts';

type Facets = Omit<ProductSearchResult, 'products' | 'totalCount'>;

const capital = (value: unknown): string => String(value).replace(/^[a-z]/, (letter) => letter.toUpperCase());

export function countItems(
  products: StockedProduct[],
  groupLabel: string,
  read: (product: StockedProduct) => unknown,
): FilterItem[] {
  const counts = new Map<string, number>();
  for (const product of products) {
    const value = capital(read(product));
    counts.set(value, (counts.get(value) ?? 0) + 1);
  }
  return [...counts].map(([value, count]) => ({ label: value, value, groupLabel, count }));
}

function brandGroupsOf(products: StockedProduct[]): BrandGroup[] {
  const names = new Set(products.map(({ brandGroup = '' }) => brandGroup));
  return [...names].map((name) => ({
    name,
    imageUrl: name === 'Brevanto' ? picture('brevanto-wordmark') : '',
    type: [...new Set(products.filter(({ brandGroup }) => brandGroup === name).map(({ type = '' }) => type))],
  }));
}

const priceRanges: PriceRange[] = [
  { label: 'Up to 300', upper: 300, groupType: 'pricerange' },
  { label: '300 to 600', lower: 300, upper: 600, groupType: 'pricerange' },
  { label: 'From 600', lower: 600, groupType: 'pricerange' },
];

/** What the found products have, each list only where the search asks for it. So a filter also shortens its own list. */
function facetsOf(found: StockedProduct[], criteria: ProductSearchCriteria): Facets {
  const count = (groupLabel: string, read: (product: StockedProduct) => unknown) =>
    countItems(found, groupLabel, read);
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
    packageTypes: criteria.withPackageTypes ? count('Package type', ({ packageType }) => packageType) : [],
    brandOwners: criteria.withAggregations ? count('Sold by', ({ shelf }) => shelf.owner) : [],
    priceRanges: criteria.withPriceRanges
      ? priceRanges.filter((priceRange) => filterProducts(found, { priceRange }).length > 0)
      : [],
    categories: criteria.withCategories ? categoryTree : [],
  };
}

export function searchProducts(
  products: StockedProduct[],
  criteria: ProductSearchCriteria,
): ProductSearchResult {
  const found = filterProducts(products, criteria);
  const direction = { asc: 1, desc: -1 }[criteria.priceSortingType ?? 'asc'];
  if (criteria.priceSortingType) found.sort((a, b) => (a.salePrice - b.salePrice) * direction);
  const start = (criteria.pageNumber - 1) * criteria.pageSize;
  return {
    products: found.slice(start, start + criteria.pageSize).map(present),
    totalCount: found.length,
    ...facetsOf(found, criteria),
  };
}
