import type { Order } from '#app/api/orders/types';

/*
 * What an order costs and what of it is still owed, in minor units. The amount in the column of a list is another one:
 * some distributors leave deposit and tax out there.
 */

/** As the server charges it. */
export const costOf = ({ total }: Pick<Order, 'total'>): number => total || 0;

/** Null where a part was paid, and the server does not say how much. */
export function owedOf(order: Pick<Order, 'isPaid' | 'paidTotal' | 'payments' | 'total'>): number | null {
  const { isPaid, paidTotal, payments = [] } = order;
  if (isPaid) return 0;
  if (paidTotal) return Math.max(0, costOf(order) - paidTotal);
  return payments.some(({ status }) => status === 'Paid') ? null : costOf(order);
}
