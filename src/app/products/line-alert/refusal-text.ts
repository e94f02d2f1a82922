/*
 * Finds the translation key and the values that explain an error code. Each call builds the whole
 * table of texts from the parameters and the line, looks up the code, and returns the entry only
 * if none of its values is missing. Otherwise it returns `unexplained`, which like `unavailable`
 * is one shared object that callers can compare by identity.
 */
import type { CartValidationError, LineItem } from '#app/api/carts/types';

interface RefusalText {
  /** A translation key. */
  text: string;
  values: Record<string, unknown>;
}

const alertTexts = 'shared.alert.errors.';

/** Taking the line out of the cart helps where no other quantity does. */
export const unavailable: RefusalText = { text: `${alertTexts}product-unavailable`, values: {} };
export const unexplained: RefusalText = { text: `${alertTexts}line-refused`, values: {} };

/** What the server has against a line. For a code that nobody knows, or without its figures, it is a general text. */
export function refusalText(
  { errorCode, parameters = {} }: CartValidationError,
  line: Partial<Pick<LineItem, 'name' | 'packageType' | 'product'>> | undefined,
  amountOf: (count: number, type?: string) => string,
): RefusalText {
  // A nested `product` wins over the line's own `packageType`, which only serves when there is
  // none. The default reads `packageType`, so that has to stand before it in the pattern.
  const { name, packageType, product = { packageType } } = line ?? {};
  // Beside two pallets, "90" alone would be pallets too.
  const packages = (parameter: string) => {
    // `?? NaN` matters for null, which `Number` would turn into 0 and so into a count of zero
    // packages.
    const count = Number(parameters[parameter] ?? NaN);
    // Undefined marks the figure as missing, and the check at the end then drops the whole text.
    return Number.isNaN(count) ? undefined : amountOf(count, product.packageType);
  };
  // These defaults replace undefined only. A null name stays null and leads to the general text.
  const { productName = name, skuName = name, availableQuantity, maxQuantityPerTime } = parameters;
  const limited = parameters['productLimitOrderQuantityError'] as { sku?: string } | undefined;
  const minimum: RefusalText = {
    text: `${alertTexts}minimum-order-quantity`,
    values: { minimumOrderQuantity: parameters['minimumOrderQuantity'] },
  };
  // All entries are built whichever code is asked for, so each expression has to bear absent
  // parameters, as `limited?.sku` does.
  const texts: Partial<Record<string, RefusalText>> = {
    KavMinQuantityError: {
      text: 'cart.errors.min-quantity',
      values: { productName, minQty: packages('minQuantity') },
    },
    KavMaxQuantityError: {
      text: 'cart.errors.max-quantity',
      values: { productName, maxQty: packages('maxQuantity') },
    },
    KavInStockQuantityError: {
      text: 'cart.errors.in-stock-quantity',
      values: { productName, inStockQuantity: packages('inStockQuantity') },
    },
    KavProductLimitOrderQuantityError: {
      text: 'cart.errors.kav-product-limit-order-quantity-error',
      values: { productLimitOrderQuantitySku: limited?.sku },
    },
    KavProductMaxPurchasePerTimePeriodError: {
      text: 'cart.errors.max-oq-time',
      values: {
        skuName,
        maximum:
          maxQuantityPerTime && amountOf(Number(maxQuantityPerTime), parameters['unitOfMeasure'] as string),
        remainingQuantity: parameters['remainingQuantity'],
      },
    },
    KavQuantityError:
      availableQuantity === 0
        ? unavailable
        : { text: `${alertTexts}available-quantity`, values: { availableQuantity } },
    KavMinimumOrderQuantityError: minimum,
    KavMinimumOrderQuantityProductError: minimum,
    KavMinimumOrderQuantityCartError: minimum,
    KavMaximumOrderQuantityError: {
      text: `${alertTexts}maximum-order-quantity`,
      values: { maximumOrderQuantity: parameters['maximumOrderQuantity'] },
    },
    UnavailableError: unavailable,
    KavProductAvailabilityError: unavailable,
  };
  const found = texts[errorCode];
  // Zero counts as present, so a `remainingQuantity` of 0 keeps its text. `unavailable` has no
  // values and passes, because `every` is true for an empty list.
  const isWhole =
    found && Object.values(found.values).every((value) => value !== undefined && value !== null);
  return isWhole ? found : unexplained;
}
