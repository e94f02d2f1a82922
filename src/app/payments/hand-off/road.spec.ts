/*
 * Checks the choice of the payment road as a table, in which each row names the expected road, the
 * reason and only what differs from a common default situation.
 */
import type { PaymentMethod } from '#app/api/settings/types';
import { choosePaymentRoad, PaymentRoad, PaymentSituation } from './road';

/**
 * The phase makes a method count as paid while ordering. The same code without it, as in the row
 * "they wait for the order", leads to the payment page instead of the card fields.
 */
const paidAtOnce = (code: string): PaymentMethod => ({ code, paymentHandlingOrderPhase: 'Checkout' });
const online = paidAtOnce('ONLINE');
const fields = paidAtOnce('Dlocal.ExpressCheckout');
const cash: PaymentMethod = { code: 'CASH ORDER' };

it.each<[PaymentRoad, string, Partial<PaymentSituation>]>([
  ['later', 'nothing was chosen', {}],
  ['later', 'the method is paid after the order', { chosen: { code: '02' } }],
  ['payment-page', 'the method is paid while ordering', { chosen: online }],
  ['later', 'the server takes no payments', { chosen: online, takesPayments: false }],
  ['later', 'the method is only the last one used', { lastUsed: online }],
  [
    'payment-page',
    'the same counts where all orders are paid at once',
    { lastUsed: online, paysAllAtOnce: true },
  ],
  ['card', 'a pilot pays by card', { isPilot: true, chosen: paidAtOnce('Zar.Card') }],
  ['card', 'the card has its older code', { isPilot: true, chosen: paidAtOnce('POP.Card') }],
  ['gateway', 'a pilot pays otherwise', { isPilot: true, chosen: paidAtOnce('Zar.AlternatePaymentMethod') }],
  ['later', 'a pilot pays in cash', { isPilot: true, chosen: cash }],
  ['card-fields', 'the country has card fields', { hasCardFields: true, chosen: fields }],
  ['payment-page', 'they wait for the order', { hasCardFields: true, chosen: { code: fields.code } }],
  ['payment-page', 'the country has other methods too', { hasCardFields: true, chosen: online }],
  ['later', 'nothing was chosen there', { hasCardFields: true }],
])('leads to "%s" when %s', (road, _, situation) => {
  // The row is spread last, so it overrides the defaults. With only lastUsed set, chosen stays
  // null and the road is "later"; paysAllAtOnce makes the last method count too, which gives
  // "payment-page".
  expect(
    choosePaymentRoad({
      hasCardFields: false,
      isPilot: false,
      takesPayments: true,
      paysAllAtOnce: false,
      chosen: null,
      lastUsed: null,
      ...situation,
    }),
  ).toBe(road);
});
