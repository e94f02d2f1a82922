import type { ProductRecord } from '#app/api/catalog/types';
import { packagesIn } from '#app/core/quantity/loads';

/** What a quantity becomes when the user goes from pallets to containers, or back to pieces. */
export const quantityInNewLoad = (
  record: ProductRecord,
  quantity: number,
  { from, to }: { from: string; to?: string },
): number => (from === to ? quantity : Math.round(quantity / packagesIn(from, record)));
