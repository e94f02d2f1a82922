import type { Order } from '#app/api/orders/types';
import { reasonsOf } from './order-reasons';

const line = (name: string, quantity: number, originalQuantity?: number, packageType = 'Crate') => ({
  name,
  quantity,
  originalQuantity,
  packageType,
});
const order = (status: string, ...items: ReturnType<typeof line>[]) =>
  ({ status, items }) as unknown as Order;

const write = {
  packages: (count: number | string, type = '') => `${count} ${type}`,
  day: (date: string) => date.slice(0, 10),
};
const textsOf = (changed: Order, title: string) =>
  reasonsOf(changed, false, write).find((reasons) => reasons.title === `order-details.${title}`)?.texts;

it.each([
  [
    'Confirmed',
    ['Lager: 1 Crate', 'Lager: 1 Pallet', 'Lager: 1 Crate', 'Orange: 2 Crate'],
    ['Ale: 3 Crate', 'Porter: 2 Crate'],
  ],
  // Nothing of a cancelled order comes.
  ['Cancelled', undefined, undefined],
])('says what the distributor has changed in an order that is %s', (status, leftOut, added) => {
  const changed = order(
    status,
    line('Lager', 3, 4),
    line('Lager', 0, 1, 'Pallet'),
    // In smaller bottles, under the same name.
    line('Lager', 0, 1),
    line('Orange', 0, 2),
    line('Stout', 2),
    line('Ale', 8, 5),
    line('Porter', 2, 0),
  );
  expect([textsOf(changed, 'left-out'), textsOf(changed, 'added')]).toEqual([leftOut, added]);
});

it.each([
  ['2026-05-15T00:00:00Z', 'Confirmed', ['2026-05-15']],
  ['2026-05-14T00:00:00Z', 'Confirmed', undefined],
  ['2026-05-15T00:00:00Z', 'Delivered', undefined],
])('names the day of an order for the 14th when it is %s and %s', (value, status, expected) => {
  const days = {
    preferredDeliveryDate: { value: '2026-05-14T00:00:00Z', formattedValue: 'Thursday' },
    deliveryDate: { value, formattedValue: 'Set' },
  };
  expect(textsOf({ ...order(status), ...days }, 'other-day')).toEqual(expected);
});
