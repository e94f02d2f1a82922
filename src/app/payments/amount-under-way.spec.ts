/*
 * Checks that amounts noted before each payment are found again by the payment's place in the
 * order, and that one unknown amount makes the sum null. The second test lets localStorage refuse
 * to write, so the note has to go to the tab's storage.
 */
import type { Order, OrderPayment } from '#app/api/orders/types';
import { amountUnderWay, noteAmount } from './amount-under-way';

/**
 * The number of payments matters most: an order with none notes its amount at place 0, one with
 * two at place 2.
 */
const orderWith = (...payments: OrderPayment['status'][]) =>
  ({ number: 'CO1', payments: payments.map((status) => ({ status })) }) as Order;

it('adds up the transfers that are on their way for an order, without what has arrived or was given up', () => {
  localStorage.clear();
  noteAmount(orderWith(), 300);
  noteAmount({ ...orderWith(), number: 'CO3' }, 700);
  noteAmount(orderWith('Pending'), 1000);
  noteAmount(orderWith('Pending', 'Cancelled'), 500);
  // The rest is paid on another day.
  sessionStorage.clear();
  expect(amountUnderWay(orderWith('Pending'))).toBe(300);
  // Places 0 and 2 are pending, so 300 + 500 = 800. The 1000 at place 1 was cancelled and is left
  // out.
  expect(amountUnderWay(orderWith('Pending', 'Cancelled', 'Pending'))).toBe(800);
  expect(amountUnderWay(orderWith('Paid', 'Pending', 'Paid'))).toBe(1000);
  // The pending payment is at place 3, for which nothing was noted.
  expect(amountUnderWay(orderWith('Paid', 'Paid', 'Paid', 'Pending'))).toBeNull();
  expect(amountUnderWay({ ...orderWith('Pending'), number: 'CO2' })).toBeNull();
});

it('remembers a transfer in its tab where the browser is full, and what was transferred before', () => {
  localStorage.clear();
  noteAmount(orderWith(), 300);
  const { setItem } = Storage.prototype;
  const write = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(function (
    this: Storage,
    key,
    value,
  ) {
    // Only localStorage refuses; sessionStorage goes on to the real setItem, which was saved
    // before the spy replaced it.
    if (this === localStorage) throw new DOMException('Full', 'QuotaExceededError');
    setItem.call(this, key, value);
  });
  noteAmount(orderWith('Pending'), 1000);
  write.mockRestore();
  // The 300 lies in localStorage and the tab holds both amounts. Merged by place they make 300 +
  // 1000, and the 300 is not counted twice.
  expect(amountUnderWay(orderWith('Pending', 'Pending'))).toBe(1300);
});
