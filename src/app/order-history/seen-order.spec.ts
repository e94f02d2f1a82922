/*
 * Checks how an order as it is now is told from the one its user has read. The table lays one
 * difference at a time over a common order and puts it to isChanged and isChangedOrPaid. The tests
 * below it take a payment that was known before, and hasBecome, on which isChanged rests.
 */
import type { DateValue, Order, OrderLineItem, OrderPayment } from '#app/api/orders/types';
import { hasBecome, isChanged, isChangedOrPaid } from './seen-order';

/**
 * Without a deliveredQuantity, the quantity ordered stands in for it: 24 of ale compare as
 * "ale:24:24".
 */
const line = (sku: string, quantity: number, more: Partial<OrderLineItem> = {}) =>
  ({ sku, quantity, ...more }) as OrderLineItem;
const day = (value: string): DateValue => ({ value, formattedValue: value });
/**
 * Stands for no day at all. A day missing on either side counts as the same day, so it makes no
 * change.
 */
const unset: DateValue = { value: '0001-01-01', formattedValue: 'Undefined' };
const paid: OrderPayment = { status: 'Paid' };
const order = (more: Partial<Order> = {}) =>
  ({
    status: 'Received',
    items: [line('ale', 24), line('stout', 20)],
    deliveryDate: day('2026-12-31'),
    total: 100,
    ...more,
  }) as Order;

// As soon as one line has something handed over, a 0 elsewhere is meant as 0. With ale at 0 and
// stout at 20, ale drops out and "stout:20:20" is left, which is a change. With 0 on both lines
// nothing was handed over yet, the ordered quantities count, and nothing has changed.
it.each<[string, Partial<Order>, { isChanged: boolean; isPaid?: boolean }]>([
  ['nothing', {}, { isChanged: false }],
  ['the order of its lines', { items: [line('stout', 20), line('ale', 24)] }, { isChanged: false }],
  ['a quantity', { items: [line('ale', 48), line('stout', 20)] }, { isChanged: true }],
  ['one product less', { items: [line('ale', 24)] }, { isChanged: true }],
  [
    'a line that was taken out, which the server keeps with 0',
    { items: [line('ale', 24), line('stout', 0)] },
    { isChanged: true },
  ],
  [
    'a gift',
    { items: [line('ale', 24), line('stout', 20), line('glass', 1, { isGift: true })] },
    { isChanged: false },
  ],
  [
    'what the driver hands over',
    { items: [line('ale', 24, { deliveredQuantity: 12 }), line('stout', 20)] },
    { isChanged: true },
  ],
  [
    'that it names what the driver hands over, which is all',
    { items: [line('ale', 24, { deliveredQuantity: 24 }), line('stout', 20)] },
    { isChanged: false },
  ],
  [
    'that it says of each line that nothing was handed over yet',
    { items: [line('ale', 24, { deliveredQuantity: 0 }), line('stout', 20, { deliveredQuantity: 0 })] },
    { isChanged: false },
  ],
  [
    'that the driver keeps one product',
    { items: [line('ale', 24, { deliveredQuantity: 0 }), line('stout', 20, { deliveredQuantity: 20 })] },
    { isChanged: true },
  ],
  ['its delivery day', { deliveryDate: day('2027-01-02') }, { isChanged: true }],
  ['how the day is written', { deliveryDate: day('2026-12-31T00:00:00Z') }, { isChanged: false }],
  ['a day that is set no longer', { deliveryDate: unset }, { isChanged: false }],
  [
    'its total and its expected day',
    { total: 90, estimatedDeliveryDate: day('2027-01-05') },
    { isChanged: false },
  ],
  ['that it is paid', { isPaid: true }, { isChanged: false, isPaid: true }],
  ['that a part is paid', { paidTotal: 50 }, { isChanged: false, isPaid: true }],
  ['that a card was charged', { payments: [paid] }, { isChanged: false, isPaid: true }],
  ['that a payment was begun', { payments: [{ status: 'New' }] }, { isChanged: false }],
  ['its status, so it has moved on', { status: 'Confirmed', items: [], isPaid: true }, { isChanged: false }],
])('tells an order from the one that was read by %s', (_, now, expected) => {
  expect(isChanged(order(now), order())).toBe(expected.isChanged);
  // Changes count here too, so isPaid is named only where the payment alone makes the difference.
  // In the last row both answers are false although it is paid, because both functions ask for the
  // same status first.
  expect(isChangedOrPaid(order(now), order())).toBe(expected.isChanged || Boolean(expected.isPaid));
});

it('sees no new payment where the order was paid already when it was read', () => {
  // Flag, sum and number of payments are each compared with what was read, so equal values on both
  // sides are nothing new.
  const isPaid = { isPaid: true, paidTotal: 100, payments: [paid] };
  expect(isChangedOrPaid(order(isPaid), order(isPaid))).toBe(false);
});

it('knows an order that has become what a step would make of it', () => {
  const wanted = order({ status: 'Confirmed' });
  expect(hasBecome(order({ status: 'Confirmed' }), wanted)).toBe(true);
  expect(hasBecome(order(), wanted)).toBe(false);
  // The right status is not enough: the stout is missing from the lines.
  expect(hasBecome(order({ status: 'Confirmed', items: [line('ale', 24)] }), wanted)).toBe(false);
  const handedOver = line('ale', 24, { deliveredQuantity: 12 });
  // The stout kept with 0 is left out of the comparison, so both orders come to "ale:24:12".
  const kept = order({ items: [handedOver, line('stout', 20, { deliveredQuantity: 0 })] });
  expect(hasBecome(kept, order({ items: [handedOver] }))).toBe(true);
});
