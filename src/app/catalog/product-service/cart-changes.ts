import type { Product, ProductRecord } from '#app/api/catalog/types';
import type { CartItemChange, WantedLine } from '#app/cart/index';
import { asServerCounts } from '#app/core/quantity/lines-in-packages';
import { packagesIn } from '#app/core/quantity/loads';

/** The cart does not know pallets, containers and trucks: they are sent as what they hold. */
export const toCartUnit = (record: ProductRecord, quantity: number): number =>
  quantity * packagesIn(record.unitCurrent?.packageType, record);

export const returnableEmptySku = ({
  product,
  returnableEmptySku: sku,
}: Pick<ProductRecord, 'product' | 'returnableEmptySku'>): string | undefined =>
  sku || product?.returnableEmptySku;

/** An empty comes back for each package that is ordered with it. */
export function emptiesChange(
  empty: Product,
  { record, quantity, lines }: { record: ProductRecord; quantity: number; lines: readonly WantedLine[] },
  countsPackages: boolean,
): CartItemChange {
  const packages = (line: Pick<ProductRecord, 'packageSize'>, count: number) =>
    countsPackages ? count : count / (line.packageSize || 1);
  const others = lines.filter(
    (line) => returnableEmptySku(line) === empty.sku && (line.sku !== record.sku || line.isGift),
  );
  const count = others.reduce(
    (sum, line) => sum + packages(line, line.quantity),
    packages(record, toCartUnit(record, quantity)),
  );
  return {
    productId: empty.productId || empty.id,
    quantity: asServerCounts(count, empty.packageSize, countsPackages),
    packageSize: empty.packageSize ?? 0,
    packageTypeQel: empty.unitCurrent?.packageType,
    product: empty,
  };
}
