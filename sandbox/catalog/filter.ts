/*
 * Narrows a list of products to those that meet all the given criteria; a criterion that is left
 * out excludes nothing. Search terms go through a table that says which values of a product they
 * compare, after names and values have been brought to one spelling. The result is a new list in
 * the old order.
 */
import type { ProductSearchCriteria } from '#app/api/catalog/types';
import { minorUnits } from '../context.ts';
import type { State } from '../state.ts';
import { idsWithin } from './categories.ts';
import type { StockedProduct } from './stock.ts';

/** What a search term compares, by the term's name in small letters without anything between the words. */
const terms: Record<string, (product: StockedProduct) => unknown[]> = {
  // Brand owners travel under this name too.
  brandgroup: ({ brandGroup, shelf }) => [brandGroup, shelf.owner],
  type: ({ type }) => [type],
  packagetype: ({ packageType }) => [packageType],
  soldby: ({ shelf }) => [shelf.owner],
  // A missing flag counts as false, so a search for false finds those products too. Flags are
  // compared as text, so true and 'True' are equal.
  isalcoholic: ({ isAlcoholic = false }) => [isAlcoholic],
  ishighprofitmargin: ({ isHighProfitMargin = false }) => [isHighProfitMargin],
  isfavorite: ({ isFavorite = false }) => [isFavorite],
};

const simplify = (value: unknown): string => String(value).toLowerCase();
/**
 * Drops everything but letters, so 'Is_Alcoholic' and 'isAlcoholic' both become 'isalcoholic'.
 */
const keyOf = (termName: string): string => simplify(termName).replace(/[^a-z]/g, '');

const textOf = ({ name, sku, brandGroup, type, unitName, packageName }: StockedProduct): string =>
  simplify([name, sku, brandGroup, type, unitName, packageName].join(' '));

/**
 * Each word has to occur somewhere, in any order and also inside a longer word: 'lag fer' finds
 * 'Ferrow Lager'. An empty keyword finds every product.
 */
export const isFoundBy = (product: StockedProduct, keyword: string): boolean =>
  simplify(keyword)
    .split(' ')
    .every((word) => textOf(product).includes(word));

/** Values of one term are alternatives, different terms narrow each other. */
export function filterProducts(
  products: StockedProduct[],
  criteria: Partial<ProductSearchCriteria>,
  state: State,
): StockedProduct[] {
  const { brandGroup, isSoldByBrevanto, showOnlyInStock } = criteria;
  const category = criteria.categoryId ?? criteria.categoryName;
  // Undefined means that no category was asked for, whereas an empty list means an unknown one,
  // which no product belongs to.
  const categoryIds = category ? idsWithin(category, state.categories) : undefined;
  const chosen = criteria.terms ?? [];
  // A term that the table doesn't know matches no product, so choosing one empties the result.
  const isChosen = (product: StockedProduct, key: string): boolean =>
    chosen.some(
      ({ name, value }) =>
        keyOf(name) === key && terms[key]?.(product).map(simplify).includes(simplify(value)),
    );
  const { lower, upper, includeUpper } = criteria.priceRange ?? {};
  // The upper end is left out unless includeUpper is true: from 10 to 20, a price of 10 passes,
  // but 20 only with it.
  const isInRange = (price: number): boolean =>
    price >= (lower ?? 0) && (price < (upper ?? Infinity) || (includeUpper === true && price === upper));

  // Prices are stored in minor units and the range is in whole ones: with 100 minor units, 1250 is
  // compared as 12.5.
  return products.filter(
    (product) =>
      isFoundBy(product, criteria.keyword ?? '') &&
      (!brandGroup || product.brandGroup === brandGroup) &&
      (categoryIds?.includes(product.shelf.categoryId) ?? true) &&
      (!isSoldByBrevanto || product.shelf.owner === 'Brevanto') &&
      (!showOnlyInStock || product.shelf.stock > 0) &&
      isInRange(product.salePrice / minorUnits(state)) &&
      chosen.every(({ name }) => isChosen(product, keyOf(name))),
  );
}
