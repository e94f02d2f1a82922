/*
 * Turns the problems found in a cart into translation keys with parameters and an icon. errorLines
 * gathers the lines of the order, the products and the minimum quantities in that order, then adds
 * the product limit and the lack of stock. A general line comes last, when the server refuses the
 * cart and nothing stronger than an info has been said. The functions share no state: what they
 * need comes in with the context, and the texts of amounts are made by its amountOf.
 */
import type { Minimum, MoqErrorGroups } from '#app/cart/index';
import type { CartProblems } from './cart-checks';

/** One line of the block that says why the cart cannot be ordered. */
export interface ErrorLine {
  /** A translation key. */
  text: string;
  params?: Record<string, unknown>;
  icon: 'careful' | 'error' | 'info';
}

interface ErrorContext {
  errors: CartProblems;
  /**
   * Groups may be missing. Without moqProductErrorBackOrder, minimumLines tells none of the others
   * either.
   */
  groups: Partial<MoqErrorGroups>;
  /** What the product is packed in that the errors name. */
  packageType?: string;
  /** So many packages of a kind, in words. */
  amountOf: (count: number, type?: string) => string;
  /** Nigeria says how many crates, and how much money. */
  crates: number | null;
  /**
   * A finished text, or null, which picks the wording that names the minimum alone.
   */
  missingTotal: string | null;
  /** The minimum for those who fetch their order. */
  pickUpMinimum?: number;
  checksLimits: boolean;
  /** The server takes no order of this cart, for reasons that are not those of a line. */
  isRefused: boolean;
}

export function errorLines(context: ErrorContext): ErrorLine[] {
  const lines = [...orderLines(context), ...productLines(context), ...minimumLines(context)];
  const { errors, checksLimits, isRefused } = context;
  // Unlike most problems this one can be present and stay untold: it needs the limit check or a
  // refusal by the server.
  if ((checksLimits || isRefused) && errors.KavProductLimitOrderQuantityError) {
    const params = { productLimitOrderQuantitySku: errors.productLimitOrderQuantityErrorSku };
    lines.push(alarm('kav-product-limit-order-quantity-error', params));
  }
  if (errors.itemOOS) lines.push(alarm('out-of-stock'));
  // Nobody is stopped without a word, whatever else the server may find.
  const isExplained = lines.some(({ icon }) => icon !== 'info');
  // Has to follow all other pushes, as it depends on what they added. A refused cart whose one
  // line is the pick-up minimum still gets this line, because an info explains no refusal.
  if (isRefused && !isExplained) lines.push({ text: 'cart-pages.obstacle.other', icon: 'error' });
  return lines;
}

const warning = (key: string, params?: ErrorLine['params']): ErrorLine => ({
  text: `cart.errors.${key}`,
  params,
  icon: 'careful',
});
const alarm = (key: string, params?: ErrorLine['params']): ErrorLine => ({
  text: `cart.errors.${key}`,
  params,
  icon: 'error',
});

function orderLines({ errors, crates, missingTotal, pickUpMinimum, amountOf }: ErrorContext): ErrorLine[] {
  const lines: ErrorLine[] = [];
  const { itemsCount, maxItemsCount, maxQuantityPerTime, skuName, remainingQuantity } = errors;
  // Null and 0 crates both take the plain key. An itemsCount of 0 gives no line at all.
  if (itemsCount) lines.push(warning(crates ? 'moq-crates' : 'moq', { count: itemsCount, crates }));
  if (pickUpMinimum) {
    lines.push({ text: 'cart.info.moq-pickup', params: { count: pickUpMinimum }, icon: 'info' });
  }
  if (maxItemsCount)
    lines.push(warning(crates ? 'max-oq-crates' : 'max-oq', { count: maxItemsCount, crates }));
  if (maxQuantityPerTime) {
    // The unit belongs to this error itself, so packageType, which productLines uses, plays no
    // part here.
    const maximum = amountOf(Number(maxQuantityPerTime), errors.unitOfMeasure);
    lines.push(warning('max-oq-time', { skuName, maximum, remainingQuantity }));
  }
  if (errors.minimumOrderTotal) {
    const params = { orderTotal: errors.minimumOrderTotal, missing: missingTotal };
    lines.push(warning(missingTotal ? 'mot-missing' : 'mot', params));
  }
  return lines;
}

