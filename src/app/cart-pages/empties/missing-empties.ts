import type { LineItem } from '#app/api/carts/types';
import type { Product } from '#app/api/catalog/types';

type Line = Pick<LineItem, 'product' | 'quantity' | 'isReturnableEmpty' | 'sku'>;

const isEmptyOf = (empty: Product, { product }: Line): boolean => {
  const sku = product?.returnableEmptySku;
  return (
    Boolean(sku) && (empty.sku === sku || Boolean(empty.unitsOfMeasure?.some((unit) => unit.sku === sku)))
  );
};

/** The containers in which the cart's goods come. */
export const emptiesOfCart = (empties: readonly Product[], lines: readonly Line[]): Product[] =>
  empties.filter((empty) => lines.some((line) => isEmptyOf(empty, line)));

/** As many empties as the cart has containers, but for those that are in it or that the user took out. */
export function missingEmpties(
  empties: readonly Product[],
  lines: readonly Line[],
  unwanted: readonly string[],
): { empty: Product; quantity: number }[] {
  const inCart = lines.filter((line) => line.isReturnableEmpty).map(({ sku }) => sku);
  return emptiesOfCart(empties, lines)
    .filter(({ sku }) => !inCart.includes(sku) && !unwanted.includes(sku))
    .map((empty) => {
      const containers = lines.filter((line) => isEmptyOf(empty, line));
      return { empty, quantity: containers.reduce((sum, { quantity }) => sum + quantity, 0) };
    });
}
