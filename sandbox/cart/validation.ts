import type { CartValidationError, CartValidationWarning, LineItem } from '#app/api/carts/types';
import { priceOf } from '../catalog/stock.ts';
import type { MeasuredLine, Shop } from './lines.ts';

const money = (amount: number): string =>
  (amount / 100).toLocaleString('cs-CZ', { style: 'currency', currency: 'CZK' });

/** The order of the parameters is part of each code's format. */
export function validateLine(line: MeasuredLine, { limitsProducts }: Shop): CartValidationError[] {
  const { stored, product, smallest } = line;
  const { name: productName, sku, storeIds, isUnavailableForCustomers, shelf } = product;
  const { minimum = 0, maximum = Infinity, stock } = shelf;
  const price = priceOf(line);
  const errors: CartValidationError[] = [];
  const report = (errorCode: string, parameters: Record<string, unknown>) =>
    errors.push({ errorCode, parameters });

  if (isUnavailableForCustomers || !storeIds.includes(stored.storeId)) report('UnavailableError', {});
  if (stored.seenPrice !== price) report('KavPriceError', { newPrice: money(price) });
  if (smallest < minimum) report('KavMinQuantityError', { minQuantity: minimum, productName });
  if (smallest > maximum) {
    if (limitsProducts) {
      report('KavProductLimitOrderQuantityError', { productLimitOrderQuantityError: { sku } });
    } else report('KavMaxQuantityError', { maxQuantity: maximum, productName });
  }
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
  if (!items.length) return [];
  const errors: CartValidationError[] = [];
  const limited = items.filter(({ validationErrors }) =>
    validationErrors.some(({ errorCode }) => errorCode === 'KavProductLimitOrderQuantityError'),
  );
  if (packages < shop.minimumPackages) {
    errors.push({
      errorCode: 'KavMinimumOrderQuantityError',
      parameters: { minimumOrderQuantity: shop.minimumPackages },
    });
  }
  if (total < shop.minimumTotal) {
    errors.push({
      errorCode: 'KavMinimumOrderTotalError',
      parameters: { minimumOrderTotal: money(shop.minimumTotal) },
    });
  }
  if (limited.length) {
    errors.push({
      errorCode: 'KavProductLimitOrderQuantityError',
      parameters: { productLimitOrderQuantityError: limited.map(({ sku }) => ({ sku })) },
    });
  }
  if (!shop.takesOnlyEmpties && items.every(({ isReturnableEmpty }) => isReturnableEmpty)) {
    errors.push({ errorCode: 'KavOnlyReturnableEmptiesError', parameters: {} });
  }
  return errors;
}

export function warnOfDeliveryCharge(
  { items, total }: { items: LineItem[]; total: number },
  freeDelivery: { total: number; charge: number },
): CartValidationWarning[] {
  if (!items.length || total >= freeDelivery.total) return [];
  const parameters = {
    movValue: money(freeDelivery.total),
    deliveryCharge: money(freeDelivery.charge),
    remainingCost: money(freeDelivery.total - total),
  };
  return [{ warningCode: 'KavMinimumOrderValueWarning', parameters }];
}
