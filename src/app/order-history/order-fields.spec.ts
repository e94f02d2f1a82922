/*
 * Checks how an order's payments become flags and which period the default search covers. The
 * flags are worked out from the rights that paymentRightsOf derives from the same order, so the
 * table covers both steps together.
 */
import { type Order, type OrderPayment, OrderStatus } from '#app/api/orders/types';
import { getDefaultOrderSearchCriteria } from './default-search-criteria';
import { getPaymentFlags } from './order-fields';
import { paymentRightsOf } from './payment-rights';

const order = (more: Partial<Order>) => ({ status: OrderStatus.Received, ...more }) as Order;

describe('the payment flags', () => {
  const paid = (...payments: OrderPayment['status'][]) => ({
    isPaid: true,
    payments: payments.map((status) => ({ status })),
  });

  // The last two columns are payWhenReceived and the flags that must be set, in alphabetical
  // order. Where payWhenReceived is true, a paid order that is only Received gets none of them.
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
    ['an order paid by card', paid('Authorized'), false, ['isPaymentPaid']],
    ['an order paid by invoice', paid('Cancelled'), false, ['isPaymentPaidByInvoice']],
  ])('of %s', (_, fields, payWhenReceived, flags) => {
    const one = order(fields);
    const all = getPaymentFlags(one, paymentRightsOf(one), payWhenReceived);
    // A flag may be false or missing altogether; keeping the names of those that are set makes the
    // two alike.
    const set = Object.entries(all).filter(([, isSet]) => isSet);
    expect(set.map(([flag]) => flag).sort()).toEqual(flags);
  });
});

describe('the default search', () => {
  afterEach(() => vi.useRealTimers());

  // February 2026 has no 31st, so one month back from 31 March ends on the 28th; three months back
  // keep the 31st.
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
