import type { Order } from '#app/api/orders/types';
import {
  createdAt,
  findOrders,
  findPart,
  holds,
  holdsNoMore,
  holdsWholeLines,
  isSameRecord,
  type OrderRecord,
} from './order-record';

/**
 * An order that had not arrived when it was given up. It may come all the same. So may one that was found by its lines
 * alone and has `numbers`: a colleague may have placed that from the same cart.
 */
export interface LostOrder extends OrderRecord {
  /** What the customer has ordered again since, the first order first. */
  again: readonly string[];
}

/** As long as an order is looked for that was given up, and at least until the next look at the list of orders. */
const aDay = 24 * 60 * 60_000;
const anHour = 60 * 60_000;
/** The server has worked on an order for so long at most. Later ones like it are meant. */
const longestWork = 5 * 60_000;

export const isOver = ({ numbers, sentAt }: LostOrder): boolean =>
  Math.abs(Date.now() - sentAt) > (numbers ? longestWork : aDay);

/** Later orders of the same goods are no late arrival. */
export const withAgain = (lost: LostOrder, record: OrderRecord, orders: readonly Order[]): LostOrder => {
  const isAgain = (order: Order) => lost.lines.some((line) => holds(order, line));
  const numbers = isSameRecord(lost, record) ? orders.filter(isAgain).map(({ number }) => number) : [];
  return numbers.length ? { ...lost, again: [...lost.again, ...numbers] } : lost;
};

/**
 * Regulars order the same every day, also from other devices. So once an order has been placed again, only what has
 * arrived by then, or soon after, can be the one that seemed lost. Whose order is `unclaimed`, nobody knows yet.
 */
export function findLate(lost: LostOrder, latest: readonly Order[], unclaimed: readonly Order[]): Order[] {
  const lag = lost.numbers ? longestWork : anHour;
  const next = latest.find(({ number }) => number === lost.again[0]);
  const others = unclaimed.filter(
    // A colleague's next cart may hold the same and more.
    (order) => !lost.again.includes(order.number) && (!lost.numbers || holdsNoMore(order, lost)),
  );
  const soonEnough = next ? others.filter((order) => createdAt(order) < createdAt(next) + lag) : others;
  const orders = findOrders(lost, soonEnough);
  if (orders.length) return orders;
  // Some of several, which the server has broken off between. A smaller order of the same goods is another one.
  return findPart(lost, soonEnough).filter(
    (order) => holdsWholeLines(order, lost) && holdsNoMore(order, lost),
  );
}
