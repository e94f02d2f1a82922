/*
 * Judges single lines and then the whole cart, and reports what is wrong as codes with parameters.
 * The checks don't stop at the first error, and the shop's own objections come before those found
 * here. validateCart reads the errors that validateLine left on the items, so the lines have to be
 * written first.
 */
import type { CartValidationError, CartValidationWarning, LineItem } from '#app/api/carts/types';
import { writeMoney } from '#app/ui/pipes/money';
import { priceOf } from '../catalog/stock.ts';
import type { MeasuredLine, Shop } from './lines.ts';

/** The order of the parameters is part of each code's format. */
export function validateLine(
  line: MeasuredLine,
  { currency, limitsProducts, objections }: Shop,
): CartValidationError[] {
  const { stored, product, smallest } = line;
  const { name: productName, sku, storeIds, isUnavailableForCustomers, shelf } = product;
  // Both limits are inclusive: with 5 and 10, quantities 5 and 10 pass, while 4 and 11 are
  // reported. The defaults make the comparisons below come out false when a limit is missing.
  const { minimum = 0, maximum = Infinity, stock } = shelf;
  const price = priceOf(line);
  // A copy, because the errors found below are pushed onto it and would otherwise pile up in the
  // shop's objections with each answer.
  const errors = [...(objections.lines[product.id] ?? [])];
  const report = (errorCode: string, parameters: Record<string, unknown>) =>
    errors.push({ errorCode, parameters });

  if (isUnavailableForCustomers || !storeIds.includes(stored.storeId)) report('UnavailableError', {});
  // Any difference counts, also a lower price, until the price the outlet has seen is brought up
  // to date.
  if (stored.seenPrice !== price) report('KavPriceError', { newPrice: writeMoney(price, currency) });
  if (smallest < minimum) report('KavMinQuantityError', { minQuantity: minimum, productName });
  if (smallest > maximum) {
    // The same excess has two codes. Only the first is gathered again by validateCart for the cart
    // as a whole.
    if (limitsProducts) {
      report('KavProductLimitOrderQuantityError', { productLimitOrderQuantityError: { sku } });
    } else report('KavMaxQuantityError', { maxQuantity: maximum, productName });
  }
  // Stock 0 is not reported here; writeLine shows it through isInStock. With stock 4, a quantity
  // of 5 is reported and 4 passes.
  if (stock > 0 && smallest > stock) {
    report('KavInStockQuantityError', { inStockQuantity: stock, productName });
  }
  return errors;
}

export function validateCart(
  items: LineItem[],
  { packages, total }: { packages: number; total: number },
  shop: Shop,
): CartValidationError[] {
  // An empty cart has no errors, not even the shop's objections, and so counts as valid.
  if (!items.length) return [];
  const errors = [...shop.objections.cart];
  const limited = items.filter(({ validationErrors }) =>
    validationErrors.some(({ errorCode }) => errorCode === 'KavProductLimitOrderQuantityError'),
  );
  if (packages < shop.minimumPackages) {
    errors.push({
      errorCode: 'KavMinimumOrderQuantityError',
      parameters: { minimumOrderQuantity: shop.minimumPackages },
    });
  }
  // A negative total, from empties worth more than the goods, counts as 0, so a minimum of 0 is
  // always met.
  if (Math.max(0, total) < shop.minimumTotal) {
    errors.push({
      errorCode: 'KavMinimumOrderTotalError',
      parameters: { minimumOrderTotal: writeMoney(shop.minimumTotal, shop.currency) },
    });
  }
  if (limited.length) {
    errors.push({
      errorCode: 'KavProductLimitOrderQuantityError',
      parameters: { productLimitOrderQuantityError: limited.map(({ sku }) => ({ sku })) },
    });
  }
  // One item that is not a returnable empty is enough to pass.
  if (!shop.takesOnlyEmpties && items.every(({ isReturnableEmpty }) => isReturnableEmpty)) {
    errors.push({ errorCode: 'KavOnlyReturnableEmptiesError', parameters: {} });
  }
  return errors;
}

export function warnOfDeliveryCharge(
  { items, total }: { items: LineItem[]; total: number },
  { currency, freeDelivery }: Shop,
): CartValidationWarning[] {
  // A total equal to the threshold already has free delivery.
  if (!items.length || Math.max(0, total) >= freeDelivery.total) return [];
  // The missing part uses the total as it is: with a threshold of 5000, a total of 3200 leaves
  // 1800, and one of -200 leaves 5200.
  const parameters = {
    movValue: writeMoney(freeDelivery.total, currency),
    deliveryCharge: writeMoney(freeDelivery.charge, currency),
    remainingCost: writeMoney(freeDelivery.total - total, currency),
  };
  return [{ warningCode: 'KavMinimumOrderValueWarning', parameters }];
}
