import type { LineItem } from '#app/api/carts/types';
import type { Product, UnitOfMeasure } from '#app/api/catalog/types';
import { keptList, patched } from '#app/core/store/unchanged';

/** What a unit of measure takes from its cart line; no line when the cart does not hold it. */
export type UnitMerge = (unit: UnitOfMeasure, line?: LineItem) => Partial<UnitOfMeasure>;

const withPricesOfLine: UnitMerge = (_, line) => {
  if (!line) return { quantity: 0 };
  const { quantity, salePrice, listPrice, extendedPrice } = line;
  return { quantity, salePrice, listPrice, extendedPrice };
};

/** Writes what the cart holds into a list of products, so that their tiles show it. */
export function mergeCartLinesIntoProducts(
  products: Product[],
  lines: readonly LineItem[],
  mergeUnit = withPricesOfLine,
): Product[] {
  // Gifts do not count: the user has not ordered them.
  const lineOf = new Map(lines.filter((line) => !line.isGift).map((line) => [line.productId, line]));
  const merged = products.map((product) => {
    const { unitsOfMeasure: units } = product;
    if (!units?.length) {
      const { quantity = 0, extendedPrice = 0 } = lineOf.get(product.id) ?? {};
      return patched(product, { quantity, extendedPrice });
    }
    const unitsOfMeasure = units.map((unit) => patched(unit, mergeUnit(unit, lineOf.get(unit.id))));
    return patched(product, {
      quantity: 0,
      extendedPrice: 0,
      unitsOfMeasure: keptList(units, unitsOfMeasure),
    });
  });
  return keptList(products, merged);
}
