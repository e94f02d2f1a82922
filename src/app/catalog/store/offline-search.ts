import type { Catalog, Product, ProductSearchCriteria } from '#app/api/catalog/types';
import { searchFor, toCamelCase } from '#app/core/text/string-helpers';

/** What the suggestions show of a product, and what a keyword is looked for in. */
export const productLabel = ({ name, unitName, packageName }: Product): string =>
  [name, unitName, packageName].filter(Boolean).join(', ');

/** Answers a search from the catalogue on this device: one page, in the catalogue's own order. */
export function searchOfflineCatalog(
  { products = [] }: Catalog,
  criteria: ProductSearchCriteria,
): Required<Pick<Catalog, 'products' | 'totalCount'>> {
  const isFound = searchFor(criteria.keyword ?? '');
  const matches = products.filter((product) => isMatch(product, criteria) && isFound(productLabel(product)));
  const start = Math.max(criteria.pageNumber - 1, 0) * criteria.pageSize;
  return { products: matches.slice(start, start + criteria.pageSize), totalCount: matches.length };
}

function isMatch(product: Product, { brandGroup, terms = [] }: ProductSearchCriteria): boolean {
  const hasValue = (name: string, value: unknown) => product[toCamelCase(name) as keyof Product] === value;
  return (
    (!brandGroup || product.brandGroup === brandGroup) &&
    // Any of the values that are named for a field will do.
    terms.every(({ name }) => terms.some((term) => term.name === name && hasValue(name, term.value)))
  );
}
