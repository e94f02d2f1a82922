/*
 * Turns the flat list of a cart's validation errors into one object with a group for each kind of
 * minimum. One loop passes the parameters of an error to the helper for products or for carts, and
 * that helper writes into the groups object made for this call. Errors with other codes are passed
 * over. A group that no error fills stays an empty object, so readers look at its fields and not
 * at whether it exists.
 */
import type { CartValidationError } from '#app/api/carts/types';
import type { Minimum, MoqErrorGroups } from './cart-errors';

interface MinimumQuantity {
  minimumOrderQuantity: number;
  packageType: string;
  basePackage?: string;
}

const minimumOf = ({ minimumOrderQuantity, packageType }: MinimumQuantity): Minimum => ({
  count: minimumOrderQuantity,
  type: packageType,
});

/** Sorts the errors about minimum quantities by what they ask for. Of two alike the later one counts. */
export function groupMinimumQuantities(errors: readonly CartValidationError[]): MoqErrorGroups {
  const groups: MoqErrorGroups = {
    moqProductErrorBackOrder: {},
    moqProductErrorIndividualSku: {},
    moqCartErrorTotalOrder: {},
    moqCartErrorKegOnly: {},
    moqCartErrorKegAndPack: {},
  };
  for (const { errorCode, parameters = {} } of errors) {
    if (errorCode === 'KavMinimumOrderQuantityProductError') addOfProduct(groups, parameters);
    if (errorCode === 'KavMinimumOrderQuantityCartError') addOfCart(groups, parameters);
  }
  return groups;
}

function addOfProduct(groups: MoqErrorGroups, parameters: Record<string, unknown>): void {
  const { subCode, basePackage, minimumOrderQuantity, unitOfMeasure } = parameters;
  if (subCode === 'IndividualSku') groups.moqProductErrorIndividualSku.individualSku = subCode;
  // An individual SKU only leaves its mark above; a quantity is read for back orders alone.
  if (subCode !== 'BackOrder') return;
  const minimum = { count: minimumOrderQuantity, type: unitOfMeasure };
  // Object.assign skips a false source, so a base package that is neither Keg nor Pack sets
  // backOrder alone. An error for kegs and another for packs end up side by side in the same
  // group.
  Object.assign(
    groups.moqProductErrorBackOrder,
    { backOrder: subCode },
    basePackage === 'Keg' && { basePackageKeg: basePackage, moqKeg: minimum },
    basePackage === 'Pack' && { basePackagePack: basePackage, moqPack: minimum },
  );
}

function addOfCart(groups: MoqErrorGroups, parameters: Record<string, unknown>): void {
  const minimums = (parameters['minimumOrderQuantityItems'] ?? []) as MinimumQuantity[];
  const [first] = minimums;
  // A missing or empty list leaves the group empty.
  if (!first) return;
  switch (parameters['subCode']) {
    case 'TotalOrder':
      groups.moqCartErrorTotalOrder.moqTotalOrder = minimumOf(first);
      break;
    case 'KegOnly':
      groups.moqCartErrorKegOnly.moqKegOnly = minimumOf(first);
      break;
    case 'KegAndPack':
      // The other two cases take just the first minimum. Here Keg and Pack each find their own, in
      // whatever order they come.
      for (const minimum of minimums) {
        if (minimum.basePackage === 'Keg') groups.moqCartErrorKegAndPack.moqKeg = minimumOf(minimum);
        if (minimum.basePackage === 'Pack') groups.moqCartErrorKegAndPack.moqPack = minimumOf(minimum);
      }
  }
}
