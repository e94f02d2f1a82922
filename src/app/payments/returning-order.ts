import type { Cart, CartLineAddition, CustomerRemarks } from '#app/api/carts/types';
import { stepKind } from '#app/core/session/unfinished-steps';

/** What goes back to the cart with an order whose payment was given up. */
export interface ReturningOrder extends Pick<Cart, 'outletId' | 'storeId'> {
  number: string;
  lines: readonly CartLineAddition[];
  /** What the customer had wished and written, which he orders with again. */
  remarks: CustomerRemarks;
  coupon?: string;
  /** The server is asked to delete the order. */
  isLeaving?: boolean;
  /** The server was asked to put its lines into the empty cart. */
  isAskedFor?: boolean;
  /** The lines that the cart held before they came back, as far as it was read by then. */
  before?: readonly CartLineAddition[];
}

export const orderReturn = stepKind<ReturningOrder>('order-return');

export const isOf = (orderNumber: string) => (returning: ReturningOrder) => returning.number === orderNumber;
