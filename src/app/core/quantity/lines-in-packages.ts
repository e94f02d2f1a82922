import type { AsServerCounts, InPackages } from '#app/api/carts/types';
import type { ProductRecord } from '#app/api/catalog/types';
import { asScreensCount } from './units';

export type { InPackages };
type Line = ProductRecord & {
  /** Of an order that its distributor has changed. */
  originalQuantity?: number;
};

/** Each line's record as screens show it stays the same as long as the line does, so that its tile is not drawn anew. */
const shownInPieces = new WeakMap<ProductRecord, ProductRecord>();
const shownInPackages = new WeakMap<ProductRecord, ProductRecord>();

/** Lines as screens show them: counted in packages, and with the quantity steps of their product. */
export function linesInPackages<Shape extends Line & AsServerCounts>(
  lines: readonly Shape[],
  serverCountsPackages: boolean,
): InPackages<Shape>[] {
  const known = serverCountsPackages ? shownInPackages : shownInPieces;
  return lines.map((line) => {
    const inPackages = (quantity: number) => asScreensCount(quantity, line.packageSize, serverCountsPackages);
    const shown = known.get(line) ?? {
      ...line,
      ...stepsOf(line.product),
      storedQuantity: line.quantity,
      quantity: inPackages(line.quantity),
      ...(line.unitCurrent && {
        unitCurrent: { ...line.unitCurrent, quantity: inPackages(line.quantity) },
      }),
      ...(line.originalQuantity && { originalQuantity: inPackages(line.originalQuantity) }),
    };
    known.set(line, shown);
    return shown as InPackages<Shape>;
  });
}

/** How many packages are carried in: a part of a crate comes in a crate. */
export const countPackages = (lines: readonly { quantity: number }[]): number =>
  lines.reduce((sum, { quantity }) => sum + Math.ceil(quantity), 0);

const stepsOf = (product?: ProductRecord) =>
  product?.firstQuantityStep && {
    firstQuantityStep: product.firstQuantityStep,
    secondQuantityStep: product.secondQuantityStep,
  };
