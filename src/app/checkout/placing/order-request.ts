import type { Cart, CheckoutRemarks, CreateOrderRequest, PurchaseOrderEntry } from '#app/api/carts/types';
import type { CartError } from '#app/cart/index';

/** What the user has read about the cart before he ordered all the same. */
const textsOf = (error: CartError | null): string[] =>
  Array.isArray(error)
    ? error.map((entry: string | { description?: string }) =>
        typeof entry === 'string' ? entry : (entry.description ?? ''),
      )
    : [];

export const orderRequest = (
  cart: Cart,
  remarks: CheckoutRemarks | null,
  error: CartError | null,
): CreateOrderRequest => ({
  ...remarks,
  paymentMethod: cart.selectedPaymentMethod?.code ?? cart.paymentMethod,
  cartValidationMessages: textsOf(error),
});

/** One entry for each purchase order that is to be placed. */
export const wantedPurchaseOrders = (stored: readonly PurchaseOrderEntry[]): PurchaseOrderEntry[] =>
  stored
    .filter(
      ({ purchaseOrderNumber }, index) =>
        stored.findIndex((entry) => entry.purchaseOrderNumber === purchaseOrderNumber) === index,
    )
    .filter(({ orderStatus }) => orderStatus);
