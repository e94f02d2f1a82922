/*
 * Runs a table of orders through firstDay with one fixed range of offered days and compares the
 * calendar day that comes back, or null where none is to be proposed.
 */
import type { DateValue, Order } from '#app/api/orders/types';
import { firstDay } from './delivery-day';

const day = (value: string): DateValue => ({ value: `${value}T00:00:00Z`, formattedValue: value });
/**
 * Months count from zero, so the range is 13 to 27 May 2024. The rows for 13 and 27 May expect
 * both ends to count as offered.
 */
const offered = { first: new Date(2024, 4, 13, 9), last: new Date(2024, 4, 27, 9) };

it.each<[string, Partial<Order>, boolean, string | null]>([
  ['the day that the customer asked for', { preferredDeliveryDate: day('2024-05-14') }, true, '2024-5-14'],
  ['the day of the delivery', { deliveryDate: day('2024-05-27') }, true, '2024-5-27'],
  ['today', { deliveryDate: day('2024-05-13') }, true, '2024-5-13'],
  ['none that has passed', { preferredDeliveryDate: day('2024-05-12') }, true, null],
  ['none too far away', { deliveryDate: day('2024-05-28') }, false, null],
  ['none where customers do not choose', { preferredDeliveryDate: day('2024-05-14') }, false, null],
  ['none of an order without one', { deliveryDate: { value: '', formattedValue: 'Undefined' } }, true, null],
])('begins with %s', (_, order, takesPreferred, expected) => {
  const found = firstDay(order as Order, takesPreferred, offered);
  // Joined from local date parts without padding, hence 2024-5-14 in the table. A null passes
  // through as it is.
  expect(found && [found.getFullYear(), found.getMonth() + 1, found.getDate()].join('-')).toBe(expected);
});
