/*
 * Turns search criteria into the name and value pairs that are sent to analytics, leaving out
 * whatever is not set. Small helpers return either one entry or an empty array, so that their
 * results can be spread into one flat list in a fixed order.
 */
import type { ProductSearchCriteria } from '#app/api/catalog/types';

interface FilterAttribute {
  name: string;
  value: string | readonly string[];
}

type FilterCriteria = Pick<
  ProductSearchCriteria,
  'brandGroup' | 'priceSortingType' | 'priceRange' | 'terms' | 'showOnlyInStock'
>;

/**
 * A term whose name is no key here adds nothing to the breakdown.
 */
const breakdownTexts = new Map([
  ['is_high_profit_margin', 'High profit'],
  ['Is alcoholic', 'Is alcoholic'],
  ['is_favorite', 'Favorites'],
]);

/** What the analytics hear of a search. Those of the panel get lists. */
export function filterAttributes(
  { brandGroup, priceSortingType, priceRange, terms = [], showOnlyInStock }: FilterCriteria,
  category: FilterAttribute['value'] | undefined,
  isFromPanel: boolean,
): FilterAttribute[] {
  // For the panel "Lager" becomes ["Lager"]; a missing or empty value gives no entry at all.
  const single = (name: string, value?: string | null): FilterAttribute[] =>
    value ? [{ name, value: isFromPanel ? [value] : value }] : [];
  const list = (name: string, value: string[]): FilterAttribute[] => (value.length ? [{ name, value }] : []);

  // An open price bound stays blank: a lower bound of 10 without an upper one gives "10-".
  return [
    ...(category ? [{ name: 'category', value: category }] : []),
    ...single('brand', brandGroup),
    ...single('sort', priceSortingType),
    ...single('price', priceRange && `${priceRange.lower ?? ''}-${priceRange.upper ?? ''}`),
    ...list('breakdown', [
      ...(showOnlyInStock ? ['In Stock'] : []),
      ...terms.flatMap(({ name }) => breakdownTexts.get(name) ?? []),
    ]),
    ...list(
      'packagetype',
      terms.filter(({ name }) => name === 'Package type').map(({ value }) => String(value)),
    ),
  ];
}
