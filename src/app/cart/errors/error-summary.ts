/*
 * Reduces all findings about a cart or a line to the one record that an error block shows. Product
 * limits are looked for first and end the search. Otherwise the limits of the whole order are
 * tried, then a table of other findings in its fixed order, and up to three flags are added to the
 * result. The order in which the server sent the findings has no influence.
 */
import type {
  CartErrorEntry,
  CartErrorMap,
  CartErrorToolbarData,
  ParameterValues,
  ProductLimit,
  SingleCartError,
} from './cart-errors';
import { CartValidationErrorId as Id } from './cart-validation-error-id';

/**
 * Entries come in two shapes: those of a whole cart with a `values` list, and those of a single
 * error with numbered fields.
 */
type Entry = CartErrorEntry | ParameterValues;

/**
 * Gives both shapes as one list by position. The numbered shape yields six places even when some
 * are undefined, so readers must expect gaps.
 */
const valuesOf = (entry: Entry): readonly unknown[] =>
  'values' in entry
    ? entry.values
    : [entry.value, entry.value_1, entry.value_2, entry.value_3, entry.value_4, entry.value_5];

/** One record for the error block. Limits of the whole order come first, then one finding about a product. */
export function summarise(errors: CartErrorMap | SingleCartError): CartErrorToolbarData {
  // Seen as partial, so that the compiler treats each lookup as possibly undefined.
  const entries: Partial<Record<string, Entry>> = errors;

  // The warning wins even when the limit itself is present, and carries no SKUs.
  const limit = entries[Id.PRODUCT_LIMIT_ORDER_QUANTITY_WARNING]
    ? { KavProductLimitOrderQuantityWarning: Id.PRODUCT_LIMIT_ORDER_QUANTITY_WARNING }
    : reachedLimits(entries[Id.PRODUCT_LIMIT_ORDER_QUANTITY_ERROR]);
  // Everything else is hidden by a product limit: a cart that also lacks items shows the limit
  // alone, without `itemsCount`.
  if (limit) return limit;

  // `otherFinding` is asked only when `orderLimits` gives undefined. The flags below join either
  // result, and a missing entry spreads to nothing.
  return {
    ...(orderLimits(entries) ?? otherFinding(entries)),
    ...(entries[Id.MULTIPLE_MINIMUM_NON_BACK_ORDER_QUANTITY_SETTING] && {
      KavMultipleMinimumNonBackOrderQuantitySettingError: Id.MULTIPLE_MINIMUM_NON_BACK_ORDER_QUANTITY_SETTING,
    }),
    ...(entries[Id.REQUIRE_LINE_ITEM_PRICE_GREATER_THAN_ZERO] && {
      requireLineItemPriceGreaterThanZero: true,
    }),
    ...(entries[Id.SPLIT_ORDER_ATLEAST_ONE_LINE_ITEM_PRICE_GREATER_THAN_ZERO] && {
      splitOrderAtleastOneLineItemPriceGreaterThanZero: true,
    }),
  };
}

function reachedLimits(entry?: Entry): CartErrorToolbarData | undefined {
  if (!entry) return undefined;
  // The first parameter is expected to be the list of limits. Anything else gives an empty list of
  // SKUs, while the error itself is still reported.
  const [limits] = valuesOf(entry);
  return {
    KavProductLimitOrderQuantityError: Id.PRODUCT_LIMIT_ORDER_QUANTITY_ERROR,
    productLimitOrderQuantityErrorSku: Array.isArray(limits)
      ? (limits as ProductLimit[]).map(({ sku }) => sku)
      : [],
  };
}

/** How many items and how much money an order needs, and how many items it may hold. */
function orderLimits(entries: Partial<Record<string, Entry>>): CartErrorToolbarData | undefined {
  // These three are read through `value`, which is the bare number or amount only as long as the
  // code has a single parameter.
  const fewest = entries[Id.MINIMUM_ORDER_QUANTITY];
  const least = entries[Id.MINIMUM_ORDER_TOTAL];
  const most = entries[Id.MAXIMUM_ORDER_QUANTITY];
  const present = [fewest, least, most].filter(Boolean).length;
  // Undefined hands over to the table of findings, where the minimum by package stands first. That
  // happens only beside all three limits: with one or two of them the limits are shown and the
  // minimum by package is not.
  if (!present || (present === 3 && entries[Id.MINIMUM_ORDER_QUANTITY_CART_ERROR])) return undefined;
  const only = present === 1;
  // A lack of items alone and a lack of money alone have their own texts. Items 10 and "$5.00"
  // together take "cart.moq-mot-error-toolbar".
  const message =
    only && fewest ? 'moq-error-toolbar' : only && least ? 'mot-error-toolbar' : 'moq-mot-error-toolbar';
  // Fields of absent limits are left out altogether, not set to undefined.
  return {
    message: `cart.${message}`,
    ...(fewest && { itemsCount: fewest.value as number }),
    ...(least && { minimumOrderTotal: least.value as string }),
    ...(most && { maxItemsCount: most.value as number }),
  };
}

/** What the block takes of each other finding. The first one that the cart has is shown. */
const findings: [id: string, show: (values: readonly unknown[], entry: Entry) => CartErrorToolbarData][] = [
  [
    Id.MINIMUM_ORDER_QUANTITY_CART_ERROR,
    () => ({ KavMinimumOrderQuantityCartError: Id.MINIMUM_ORDER_QUANTITY_CART_ERROR }),
  ],
  [
    Id.ONLY_RETURNABLE_EMPTIES,
    (_, entry) => ({ onlyEmpties: 'content' in entry ? entry.content : undefined }),
  ],
  [Id.MAXIMUM_EMPTIES_RETURN_TOTAL, ([maxEmptiesReturnTotal]) => ({ maxEmptiesReturnTotal })],
  [Id.IN_STOCK_QUANTITY, ([inStockQuantity, name]) => ({ inStockQuantity, productName: name as string })],
  [Id.MIN_ORDER_QUANTITY, ([minQuantity, name]) => ({ minQuantity, productName: name as string })],
  [Id.MAX_ORDER_QUANTITY, ([maxQuantity, name]) => ({ maxQuantity, productName: name as string })],
  [
    Id.MAX_PURCHASE_PER_TIME_PERIOD,
    ([skuName, unitOfMeasure, maxQuantityPerTime, remainingQuantity]) => ({
      skuName: skuName as string,
      unitOfMeasure: unitOfMeasure as string,
      maxQuantityPerTime,
      remainingQuantity,
    }),
  ],
  [
    Id.MINIMUM_ORDER_QUANTITY_PRODUCT_ERROR,
    (values) => ({
      KavMinimumOrderQuantityProductError: Id.MINIMUM_ORDER_QUANTITY_PRODUCT_ERROR,
      subCode: values[0] as string,
      originalSku: values[1] as string,
      minimumOrderQuantity: values[2] as number,
      missingBaseMiniumOrderQuantity: values[3] as number | string,
      baseProductId: values[4] as string,
      unitOfMeasure: values[5] as string,
    }),
  ],
];

function otherFinding(entries: Partial<Record<string, Entry>>): CartErrorToolbarData {
  // The position in the table is the priority, so moving a row changes what users see when a cart
  // has several findings.
  for (const [id, show] of findings) {
    const entry = entries[id];
    // Passes the entry as well as its values, since the text key for returnable empties is in
    // `content`, which a single error of a line does not have.
    if (entry) return show(valuesOf(entry), entry);
  }
  // Codes that the table does not know end here, and the block stays empty unless the caller adds
  // a flag.
  return {};
}
