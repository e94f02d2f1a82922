import type { Order } from '#app/api/orders/types';
import { reasonsOf } from './order-reasons';

const line = (name: string, quantity: number, originalQuantity?: number) => ({
  name,
  quantity,
  originalQuantity,
});
const order = (status: string, ...items: ReturnType<typeof line>[]) =>
  ({ status, items }) as unknown as Order;

it.each([
  ['Confirmed', ['1 × Lager', '2 × Orange']],
  // Then nothing of it comes.
  ['Cancelled', undefined],
])('says what the distributor has left out of an order that is %s', (status, expected) => {
  const changed = order(
    status,
    line('Lager', 3, 4),
    line('Orange', 0, 2),
    line('Stout', 2),
    line('Ale', 5, 4),
  );
  const found = reasonsOf(changed, false, String).find(({ title }) => title === 'order-details.left-out');
  expect(found?.texts).toEqual(expected);
});
