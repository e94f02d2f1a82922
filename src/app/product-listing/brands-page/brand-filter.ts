import type { BrandGroup } from '#app/api/catalog/types';
import type { FilterItem } from '#app/ui/filters/filter-item';
import { readTerms, writeTerms } from '../filters/terms-param';

const groupLabel = 'Type';

/** The types of product that the address of the brands page names. */
export function readTypes(terms: string | null): FilterItem[] {
  // What follows a second colon belongs to nothing.
  const [label = '', values = ''] = (terms ?? '').split(':');
  return label.toLowerCase() === groupLabel.toLowerCase()
    ? readTerms(`${label}:${values}`).map(({ value }) => ({ name: groupLabel, value }))
    : [];
}

export const writeTypes = (types: readonly FilterItem[]): string =>
  writeTerms(types.map(({ value }) => ({ groupLabel, value })));

/** Those with products of one of these types; all of them where none is chosen. */
export const filterBrands = (
  brands: readonly BrandGroup[],
  types: readonly FilterItem[],
): readonly BrandGroup[] =>
  types.length ? brands.filter(({ type }) => types.some(({ value }) => type.includes(value))) : brands;
