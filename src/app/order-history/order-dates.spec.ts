import { TestBed } from '@angular/core/testing';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { startStore } from '../../testing/store-test-bed';
import { OrderDates } from './order-dates';

const day = (value: string) => ({ value: `${value}T00:00:00Z`, formattedValue: value });

it.each<[string, Partial<Order>, string | null]>([
  ['the day that is expected', { estimatedDeliveryDate: day('2026-12-26') }, 'Sat 26 December'],
  [
    'the one that is agreed on',
    { deliveryDate: day('2026-12-27'), estimatedDeliveryDate: day('2026-12-26') },
    'Sun 27 December',
  ],
  ['today', { estimatedDeliveryDate: day('2026-12-24') }, 'Thu 24 December'],
  ['no day that has passed', { estimatedDeliveryDate: day('2026-12-23') }, null],
  ['nothing of what was delivered', { status: OrderStatus.Delivered, deliveryDate: day('2026-12-26') }, null],
  ['nothing where no day is known', {}, null],
])('says when an order comes: %s', (_, order, said) => {
  vi.setSystemTime('2026-12-24T18:00:00');
  startStore();
  const placed = { status: OrderStatus.Confirmed, ...order } as Order;
  expect(TestBed.inject(OrderDates).comingOn(placed)).toBe(said);
  vi.useRealTimers();
});
