import type {
  Cart,
  CheckoutRemarks,
  CreateOrderRequest,
  LineItem,
  PurchaseOrderEntry,
} from '#app/api/carts/types';
import type { CartError } from '#app/cart/index';
import { StorageKey } from '#app/core/config/storage-key';
import { readList } from '#app/core/storage/storage-service';

/** What the user has read about the cart before he ordered all the same. */
const textsOf = (error: CartError | null): string[] =>
  Array.isArray(error)
    ? error.map((entry: string | { description?: string }) =>
        typeof entry === 'string' ? entry : (entry.description ?? ''),
      )
    : [];

export const orderRequest = (
  cart: Cart,
  remarks: CheckoutRemarks,
  error: CartError | null,
): CreateOrderRequest => ({
  ...remarks,
  paymentMethod: cart.selectedPaymentMethod?.code ?? cart.paymentMethod,
  cartValidationMessages: textsOf(error),
});

/** Each purchase order of the cart has an entry. The stored list, which has their days, may be from another cart. */
export function purchaseOrdersOf(lines: readonly LineItem[], remarks: CheckoutRemarks): PurchaseOrderEntry[] {
  const stored = readList<PurchaseOrderEntry>(StorageKey.purchaseOrders);
  const numbers = [...new Set(lines.map(({ purchaseOrderNumber = '' }) => purchaseOrderNumber))];
  return numbers.map(
    (purchaseOrderNumber) =>
      stored.find((entry) => entry.purchaseOrderNumber === purchaseOrderNumber) ?? {
        purchaseOrderNumber,
        preferredDeliveryDate: remarks.preferredDeliveryDate,
        orderStatus: true,
      },
  );
}
