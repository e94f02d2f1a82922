import type { OrderSearchResult } from '#app/api/orders/types';

/** Later pages join the list. An order that has moved on to the next page meanwhile stays where it was. */
export function joinedPages(before: OrderSearchResult, next: OrderSearchResult): OrderSearchResult {
  const listed = new Set(before.orders.map(({ id }) => id));
  return { ...next, orders: [...before.orders, ...next.orders.filter(({ id }) => !listed.has(id))] };
}
