import type { OrderPayment } from '#app/api/orders/types';
import { owedOf } from './order-cost';

const paid: OrderPayment = { status: 'Paid' };

/** An order of 3 128, of which 2 144 are left without deposit and tax. */
it.each<[string, Parameters<typeof owedOf>[0], number | null]>([
  ['nothing was paid', { total: 312_800 }, 312_800],
  ['a payment was begun', { total: 312_800, payments: [{ status: 'New' }], paidTotal: 0 }, 312_800],
  ['a payment was given up', { total: 312_800, payments: [{ status: 'Cancelled' }] }, 312_800],
  ['a part is paid', { total: 312_800, payments: [paid], paidTotal: 214_400 }, 98_400],
  ['two parts are paid', { total: 312_800, payments: [paid, paid], paidTotal: 312_700 }, 100],
  ['a part is paid, and nobody says how much', { total: 312_800, payments: [paid], paidTotal: 0 }, null],
  ['all is paid', { total: 312_800, payments: [paid], paidTotal: 312_800 }, 0],
  ['more is paid than it costs now', { total: 90_000, payments: [paid], paidTotal: 100_000 }, 0],
  ['it counts as paid, as with cash', { total: 312_800, isPaid: true }, 0],
])('says what is still owed when %s', (_, order, owed) => {
  expect(owedOf(order)).toBe(owed);
});
