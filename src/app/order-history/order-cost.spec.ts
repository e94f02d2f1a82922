/*
 * Runs invented orders through the amount functions of order-cost in two tables. The first gives
 * one order both to the function for lists and to the one for the cost, so a row shows where the
 * two part, as 8 against 9 for an invoice. The second follows what is owed as payments come in. A
 * row names just the fields in which it differs from a base order.
 */
import { type Order, type OrderPayment, OrderStatus } from '#app/api/orders/types';
import type { StoreSettings } from '#app/api/settings/types';
import { costOf, getDisplayedTotalAmount, owedOf } from './order-cost';

/**
 * The three amounts differ, so a result tells which field it came from: 5 is the total, 3 the
 * extended price, and 4 the subtotal, which is reached once the extended price is 0.
 */
const order = (more: Partial<Order>) =>
  ({ status: OrderStatus.Received, total: 5, subTotal: 4, extendedPriceTotal: 3, ...more }) as Order;
const invoiced = { hasInvoice: true, invoiceNetTotal: 8, invoiceTotalAmount: 9 };
/**
 * Makes lists read invoiceNetTotal. Where that is null they fall back to the total, 5, while the
 * cost stays at the invoiced 9.
 */
const net: StoreSettings = { orderTotalColumnSourceProperty: 'TotalNetAmount' };

/** What lists show, and what is to be paid, whatever they show. */
it.each<[string, StoreSettings, Partial<Order>, number, number]>([
  ['the total', {}, {}, 5, 5],
  ['the subtotal, without deposit and tax', { showSubtotalInOrderList: true }, {}, 3, 5],
  [
    'the subtotal where nothing else is known',
    { showSubtotalInOrderList: true },
    { extendedPriceTotal: 0 },
    4,
    5,
  ],
  ['the invoiced net amount', net, invoiced, 8, 9],
  ['the total while the invoice has no net amount', net, { ...invoiced, invoiceNetTotal: null }, 5, 9],
  [
    'the invoiced total of a delivered order',
    { ...net, totalInvoiceAmountAfterOrderIsDelivered: true },
    { ...invoiced, status: OrderStatus.Delivered },
    9,
    9,
  ],
  ['the total, though less was invoiced', {}, { ...invoiced, invoiceTotalAmount: 2 }, 5, 2],
  ['the total while the invoice has none', {}, { hasInvoice: true, invoiceTotalAmount: null }, 5, 5],
])('an order comes to %s', (_, settings, fields, shown, cost) => {
  expect(getDisplayedTotalAmount(order(fields), settings)).toBe(shown);
  expect(costOf(order(fields))).toBe(cost);
});

/**
 * The status alone proves that something has come, and paidTotal says how much: 312 800 − 214 400
 * leaves 98 400, but a paidTotal of 0 leaves null.
 */
const paid: OrderPayment = { status: 'Paid' };

/** An order of 3 128. */
it.each<[string, Partial<Order>, number | null]>([
  ['nothing was paid', {}, 312_800],
  ['a payment was begun', { payments: [{ status: 'New' }], paidTotal: 0 }, 312_800],
  ['a payment was given up', { payments: [{ status: 'Cancelled' }] }, 312_800],
  ['a part is paid', { payments: [paid], paidTotal: 214_400 }, 98_400],
  ['two parts are paid', { payments: [paid, paid], paidTotal: 312_700 }, 100],
  ['a part is paid, and nobody says how much', { payments: [paid], paidTotal: 0 }, null],
  ['all is paid', { payments: [paid], paidTotal: 312_800 }, 0],
  ['more is paid than it costs now', { total: 90_000, payments: [paid], paidTotal: 100_000 }, 0],
  ['it counts as paid, as with cash', { isPaid: true }, 0],
])('says what is still owed when %s', (_, fields, owed) => {
  // The row's fields come last and may replace the total: 90 000 less 100 000 paid would be
  // negative, and is held at 0.
  expect(owedOf(order({ total: 312_800, ...fields }))).toBe(owed);
});
