import type { ProductRecord } from '#app/api/catalog/types';
import { calculateFractionalPart } from './calculate-fractional-part';

/** Lines as screens show them: counted in packages, and with the quantity steps of their product. */
export const linesInPackages = <Line extends ProductRecord>(
  lines: readonly Line[],
  serverCountsPackages: boolean,
): Line[] =>
  lines.map((line) => ({
    ...line,
    ...stepsOf(line.product),
    quantity:
      serverCountsPackages || !line.packageSize
        ? line.quantity
        : calculateFractionalPart(line.quantity, line.packageSize),
  }));

const stepsOf = (product?: ProductRecord) =>
  product?.firstQuantityStep && {
    firstQuantityStep: product.firstQuantityStep,
    secondQuantityStep: product.secondQuantityStep,
  };
