import type { Cart } from '#app/api/carts/types';
import type { CartErrorService } from '#app/cart/index';

/** Whether the server says that no more of the product can be ordered. */
export function reachedLimit(errorService: CartErrorService, { id, items }: Cart, sku?: string): boolean {
  if (!id || !sku) return false;
  const errors = items.flatMap((line) => line.validationErrors ?? []);
  const warnings = items.flatMap((line) => line.validationWarnings ?? []);
  return errorService.processProductLimitOrderQuantity(errors, warnings).some((limit) => limit.sku === sku);
}
