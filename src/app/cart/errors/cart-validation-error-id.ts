/** What the server can find wrong with a cart or a line, by the id that `normalizeErrorCode` makes of its code. */
export const CartValidationErrorId = {
  MINIMUM_ORDER_QUANTITY: 'kav-minimum-order-quantity-error',
  MAXIMUM_ORDER_QUANTITY: 'kav-maximum-order-quantity-error',
  MINIMUM_ORDER_TOTAL: 'kav-minimum-order-total-error',
  MAXIMUM_EMPTIES_RETURN_TOTAL: 'kav-empties-return-total-error',
  ONLY_RETURNABLE_EMPTIES: 'kav-only-returnable-empties-error',
  REQUIRE_LINE_ITEM_PRICE_GREATER_THAN_ZERO: 'kav-require-line-item-price-greater-than-zero-error',
  MIN_ORDER_QUANTITY: 'kav-min-quantity-error',
  MAX_ORDER_QUANTITY: 'kav-max-quantity-error',
  IN_STOCK_QUANTITY: 'kav-in-stock-quantity-error',
  MAX_PURCHASE_PER_TIME_PERIOD: 'kav-product-max-purchase-per-time-period-error',
  MINIMUM_ORDER_QUANTITY_PRODUCT_ERROR: 'kav-minimum-order-quantity-product-error',
  MULTIPLE_MINIMUM_NON_BACK_ORDER_QUANTITY_SETTING:
    'kav-multiple-minimum-non-back-order-quantity-setting-error',
  MINIMUM_ORDER_QUANTITY_CART_ERROR: 'kav-minimum-order-quantity-cart-error',
  PRODUCT_LIMIT_ORDER_QUANTITY_ERROR: 'kav-product-limit-order-quantity-error',
  PRODUCT_LIMIT_ORDER_QUANTITY_WARNING: 'kav-product-limit-order-quantity-warning',
  SPLIT_ORDER_ATLEAST_ONE_LINE_ITEM_PRICE_GREATER_THAN_ZERO:
    'kav-split-order-atleast-one-line-item-price-greater-than-zero',
} as const;
