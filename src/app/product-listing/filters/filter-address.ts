/*
 * Translates between the address of the listing and a filter choice, in both directions. Reading
 * looks the category up in the given tree and prefers the query to the path; writing covers terms,
 * category and brand, so the other parts of a choice are not kept in the address.
 */
import type { ActivatedRouteSnapshot, Params } from '@angular/router';
import type { Category } from '#app/api/catalog/types';
import { readTerms, writeTerms } from './terms-param';
import { FilterChoice, noChoice } from './types';

type Address = Pick<ActivatedRouteSnapshot, 'paramMap' | 'queryParamMap'>;

/** What the address of the listing says of the advanced filters. */
export function readFilters({ paramMap, queryParamMap }: Address, tree: readonly Category[]): FilterChoice {
  const named = queryParamMap.get('category');
  // Only the top level of the tree is searched; without the parameter nothing matches.
  const category = tree.find(({ name, title }) => named && (title === named || name === named)) ?? null;
  const brand = queryParamMap.get('brand') ?? (category ? null : paramMap.get('name'));
  return {
    ...noChoice,
    category,
    brand: brand === 'all' ? null : brand,
    packageTypes: readTerms(queryParamMap.get('terms')).map((term) => ({ ...term, count: 0 })),
  };
}

export function writeFilters({ category, brand, packageTypes }: FilterChoice, { paramMap }: Address): Params {
  // The path may still name the brand that somebody came for.
  const isBrandInPath = paramMap.get('name') !== 'all';
  // With a brand in the path and none chosen, "all" is written, which reading turns into null.
  return {
    terms: writeTerms(packageTypes) || undefined,
    category: category?.name,
    brand: brand ?? (isBrandInPath ? 'all' : undefined),
  };
}
