import type { Minimum, MoqErrorGroups } from '#app/cart/index';
import type { CartProblems } from './cart-checks';

/** One sentence of the block that says why the cart cannot be ordered. */
export interface ErrorSentence {
  /** A translation key. */
  text: string;
  params?: Record<string, unknown>;
  icon: 'careful' | 'error' | 'info';
}

interface ErrorContext {
  errors: CartProblems;
  groups: Partial<MoqErrorGroups>;
  /** What the product is packed in that the errors name. */
  packageType?: string;
  /** So many packages of a kind, in words. */
  amountOf: (count: number, type?: string) => string;
  /** What is in the cart, and what it lacks, where the country tells it. */
  crates: number | null;
  missingTotal: string | null;
  /** The minimum for those who fetch their order. */
  pickUpMinimum?: number;
  checksLimits: boolean;
  /** The server takes no order of this cart, for reasons that are not those of a line. */
  isRefused: boolean;
}

const withIcon =
  (icon: ErrorSentence['icon']) =>
  (key: string, params?: ErrorSentence['params']): ErrorSentence => ({
    text: `cart.errors.${key}`,
    params,
    icon,
  });
const warning = withIcon('careful');
const alarm = withIcon('error');

export function errorSentences(context: ErrorContext): ErrorSentence[] {
  const told = sentences(context)
    .filter(([applies]) => applies)
    .map(([, sentence]) => sentence);
  // Nobody is stopped without a word, whatever else the server may find.
  const isExplained = told.some(({ icon }) => icon !== 'info');
  if (context.isRefused && !isExplained) told.push({ text: 'cart-pages.obstacle.other', icon: 'error' });
  return told;
}

/** All that can be wrong with a cart, in the order in which it is told: when it is said, and the sentence. */
function sentences({
  errors,
  groups,
  amountOf,
  packageType,
  crates,
  missingTotal,
  pickUpMinimum,
  checksLimits,
  isRefused,
}: ErrorContext): [applies: unknown, sentence: ErrorSentence][] {
  const { itemsCount, maxItemsCount, minimumOrderTotal, productName } = errors;
  const { maxQuantityPerTime, remainingQuantity, skuName, unitOfMeasure } = errors;
  const { inStockQuantity, maxEmptiesReturnTotal, maxQuantity, minQuantity } = errors;
  const { minimumBackOrderQuantity, minimumBackOrderType } = errors.minimumBackOrder ?? {};
  const packages = (count: unknown) => amountOf(Number(count), packageType);

  const hasMinimum = errors.KavMinimumOrderQuantityProductError ?? errors.KavMinimumOrderQuantityCartError;
  // Only some countries tell the minimums of kegs and packs apart.
  const { moqProductErrorBackOrder: backOrder } = groups;
  const { moqTotalOrder } = groups.moqCartErrorTotalOrder ?? {};
  const { moqKegOnly } = groups.moqCartErrorKegOnly ?? {};
  const { moqKeg, moqPack } = groups.moqCartErrorKegAndPack ?? {};
  const { basePackageKeg, basePackagePack } = backOrder ?? {};
  const backOrderKind = basePackageKeg && basePackagePack ? '' : basePackageKeg ? 'Keg' : 'Pack';
  const textOf = (minimum?: Minimum) => minimum && amountOf(minimum.count, minimum.type);

  return [
    [itemsCount, warning(crates ? 'moq-crates' : 'moq', { count: itemsCount, crates })],
    [pickUpMinimum, { text: 'cart.info.moq-pickup', params: { count: pickUpMinimum }, icon: 'info' }],
    [maxItemsCount, warning(crates ? 'max-oq-crates' : 'max-oq', { count: maxItemsCount, crates })],
    [
      maxQuantityPerTime,
      warning('max-oq-time', {
        skuName,
        maximum: amountOf(Number(maxQuantityPerTime), unitOfMeasure),
        remainingQuantity,
      }),
    ],
    [
      minimumOrderTotal,
      warning(missingTotal ? 'mot-missing' : 'mot', { orderTotal: minimumOrderTotal, missing: missingTotal }),
    ],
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
    [
      errors.minimumBackOrder,
      alarm('KavMinimumBackOrderQuantityError', {
        minimum: amountOf(Number(minimumBackOrderQuantity), minimumBackOrderType as string),
      }),
    ],
    [
      inStockQuantity !== undefined,
      warning('in-stock-quantity', { inStockQuantity: packages(inStockQuantity), productName }),
    ],
    [hasMinimum && (backOrder || isRefused), alarm('KavMinimumOrderQuantityError')],
    [moqTotalOrder, alarm('moqCartTotalOrder', { moqTotalOrder: textOf(moqTotalOrder) })],
    [moqKegOnly, alarm('moqCartKegOnly', { moqKegOnly: textOf(moqKegOnly) })],
    [
      moqKeg,
      alarm('moqCartKegAndPack', { moqCartErrorKeg: textOf(moqKeg), moqCartErrorPack: textOf(moqPack) }),
    ],
    [
      basePackageKeg ?? basePackagePack,
      alarm(`moqProductBackOrderType${backOrderKind}`, {
        minimumBackOrderQuantityKeg: textOf(backOrder?.moqKeg),
        minimumBackOrderQuantityPack: textOf(backOrder?.moqPack),
      }),
    ],
    [groups.moqProductErrorIndividualSku?.individualSku, alarm('moqProductIndividualSkuType')],
    [
      backOrder && errors.KavMultipleMinimumNonBackOrderQuantitySettingError,
      alarm('KavMultipleMinimumNonBackOrderQuantitySettingError'),
    ],
    [
      (checksLimits || isRefused) && errors.KavProductLimitOrderQuantityError,
      alarm('kav-product-limit-order-quantity-error', {
        productLimitOrderQuantitySku: errors.productLimitOrderQuantityErrorSku,
      }),
    ],
    [errors.itemOOS, alarm('out-of-stock')],
  ];
}
