import type { ProductRecord } from '#app/api/catalog/types';

const packagesPer = {
  Pallet: 'packagesPerPallet',
  FCL: 'packagesPerFCL',
  FTL: 'packagesPerFTL',
} as const;

/** What a quantity becomes when the user goes from pallets to containers, or back to pieces. */
export function quantityInNewLoad(
  record: ProductRecord,
  quantity: number,
  { from, to }: { from: string; to?: string },
): number {
  const field = from === to ? undefined : packagesPer[from as keyof typeof packagesPer];
  const packages = field ? (record[field] ?? record.product?.[field] ?? 0) : 0;
  return packages > 0 ? Math.round(quantity / packages) : quantity;
}