function productLines({ errors, amountOf, packageType }: ErrorContext): ErrorLine[] {
  const packages = (count: unknown) => amountOf(Number(count), packageType);
  const { maxEmptiesReturnTotal, minQuantity, maxQuantity, inStockQuantity, productName } = errors;
  const { minimumBackOrderQuantity, minimumBackOrderType } = errors.minimumBackOrder ?? {};
  // Worked out even when there is no minimumBackOrder: amountOf then gets NaN and undefined, and
  // its text is dropped with the line. It must therefore not throw on such input, and the same
  // goes for packages below.
  const minimum = amountOf(Number(minimumBackOrderQuantity), minimumBackOrderType as string);
  // Each line is built first and paired with the value that decides whether it stays. The order of
  // the pairs is the order on the screen.
  const lines: [condition: unknown, line: ErrorLine][] = [
    [maxEmptiesReturnTotal, warning('empties-return-total', { maxEmptiesReturnTotal })],
    [errors.onlyEmpties, warning('only-empties')],
    [
      errors.requireLineItemPriceGreaterThanZero,
      warning('kav-require-line-item-price-greater-than-zero-error'),
    ],
    [
      errors.splitOrderAtleastOneLineItemPriceGreaterThanZero,
      warning('split-order-atleast-one-line-item-price-greater-than-zero'),
    ],
    [minQuantity, warning('min-quantity', { minQty: packages(minQuantity), productName })],
    [maxQuantity, warning('max-quantity', { maxQty: packages(maxQuantity), productName })],
    [errors.minimumBackOrder, alarm('KavMinimumBackOrderQuantityError', { minimum })],
    [
      inStockQuantity !== undefined,
      warning('in-stock-quantity', { inStockQuantity: packages(inStockQuantity), productName }),
    ],
  ];
  // Conditions are judged by truthiness. A minQuantity of 0 is dropped, whereas an inStockQuantity
  // of 0 is told, since its condition is a comparison with undefined that yields true.
  return lines.filter(([condition]) => condition).map(([, line]) => line);
}

function minimumLines({ errors, groups, amountOf, isRefused }: ErrorContext): ErrorLine[] {
  const textOf = (minimum?: Minimum) => minimum && amountOf(minimum.count, minimum.type);
  const { moqTotalOrder } = groups.moqCartErrorTotalOrder ?? {};
  const { moqKegOnly } = groups.moqCartErrorKegOnly ?? {};
  const { moqKeg, moqPack } = groups.moqCartErrorKegAndPack ?? {};
  const hasMinimum = errors.KavMinimumOrderQuantityProductError ?? errors.KavMinimumOrderQuantityCartError;
  // The back order group switches between two ways of telling. Without it there is at most one
  // general line, and that only for a refused cart; with it the general line needs no refusal and
  // the detailed ones join it.
  if (!groups.moqProductErrorBackOrder) {
    return hasMinimum && isRefused ? [alarm('KavMinimumOrderQuantityError')] : [];
  }
  // For kegs and packs together moqKeg decides alone; a missing moqPack leaves its parameter
  // undefined.
  const lines: [condition: unknown, line: ErrorLine][] = [
    [hasMinimum, alarm('KavMinimumOrderQuantityError')],
    [moqTotalOrder, alarm('moqCartTotalOrder', { moqTotalOrder: textOf(moqTotalOrder) })],
    [moqKegOnly, alarm('moqCartKegOnly', { moqKegOnly: textOf(moqKegOnly) })],
    [
      moqKeg,
      alarm('moqCartKegAndPack', { moqCartErrorKeg: textOf(moqKeg), moqCartErrorPack: textOf(moqPack) }),
    ],
    ...backOrderLines(groups.moqProductErrorBackOrder, textOf),
    [groups.moqProductErrorIndividualSku?.individualSku, alarm('moqProductIndividualSkuType')],
    [
      errors.KavMultipleMinimumNonBackOrderQuantitySettingError,
      alarm('KavMultipleMinimumNonBackOrderQuantitySettingError'),
    ],
  ];
  return lines.filter(([condition]) => condition).map(([, line]) => line);
}

function backOrderLines(
  minimum: MoqErrorGroups['moqProductErrorBackOrder'],
  textOf: (minimum?: Minimum) => string | undefined,
): [unknown, ErrorLine][] {
  const { basePackageKeg, basePackagePack, moqKeg, moqPack } = minimum;
  // Both packages give no suffix, a keg alone gives 'Keg', and everything else 'Pack'. That
  // includes neither of them, but then the condition returned below is falsy and the caller's
  // filter drops the line.
  const suffix = basePackageKeg && basePackagePack ? '' : basePackageKeg ? 'Keg' : 'Pack';
  const params = {
    minimumBackOrderQuantityKeg: textOf(moqKeg),
    minimumBackOrderQuantityPack: textOf(moqPack),
  };
  // A list of one pair, so that the caller can spread it into its table and filter it like the
  // rest.
  return [[basePackageKeg ?? basePackagePack, alarm(`moqProductBackOrderType${suffix}`, params)]];
}
