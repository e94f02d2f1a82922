/*
 * Filters, sorts and pages orders in memory. The status is applied after all other criteria, so
 * that the statuses returned are those one could still choose, and the count covers all pages.
 */
import type { Order, OrderSearchCriteria, OrderSearchResult, Period } from '#app/api/orders/types';

/** A day without a time ends at its last moment. */
const endOf = (date: string): number =>
  new Date(date).getTime() + (/\d:\d/.test(date) ? 0 : 24 * 3_600_000 - 1);

/**
 * Both ends belong to the period, and a missing one leaves its side open. An end of 2024-05-03
 * reaches to 23:59:59.999 of that day in universal time.
 */
export const ordersWithin = (orders: Order[], { startDate, endDate }: Period): Order[] =>
  orders.filter(({ createdDate }) => {
    const created = new Date(createdDate).getTime();
    return (
      (!startDate || created >= new Date(startDate).getTime()) && (!endDate || created <= endOf(endDate))
    );
  });

/** "CreatedDate:desc" compares the field `createdDate`, the greatest first. */
function sortOrders(orders: Order[], sort: string): Order[] {
  const [name = '', direction] = sort.split(':');
  const field = (name.charAt(0).toLowerCase() + name.slice(1)) as keyof Order;
  // Numbers are compared as numbers, all else as text, which suits ISO dates. Missing values count
  // as empty text.
  const compare = (a: Order, b: Order): number =>
    typeof a[field] === 'number'
      ? Number(a[field]) - Number(b[field])
      : String(a[field] ?? '').localeCompare(String(b[field] ?? ''));
  // Sorts a copy, so the stored order of the list stays.
  return orders.toSorted((a, b) => (direction === 'desc' ? compare(b, a) : compare(a, b)));
}

export function searchOrders(orders: Order[], criteria: OrderSearchCriteria): OrderSearchResult {
  const { statuses, fulfillmentCenterIds, isOfflineOrder, pageNumber, pageSize } = criteria;
  const within = ordersWithin(orders, criteria).filter(
    (order) =>
      (!fulfillmentCenterIds?.length || fulfillmentCenterIds.includes(order.fulfillmentCenterId ?? '')) &&
      (isOfflineOrder === undefined || order.isOfflineOrder === isOfflineOrder) &&
      (!criteria.isBonusPointsOrder || order.isBonusPointsOrder),
  );
  const found = within.filter(({ extendedStatus }) => !statuses?.length || statuses.includes(extendedStatus));
  // Pages count from 1: page 3 with 20 to a page starts at index 40.
  const start = (pageNumber - 1) * pageSize;
  return {
    orders: sortOrders(found, criteria.sort ?? 'CreatedDate:desc').slice(start, start + pageSize),
    statuses: [...new Set(within.map(({ extendedStatus }) => extendedStatus))],
    totalCount: found.length,
  };
}
