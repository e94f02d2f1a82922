/*
 * Checks the payment rules on two levels. The first table hands orders and circumstances straight
 * to paymentRightsOf and compares the names of the rights that come out true. The second fills a
 * store with features, settings and a user, then asks PaymentRights whether "Pay now" stands
 * beside the order. Both build on the same few partial orders, cast to Order, so whatever a row
 * leaves out is undefined when the rules read it.
 */
import { TestBed } from '@angular/core/testing';
import type { Order } from '#app/api/orders/types';
import type { CurrentUser } from '#app/api/security/types';
import type { StoreSettings } from '#app/api/settings/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { ConfigurationService } from '#app/core/config/configuration-service';
import type { ConfigurationName } from '#app/core/config/opco-configuration';
import type { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../testing/settings-with';
import { startStore } from '../../testing/store-test-bed';
import { PaymentRights, paymentRightsOf } from './payment-rights';

/**
 * The phase makes the payment due: the row with nothing but the status Received gets canPay, yet
 * neither isDue nor canTakeBack.
 */
const atCheckout = { status: 'Received', paymentHandlingOrderPhase: 'Checkout' };
/**
 * A payment with the status New counts neither as paid nor as under way, so mayGetMoney, canGiveUp
 * and asksFirst rest on hasUnfinishedPayments here.
 */
const begun = { ...atCheckout, hasUnfinishedPayments: true, payments: [{ status: 'New' }] };
const justPlaced = { isJustPlaced: true };
/**
 * Under this setting a Paid payment alone doesn't settle an order: without totals it comes out as
 * isPartPaid, while the row "whose payment has arrived" is settled without the setting.
 */
const inParts = { settings: { partialPaymentsEnabled: true } };
/**
 * Spread after begun, it replaces the payments but leaves hasUnfinishedPayments standing, as in
 * the row with a Pending one.
 */
const paidBy = (status: string) => ({ ...atCheckout, payments: [{ status }] });

// A cancelled order loses whatever needs an open one, but keeps mayGetMoney, since the payment
// begun may still go through. With 700 of 900 paid, the order is not settled and hasMoney holds,
// so it is isPartPaid and canPay, but not isDue despite its checkout phase. A total of 0 or -900
// takes canPay away and leaves isUnpaid; an order without a total is not taken for free.
it.each<[string, object, object, string]>([
  ['just placed', atCheckout, justPlaced, 'isUnpaid canPay isDue canTakeBack'],
  [
    'just placed, with a payment begun',
    begun,
    justPlaced,
    'isUnpaid canPay mayGetMoney isDue canGiveUp asksFirst canTakeBack',
  ],
  [
    'just placed, whose payment the provider has ended',
    paidBy('Cancelled'),
    justPlaced,
    'isUnpaid canPay isDue canTakeBack',
  ],
  ['just placed, to be paid on delivery', { status: 'Received' }, justPlaced, 'isUnpaid canPay'],
  [
    'just placed, and confirmed already',
    { ...begun, status: 'Confirmed' },
    justPlaced,
    'isUnpaid canPay mayGetMoney isDue canGiveUp asksFirst',
  ],
  [
    'with the distributor',
    { ...atCheckout, status: 'Sent to distributor' },
    justPlaced,
    'isUnpaid canPay isDue',
  ],
  ['whose card was charged a moment ago', paidBy('Authorized'), justPlaced, 'isUnderWay mayGetMoney'],
  [
    'whose payment the provider has yet to settle',
    { ...begun, ...paidBy('Pending') },
    {},
    'isUnpaid canPay isUnderWay mayGetMoney asksFirst',
  ],
  [
    'placed earlier, with a payment begun',
    begun,
    {},
    'isUnpaid canPay mayGetMoney isDue canGiveUp asksFirst',
  ],
  [
    'delivered long ago and never paid',
    { ...begun, status: 'Delivered' },
    {},
    'isUnpaid canPay mayGetMoney isDue canGiveUp asksFirst',
  ],
  ['marked as paid', { ...begun, isPaid: true }, justPlaced, 'isSettled hasMoney'],
  ['whose payment has arrived', { ...begun, ...paidBy('Paid') }, justPlaced, 'isSettled hasMoney'],
  ['cancelled', { ...begun, status: 'Cancelled' }, justPlaced, 'mayGetMoney'],
  ['that costs nothing', { ...atCheckout, total: 0 }, justPlaced, 'isUnpaid'],
  ['that brings the customer money', { ...begun, total: -900 }, justPlaced, 'isUnpaid mayGetMoney'],
  ['paid in part', paidBy('Paid'), inParts, 'isUnpaid canPay isPartPaid hasMoney'],
  [
    'paid in part, whose rest a card was charged for a moment ago',
    { ...atCheckout, payments: [{ status: 'Paid' }, { status: 'Authorized' }], total: 900, paidTotal: 700 },
    inParts,
    'isPartPaid hasMoney isUnderWay mayGetMoney',
  ],
  [
    'that a colleague has raised while it was paid',
    { ...paidBy('Paid'), total: 900, paidTotal: 700 },
    {},
    'isUnpaid canPay isPartPaid hasMoney',
  ],
  [
    'that was cancelled after a part was paid',
    { ...paidBy('Paid'), total: 900, paidTotal: 700, status: 'Cancelled' },
    {},
    'hasMoney',
  ],
  [
    'paid in parts that come to all of it',
    { ...paidBy('Paid'), total: 900, paidTotal: 900 },
    inParts,
    'isSettled hasMoney',
  ],
])('an order %s', (_, order, circumstances, expected) => {
  const rights = paymentRightsOf(order as Order, circumstances);
  // All granted rights are compared, in the order in which paymentRightsOf returns them. The
  // expected words must keep that order, and a right that is added or moved there may change these
  // rows.
  expect(
    Object.entries(rights)
      .filter(([, isGranted]) => isGranted)
      .map(([right]) => right)
      .join(' '),
  ).toBe(expected);
});

/**
 * What a row leaves out falls back to the test's own values: the country CZ, no further features,
 * empty settings and a user with nothing but an id.
 */
interface Place {
  country?: ConfigurationName;
  features?: FeatureName[];
  settings?: StoreSettings;
  user?: object;
}

/**
 * It names a provider, without which isPayable refuses, but no checkout phase. So isDue is false
 * and a pilot gets no button, until begun is spread over it and brings the phase along.
 */
const open = { status: 'Received', hasPaymentProvider: true };
/**
 * The channel counts only where the country's rule, the feature and the list come together, so all
 * three are set; the rows then differ in the channel of the user's outlet, HORECA being barred and
 * SHOP not.
 */
const byChannel: Place = {
  country: 'EG',
  features: ['RestrictOrderPaymentsbyChannel'],
  settings: { restrictOrderPaymentsByChannel: ['HORECA'] },
};

// A Pending payment leaves the button standing and an Authorized one removes it, since only the
// latter clears isUnpaid. The pilot whose order was raised to 900 after he paid 700 gets it
// through isPartPaid, though isDue is false.
it.each<[string, object, Place, boolean]>([
  ['an open order', open, {}, true],
  ['one that brings the customer money', { ...open, total: -900 }, {}, false],
  ['one that no provider takes', { ...open, hasPaymentProvider: false }, {}, false],
  ['one whose transfer may never come', { ...open, payments: [{ status: 'Pending' }] }, {}, true],
  ['one whose card was charged', { ...open, payments: [{ status: 'Authorized' }] }, {}, false],
  ['one of a distributor who hides it', open, { settings: { hidePayNowButton: true } }, false],
  ['one of a pilot', open, { user: { isPopPilotUser: true } }, false],
  [
    'one that a pilot has paid, and a colleague has raised',
    { ...open, total: 900, paidTotal: 700, payments: [{ status: 'Paid' }] },
    { user: { isPopPilotUser: true } },
    true,
  ],
  ['one whose payment a pilot has left', { ...open, ...begun }, { user: { isPopPilotUser: true } }, true],
  ['one of a tester', open, { user: { userGroups: ['BETATESTERS'] } }, false],
  ['a confirmed one', { ...open, status: 'Confirmed' }, {}, true],
  [
    'a confirmed one where that is too late',
    { ...open, status: 'Confirmed' },
    { features: ['ShowPayNowAtReceivedStatus'] },
    false,
  ],
  ['one without an invoice in Rwanda', open, { country: 'RW' }, false],
  ['an invoiced one in Rwanda', { ...open, hasInvoice: true }, { country: 'RW' }, true],
  [
    'one of a barred channel in Egypt',
    open,
    { ...byChannel, user: { outlet: { channel: 'HORECA' } } },
    false,
  ],
  ['one of another channel in Egypt', open, { ...byChannel, user: { outlet: { channel: 'SHOP' } } }, true],
])('"Pay now" stands, or does not, beside %s', (_, order, place, isOffered) => {
  const { store } = startStore();
  const { country = 'CZ', features = [], settings = {}, user } = place;
  // The country has to be in place before PaymentRights is created below, because the service asks
  // for the country's rules while its fields are set.
  vi.spyOn(TestBed.inject(ConfigurationService), 'getCurrentConfiguration').mockReturnValue(country);
  // On in every row, as mayBePaid refuses without it; a row's false must therefore have another
  // reason.
  store.dispatch(settingsFetched(settingsWith('OrderPaymentsProcessing', ...features)));
  store.dispatch(settingsStoreFetched([{ id: '', settings }]));
  store.dispatch(authUserLoginSuccess({ user: { id: 'u-1', ...user } as CurrentUser, homePageUrl: '/' }));
  expect(TestBed.inject(PaymentRights).isOffered(order as Order)).toBe(isOffered);
});
