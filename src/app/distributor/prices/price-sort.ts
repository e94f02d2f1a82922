/*
 * Keeps the sorting of price rows by one outlet field: one function works out the next sort from
 * the current one, the other applies it.
 */
import type { PricelistRow } from '#app/api/prices/types';
import { textOrder } from '#app/core/text/text-order';

export const outletFields = ['outletOuterId', 'outletName', 'outletUserGroup', 'outletType'] as const;
export type OutletField = (typeof outletFields)[number];

export interface PriceSort {
  field: OutletField;
  isDescending: boolean;
}

/** Upwards, then downwards, then as the file has them. */
export function nextSort(sort: PriceSort | null, field: OutletField): PriceSort | null {
  // Another field begins upwards, whatever the direction was before.
  if (sort?.field !== field) return { field, isDescending: false };
  return sort.isDescending ? null : { field, isDescending: true };
}

export function sortRows(rows: readonly PricelistRow[], sort: PriceSort | null): readonly PricelistRow[] {
  if (!sort) return rows;
  const { field, isDescending } = sort;
  const compare = textOrder();
  // toSorted copies, so the given rows keep the order to which a null sort returns.
  return rows.toSorted((a, b) => compare(a[field], b[field]) * (isDescending ? -1 : 1));
}
