import { type Order, type OrderPayment, OrderStatus } from '#app/api/orders/types';
import type { StoreSettings } from '#app/api/settings/types';
import { getDefaultOrderSearchCriteria } from './default-search-criteria';
import { getDisplayedTotalAmount, getPaymentFlags } from './order-fields';

const order = (more: Partial<Order>) =>
  ({ status: OrderStatus.Received, total: 5, subTotal: 4, extendedPriceTotal: 3, ...more }) as Order;

describe('the displayed total', () => {
  const invoiced = { hasInvoice: true, invoiceNetTotal: 8, invoiceTotalAmount: 9 };
  const net: StoreSettings = { orderTotalColumnSourceProperty: 'TotalNetAmount' };

  it.each<[string, StoreSettings, Partial<Order>, number]>([
    ['the total', {}, {}, 5],
    ['the subtotal after discounts', { showSubtotalInOrderList: true }, {}, 3],
    [
      'the subtotal where nothing else is known',
      { showSubtotalInOrderList: true },
      { extendedPriceTotal: 0 },
      4,
    ],
    ['the invoiced net amount', net, invoiced, 8],
    ['the total while the invoice has no net amount', net, { ...invoiced, invoiceNetTotal: null }, 5],
    [
      'the invoiced total of a delivered order',
      { ...net, totalInvoiceAmountAfterOrderIsDelivered: true },
      { ...invoiced, status: OrderStatus.Delivered },
      9,
    ],
  ])('is %s', (_, settings, fields, total) => {
    expect(getDisplayedTotalAmount(order(fields), settings)).toBe(total);
  });
});

describe('the payment flags', () => {
  const paid = (...payments: OrderPayment['status'][]) => ({
    isPaid: true,
    payments: payments.map((status) => ({ status })),
  });

  it.each<[string, Partial<Order>, boolean, (keyof Order)[]]>([
    ['an open order', {}, false, []],
    ['an order paid in cash', paid(), false, ['isPaymentPaidByCash']],
    [
      'an order whose payment is under way',
      { payments: [{ status: 'Pending' }] },
      false,
      ['isPaymentPending'],
    ],
    ['an order that is paid before it is confirmed', paid('Paid'), true, []],
    [
      'an order paid with the second try',
      paid('Pending', 'Paid'),
      false,
      ['isPaymentPaid', 'isPaymentPending'],
    ],
    ['an order paid by invoice', paid('Cancelled'), false, ['isPaymentPaidByInvoice']],
  ])('of %s', (_, fields, payWhenReceived, flags) => {
    const set = Object.entries(getPaymentFlags(order(fields), payWhenReceived)).filter(([, isSet]) => isSet);
    expect(set.map(([flag]) => flag).sort()).toEqual(flags);
  });
});

describe('the default search', () => {
  afterEach(() => vi.useRealTimers());

  it.each([
    [1, new Date(2026, 1, 28)],
    [3, new Date(2025, 11, 31)],
  ])('goes back %i months and ends tonight', (months, start) => {
    vi.useFakeTimers({ now: new Date(2026, 2, 31, 14, 30) });
    expect(getDefaultOrderSearchCriteria(months)).toMatchObject({
      startDate: start.toISOString(),
      endDate: new Date(2026, 2, 31, 23, 59, 59, 999).toISOString(),
    });
  });
});
