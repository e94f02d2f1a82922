import { type Cart, type CustomerRemarks, remarkFields } from '#app/api/carts/types';
import { isSameCart } from '../products-buffer/cart-lines';
import type { CartData } from './state';

/** What is being bought: some products, for one outlet and from one depot. */
export interface Purchase extends Pick<Cart, 'outletId' | 'storeId'> {
  productIds: readonly string[];
}

/** With what is on its way into the cart; null while that is empty. */
export function purchaseIn({
  cart,
  changesBuffer,
}: Pick<CartData, 'cart' | 'changesBuffer'>): Purchase | null {
  const { checkoutCart, items, outletId, storeId } = cart;
  const productIds = [...items, ...changesBuffer.processing, ...changesBuffer.pending]
    .filter(({ quantity }) => quantity > 0)
    .map(({ productId }) => productId);
  // A cart that becomes several orders holds the goods of all depots.
  return productIds.length ? { outletId, storeId: checkoutCart ? '' : storeId, productIds } : null;
}

/** Whether the cart keeps something of the purchase. Where none was known, this is the first look at it. */
export const goesOn = (before: Purchase | null, now: Purchase | null): boolean =>
  now !== null &&
  (!before ||
    (isSameCart(before, now, false) && before.productIds.some((id) => now.productIds.includes(id))));

/** What an order that goes back into the cart has, and the cart has not. */
export const missingIn = (remarks: CustomerRemarks, returned: CustomerRemarks): CustomerRemarks =>
  Object.fromEntries(
    remarkFields
      .filter((field) => !remarks[field] && returned[field] !== undefined)
      .map((field) => [field, returned[field]]),
  );
