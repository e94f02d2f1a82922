import type { Product, ProductRecord } from '#app/api/catalog/types';
import { type CartItemChange, countEmpties, type WantedLine } from '#app/cart/index';

/** The empties of all packages in the cart, once it holds so many of this one. */
export function emptiesChange(
  empty: Product,
  { record, quantity, lines }: { record: ProductRecord; quantity: number; lines: readonly WantedLine[] },
  countsPackages: boolean,
): CartItemChange {
  const others = lines.filter((line) => line.sku !== record.sku || line.isGift);
  const changed = { ...record, quantity };
  return {
    productId: empty.productId || empty.id,
    quantity: countEmpties(empty, [...others, changed], countsPackages),
    comesWithPackages: true,
    packageSize: empty.packageSize ?? 0,
    packageTypeQel: empty.unitCurrent?.packageType,
    product: empty,
  };
}
