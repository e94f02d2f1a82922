import type { ProductRecord } from '#app/api/catalog/types';
import { calculateFractionalPart } from './calculate-fractional-part';

/** Exists for the compiler only. */
declare const unit: unique symbol;
/**
 * A record whose quantity counts packages, as all screens do. The server mostly counts pieces, and a case holds 24 of
 * them: so the compiler tells the two apart.
 */
export type InPackages<Line> = Line & { readonly [unit]: 'packages' };
type AsTheServerCounts = ProductRecord & {
  /** Of an order that its distributor has changed. */
  originalQuantity?: number;
  readonly [unit]?: never;
};

/** Each line's record as screens show it stays the same as long as the line does, so that its tile is not drawn anew. */
const shownInPieces = new WeakMap<ProductRecord, ProductRecord>();
const shownInPackages = new WeakMap<ProductRecord, ProductRecord>();

/** Lines as screens show them: counted in packages, and with the quantity steps of their product. */
export function linesInPackages<Line extends AsTheServerCounts>(
  lines: readonly Line[],
  serverCountsPackages: boolean,
): InPackages<Line>[] {
  const known = serverCountsPackages ? shownInPackages : shownInPieces;
  return lines.map((line) => {
    const inPackages = (quantity: number) => asScreensCount(quantity, line.packageSize, serverCountsPackages);
    const shown = known.get(line) ?? {
      ...line,
      ...stepsOf(line.product),
      storedQuantity: line.quantity,
      quantity: inPackages(line.quantity),
      ...(line.originalQuantity && { originalQuantity: inPackages(line.originalQuantity) }),
    };
    known.set(line, shown);
    return shown as InPackages<Line>;
  });
}

export const asScreensCount = (
  quantity: number,
  packageSize: number | undefined,
  serverCountsPackages: boolean,
): number =>
  serverCountsPackages || !packageSize ? quantity : calculateFractionalPart(quantity, packageSize);

/** The way back: what the server is asked for when the user wants so many packages. */
export const asServerCounts = (
  packages: number,
  packageSize: number | undefined,
  serverCountsPackages: boolean,
): number => (serverCountsPackages || !packageSize ? packages : Math.round(packages * packageSize));

/** How many packages are carried in: a part of a crate comes in a crate. */
export const countPackages = (lines: readonly { quantity: number }[]): number =>
  lines.reduce((sum, { quantity }) => sum + Math.ceil(quantity), 0);

const stepsOf = (product?: ProductRecord) =>
  product?.firstQuantityStep && {
    firstQuantityStep: product.firstQuantityStep,
    secondQuantityStep: product.secondQuantityStep,
  };
