import type { LineItem } from '#app/api/carts/types';
import type { Product, UnitOfMeasure } from '#app/api/catalog/types';
import { keptList, patched } from '#app/core/store/unchanged';
import type { InPackages } from './lines-in-packages';

/** What the user has chosen of a product. As long as the cart has no line for it, nothing else is known. */
export type ChosenLine = InPackages<Pick<LineItem, 'productId' | 'quantity'> & Partial<LineItem>>;

/** What a unit of measure takes from its cart line; no line when the cart does not hold it. */
type UnitMerge = (unit: UnitOfMeasure, line?: ChosenLine) => Partial<UnitOfMeasure>;

const withPricesOfLine: UnitMerge = (unit, line) => {
  const { usualPrices = { salePrice: unit.salePrice, listPrice: unit.listPrice } } = unit;
  if (!line) return { quantity: 0, ...usualPrices };
  const { quantity, salePrice = unit.salePrice, listPrice = unit.listPrice, extendedPrice } = line;
  return { quantity, salePrice, listPrice, extendedPrice, usualPrices };
};

export const withQuantityOfLine: UnitMerge = (unit, line) => ({
  quantity: line?.quantity ?? 0,
  extendedPrice: line ? line.extendedPrice : unit.salePrice,
});

/** What a product itself takes from its line, or from that of one of its units. */
type ProductMerge = (line: ChosenLine) => Partial<Product>;

export const withPackageTypeOfLine: ProductMerge = ({ packageTypeQel = ' ' }) => ({ packageTypeQel });

/** Writes what the cart holds into a list of products, so that their tiles show it. */
export function mergeCartLinesIntoProducts(
  products: Product[],
  lines: readonly ChosenLine[],
  mergeUnit = withPricesOfLine,
  mergeProduct: ProductMerge = () => ({}),
): InPackages<Product>[] {
  // Gifts do not count: the user has not ordered them.
  const lineOf = new Map(lines.filter((line) => !line.isGift).map((line) => [line.productId, line]));
  const merged = products.map((product) => {
    const { unitsOfMeasure: units } = product;
    if (!units?.length) {
      const line = lineOf.get(product.id);
      const { quantity = 0, extendedPrice = 0 } = line ?? {};
      return patched(product, { quantity, extendedPrice, ...(line?.packageTypeQel && mergeProduct(line)) });
    }
    const unitsOfMeasure = units.map((unit) => patched(unit, mergeUnit(unit, lineOf.get(unit.id))));
    const ordered = units.flatMap(({ id }) => lineOf.get(id) ?? []).at(-1);
    return patched(product, {
      quantity: 0,
      extendedPrice: 0,
      ...(ordered && mergeProduct(ordered)),
      unitsOfMeasure: keptList(units, unitsOfMeasure),
    });
  });
  return keptList(products, merged) as InPackages<Product>[];
}
