import type { ProductRecord } from '#app/api/catalog/types';
import { asServerCounts } from '#app/core/quantity/units';

type Line = Pick<ProductRecord, 'packageSize' | 'product' | 'returnableEmptySku'> & { quantity: number };

export const returnableEmptySku = ({
  product,
  returnableEmptySku: sku,
}: Pick<ProductRecord, 'product' | 'returnableEmptySku'>): string | undefined =>
  sku || product?.returnableEmptySku;

/** One comes back for each package that is ordered with it. Quantities are as the server counts them. */
export function countEmpties(
  { packageSize, sku }: ProductRecord,
  lines: readonly Line[],
  countsPackages: boolean,
): number {
  const packages = lines
    .filter((line) => returnableEmptySku(line) === sku)
    .reduce(
      (sum, line) => sum + (countsPackages ? line.quantity : line.quantity / (line.packageSize || 1)),
      0,
    );
  return asServerCounts(packages, packageSize, countsPackages);
}
