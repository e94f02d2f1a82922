import type { ProductRecord } from '#app/api/catalog/types';
import { calculateFractionalPart } from './calculate-fractional-part';

/** Exists for the compiler only. */
declare const unit: unique symbol;
/**
 * A record whose quantity counts packages, as all screens do. The server mostly counts pieces, and a case holds 24 of
 * them: so the compiler tells the two apart.
 */
export type InPackages<Line> = Line & { readonly [unit]: 'packages' };
type AsTheServerCounts = ProductRecord & { readonly [unit]?: never };

/** Lines as screens show them: counted in packages, and with the quantity steps of their product. */
export const linesInPackages = <Line extends AsTheServerCounts>(
  lines: readonly Line[],
  serverCountsPackages: boolean,
): InPackages<Line>[] =>
  lines.map((line) => ({
    ...line,
    ...stepsOf(line.product),
    storedQuantity: line.quantity,
    quantity: asScreensCount(line.quantity, line.packageSize, serverCountsPackages),
  })) as InPackages<Line>[];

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

const stepsOf = (product?: ProductRecord) =>
  product?.firstQuantityStep && {
    firstQuantityStep: product.firstQuantityStep,
    secondQuantityStep: product.secondQuantityStep,
  };
