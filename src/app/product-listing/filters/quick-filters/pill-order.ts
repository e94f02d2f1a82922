/*
 * Gives each kind of quick filter a rank, from which the row sorts its pills. A country's rules
 * may name a filter to begin with, which overrides part of the usual ranks.
 */
import type { CountryRules } from '#app/core/country/country-rules';
import type { StaticFilter } from '../types';

type Place =
  | StaticFilter['name']
  | 'sort'
  | 'package-types'
  | 'package-type'
  | 'price-ranges'
  | 'price-range'
  | 'brand-owners'
  | 'brand-owner';

/** Lower comes first. A plural is the one pill that opens the whole list. */
const usual: Readonly<Record<Place, number>> = {
  'is-favorite': 0,
  sort: 1,
  'package-types': 2,
  'package-type': 2,
  'is-high-profit': 3,
  'price-ranges': 4,
  'price-range': 4,
  'is-alcoholic': 5,
  'brand-owners': 6,
  'brand-owner': 6,
  'in-stock': 7,
};

/** Where a filter comes first that others have further back. */
const beginningWith: Record<NonNullable<CountryRules['quickFiltersBeginWith']>, Partial<typeof usual>> = {
  'in-stock': {
    'in-stock': 1,
    'is-alcoholic': 2,
    'package-types': 3,
    'brand-owner': 3,
    'is-high-profit': 4,
    'package-type': 5,
    'price-ranges': 5,
    'price-range': 6,
  },
  'is-alcoholic': {
    'is-alcoholic': 2,
    'in-stock': 4,
    'brand-owners': 5,
    'brand-owner': 5,
    'package-types': 6,
    'package-type': 6,
    'price-ranges': 7,
    'price-range': 7,
  },
};

export function pillOrder({ quickFiltersBeginWith }: CountryRules): Readonly<Record<Place, number>> {
  // Places that the override does not mention keep their usual rank, and without an override
  // nothing changes. Beginning with 'in-stock' moves that filter from 7 to 1, level with sort,
  // while brand-owners stays at 6. Equal ranks leave the order to the caller.
  return { ...usual, ...(quickFiltersBeginWith && beginningWith[quickFiltersBeginWith]) };
}
