import type { CartLineAddition, CheckoutRemarks } from '#app/api/carts/types';
import { stepKind } from '#app/core/session/unfinished-steps';

/** What goes back to the basket with an order whose payment was given up. */
export interface ReturningOrder {
  number: string;
  lines: readonly CartLineAddition[];
  /** What the customer had wished and written, which he orders with again. */
  remarks: CheckoutRemarks;
}

export const orderReturn = stepKind<ReturningOrder>('order-return');
