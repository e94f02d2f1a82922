/*
 * Finds the cart's complaint about too small an order of a product and works out the change that
 * settles it. The first function yields the finding, whose result the second takes together with
 * the cart.
 */
import type { Cart } from '#app/api/carts/types';
import type { ProductRecord } from '#app/api/catalog/types';
import type { CartErrorService, CartItemChange } from '#app/cart/index';

type MinimumQuantity = ReturnType<CartErrorService['prepareToolbarData']>;

/** What the cart says about ordering too little of a product; the last finding counts. */
export function minimumQuantityOf(
  { originalSku }: ProductRecord,
  { items, validationErrors }: Cart,
  errorService: CartErrorService,
): MinimumQuantity | null {
  // An error alone is not enough: the cart must still hold a line with this originalSku.
  if (!originalSku || !items.some((line) => line.originalSku === originalSku)) return null;
  const error = validationErrors.findLast(
    ({ errorCode, parameters }) =>
      errorCode === 'KavMinimumOrderQuantityProductError' && parameters?.['originalSku'] === originalSku,
  );
  return error ? errorService.prepareToolbarData(errorService.transformError(error)) : null;
}

/** Adds what is missing to the line of the product. */
export function amendedLine(missing: MinimumQuantity, { items }: Cart): CartItemChange | null {
  const { baseProductId, missingBaseMiniumOrderQuantity } = missing;
  if (!baseProductId) return null;
  const line = items.find(({ product }) => product?.id === baseProductId);
  // The result is a new total, not a difference: 2 in the cart and '3' missing make 5. Number()
  // keeps text from being joined to '23'.
  const ordered = line?.baseQuantity ?? line?.quantity ?? 0;
  return { productId: baseProductId, quantity: ordered + Number(missingBaseMiniumOrderQuantity) };
}
