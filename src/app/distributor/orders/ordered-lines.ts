import type { Order } from '#app/api/orders/types';

interface Line {
  sku?: string;
  quantity: number;
  isGift?: boolean;
}

/** Whether two lists of lines order the same. What is given for free does not count: it comes and goes by itself. */
export const holdsSame = (one: readonly Line[], other: readonly Line[]): boolean =>
  contentOf(one) === contentOf(other);

/** Whether the customer wants something else by now than the distributor has seen. */
export const hasNewLines = (now: Order, seen: Order): boolean =>
  now.status === seen.status && !holdsSame(now.items, seen.items);

const contentOf = (lines: readonly Line[]): string =>
  lines
    .filter(({ isGift, quantity }) => !isGift && quantity)
    .map(({ quantity, sku }) => `${sku}:${quantity}`)
    .sort()
    .join();
