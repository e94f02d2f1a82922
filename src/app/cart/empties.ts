import type { ProductRecord } from '#app/api/catalog/types';
import { asServerCounts, cratesInPackage, exactPackages } from '#app/core/quantity/units';

type Line = Partial<ProductRecord> & { quantity: number };

export const returnableEmptySku = ({
  product,
  returnableEmptySku: sku,
}: Pick<ProductRecord, 'product' | 'returnableEmptySku'>): string | undefined =>
  sku || product?.returnableEmptySku;

/** One comes back for each crate or keg that is ordered with it. Quantities are as the server counts them. */
export function countEmpties(
  { packageSize, sku }: ProductRecord,
  lines: readonly Line[],
  countsPackages: boolean,
): number {
  const packages = lines
    .filter((line) => returnableEmptySku(line) === sku)
    .reduce(
      (sum, line) =>
        sum + exactPackages(line.quantity, line.packageSize, countsPackages) * cratesInPackage(line),
      0,
    );
  return asServerCounts(packages, packageSize, countsPackages);
}
