/*
 * Checks what is said about an order's money, on the way from OrderService.withPayments to
 * PaymentTexts.of. Each row is laid over a received order, after the store has got the payment
 * feature, the number format and a user.
 */
import { TestBed } from '@angular/core/testing';
import type { Order } from '#app/api/orders/types';
import type { CurrentUser } from '#app/api/security/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { plainNumbers, settingsWith } from '../../testing/settings-with';
import { startStore } from '../../testing/store-test-bed';
import { OrderService } from './order-service';
import { PaymentTexts } from './payment-texts';

/**
 * Paid to the last, 900 of 900, so no amount is named. The rows move only the total or the status:
 * at 700 or 1000 the 900 paid no longer match the cost and are named.
 */
const paid = { subTotal: 700, total: 900, paidTotal: 900, payments: [{ status: 'Paid' }] };

it.each<[string, object, string[]]>([
  ['paid', paid, ['payment-column-paid']],
  ['paid, and costs less by now', { ...paid, total: 700 }, ['paid-amount 900']],
  ['paid, and costs more by now', { ...paid, total: 1000 }, ['paid-part 900']],
  ['paid and cancelled', { ...paid, status: 'Cancelled' }, ['paid-amount 900']],
  ['cancelled after a part was paid', { ...paid, total: 1000, status: 'Cancelled' }, ['paid-amount 900']],
  [
    'cancelled while its money is on the way',
    { status: 'Cancelled', payments: [{ status: 'Pending' }] },
    ['payment-column-pending'],
  ],
  ['cancelled and not paid', { status: 'Cancelled', payments: [] }, []],
])('names the money of an order that is %s', (_, more, expected) => {
  const { store } = startStore();
  store.dispatch(settingsFetched(settingsWith('OrderPaymentsProcessing')));
  store.dispatch(
    settingsStoreFetched([
      { id: '', settings: { currencyFormat: plainNumbers, showSubtotalInOrderList: true } },
    ]),
  );
  store.dispatch(authUserLoginSuccess({ user: { id: 'u-1' } as CurrentUser, homePageUrl: '/' }));
  // The rows set none of the flags that statesOf reads, such as isPaymentPending; they come from
  // this call.
  const [order] = TestBed.inject(OrderService).withPayments([{ status: 'Received', ...more } as Order]);
  const texts = TestBed.inject(PaymentTexts).of(order as Order);
  // Leaves the last part of the key and the amount, if there is one.
  expect(texts.map(({ paid: amount = '', text }) => `${text.split('.').at(-1)} ${amount}`.trim())).toEqual(
    expected,
  );
});
