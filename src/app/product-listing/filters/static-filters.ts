/*
 * Works out which on/off filters to offer and switches them on and off. Two filters count as the
 * same when their groupLabel matches, while name decides the country rule and the icon. The
 * functions change none of their arguments, and a toggle returns a new list.
 */
import type { FilterItem } from '#app/api/catalog/types';
import type { CountryRules } from '#app/core/country/country-rules';
import type { FilterOffers, StaticFilter } from './types';

/** Which of them a country wants. */
type StaticFilterRules = Readonly<Record<StaticFilter['name'], boolean | undefined>>;

/** One that rests on a property of products is offered only while some of them have it. */
const byProperty = (name: StaticFilter['name'], items: readonly FilterItem[]): StaticFilter[] =>
  items.some(({ value, count }) => value === 'True' && count > 0)
    ? [{ name, groupLabel: items[0]?.groupLabel ?? '' }]
    : [];

export function staticFiltersOf(
  { alcoholic, highProfit }: FilterOffers,
  chosen: readonly StaticFilter[],
  rules: StaticFilterRules,
): StaticFilter[] {
  const offered: StaticFilter[] = [
    { name: 'in-stock', groupLabel: 'showOnlyInStock' },
    { name: 'is-favorite', groupLabel: 'is_favorite' },
    ...byProperty('is-alcoholic', alcoholic),
    ...byProperty('is-high-profit', highProfit),
  ];
  // A chosen filter stays on offer after its products are gone, or nobody could switch it off:
  // with "is-alcoholic" chosen and the count of "True" at 0, byProperty gives nothing and this
  // adds it back.
  const missing = chosen.filter((filter) => !isStaticFilterOn(offered, filter));
  // A rule that is undefined drops the filter, even a chosen one.
  return [...offered, ...missing].filter(({ name }) => rules[name]);
}

export const iconOf = (
  { name }: StaticFilter,
  { hasIconForStockFilter }: CountryRules,
): string | undefined => (hasIconForStockFilter && name === 'in-stock' ? 'in-stock-icon' : undefined);

export function toggleStaticFilter(
  chosen: readonly StaticFilter[],
  filter: StaticFilter,
): readonly StaticFilter[] {
  const others = chosen.filter(({ groupLabel }) => groupLabel !== filter.groupLabel);
  return others.length < chosen.length ? others : [...chosen, filter];
}

export const isStaticFilterOn = (chosen: readonly StaticFilter[], filter: StaticFilter): boolean =>
  chosen.some(({ groupLabel }) => groupLabel === filter.groupLabel);
