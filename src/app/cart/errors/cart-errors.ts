/** One kind of error. Of several with the same code the last one counts. */
export interface CartErrorEntry {
  /** Keys of the texts of a dialog about it. */
  header: string;
  content: string;
  buttonText: string;
  /** The only parameter, or the first four joined by "_". */
  value: unknown;
  /** The parameters in the server's order. */
  values: readonly unknown[];
}

export type CartErrorMap = Record<string, CartErrorEntry>;

export interface ParameterValues {
  value?: unknown;
  value_1?: unknown;
  value_2?: unknown;
  value_3?: unknown;
  value_4?: unknown;
  value_5?: unknown;
}

export type SingleCartError = Record<string, ParameterValues>;

/** What the error blocks of the cart screens show. The fields that hold an id serve as flags. */
export interface CartErrorToolbarData {
  message?: string;
  itemsCount?: number;
  maxItemsCount?: number;
  minimumOrderTotal?: string;
  onlyEmpties?: string;
  maxEmptiesReturnTotal?: unknown;
  inStockQuantity?: unknown;
  minQuantity?: unknown;
  maxQuantity?: unknown;
  productName?: string;
  skuName?: string;
  maxQuantityPerTime?: unknown;
  remainingQuantity?: unknown;
  unitOfMeasure?: string;
  KavMinimumOrderQuantityProductError?: string;
  subCode?: string;
  originalSku?: string;
  minimumOrderQuantity?: number;
  missingBaseMiniumOrderQuantity?: number | string;
  baseProductId?: string;
  KavMinimumOrderQuantityCartError?: string;
  KavMultipleMinimumNonBackOrderQuantitySettingError?: string;
  KavProductLimitOrderQuantityError?: string;
  productLimitOrderQuantityErrorSku?: readonly string[];
  KavProductLimitOrderQuantityWarning?: string;
  requireLineItemPriceGreaterThanZero?: boolean;
  splitOrderAtleastOneLineItemPriceGreaterThanZero?: boolean;
}

export interface CartErrorPopupData {
  header?: string;
  headerClasses?: string;
  buttons?: { label: string }[];
  data?: { content: string; values: { count?: number; minimumOrderTotal?: string } };
  closable?: boolean;
  closeOnEscape?: boolean;
}

/** So many of a kind of package, as the server calls it. */
export interface Minimum {
  count: number;
  type?: string;
}

/** Minimum quantities as shown beside the lines. */
export interface MoqErrorGroups {
  moqProductErrorBackOrder: {
    backOrder?: string;
    basePackageKeg?: string;
    basePackagePack?: string;
    moqKeg?: Minimum;
    moqPack?: Minimum;
  };
  moqProductErrorIndividualSku: { individualSku?: string };
  moqCartErrorTotalOrder: { moqTotalOrder?: Minimum };
  moqCartErrorKegOnly: { moqKegOnly?: Minimum };
  moqCartErrorKegAndPack: { moqKeg?: Minimum; moqPack?: Minimum };
}

export interface ProductLimit {
  sku: string;
  [detail: string]: unknown;
}
