import type { Order, OrderPayment } from '#app/api/orders/types';
import { amountUnderWay, noteAmount } from './amount-under-way';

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
  expect(amountUnderWay(orderWith('Pending', 'Cancelled', 'Pending'))).toBe(800);
  expect(amountUnderWay(orderWith('Paid', 'Pending', 'Paid'))).toBe(1000);
  expect(amountUnderWay(orderWith('Paid', 'Paid', 'Paid', 'Pending'))).toBeNull();
  expect(amountUnderWay({ ...orderWith('Pending'), number: 'CO2' })).toBeNull();
});
