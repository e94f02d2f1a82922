import type { Order } from '#app/api/orders/types';
import { paymentRightsOf } from './payment-rights';

const atCheckout = { status: 'Received', paymentHandlingOrderPhase: 'Checkout' };
const begun = { ...atCheckout, hasUnfinishedPayments: true, payments: [{ status: 'New' }] };
const justPlaced = { isJustPlaced: true };
const paidBy = (status: string) => ({ ...atCheckout, payments: [{ status }] });

it.each<[string, object, object, string]>([
  ['just placed', atCheckout, justPlaced, 'canPay isDue canTakeBack'],
  ['just placed, with a payment begun', begun, justPlaced, 'canPay isDue canGiveUp canTakeBack'],
  [
    'just placed, whose payment the provider has ended',
    paidBy('Cancelled'),
    justPlaced,
    'canPay isDue canTakeBack',
  ],
  ['just placed, to be paid on delivery', { status: 'Received' }, justPlaced, 'canPay'],
  [
    'just placed, and confirmed already',
    { ...begun, status: 'Confirmed' },
    justPlaced,
    'canPay isDue canGiveUp',
  ],
  ['with the distributor', { ...atCheckout, status: 'Sent to distributor' }, justPlaced, 'canPay isDue'],
  ['whose card was charged a moment ago', paidBy('Authorized'), justPlaced, 'isUnderWay'],
  ['whose payment the provider has yet to settle', { ...begun, ...paidBy('Pending') }, {}, 'isUnderWay'],
  ['placed earlier, with a payment begun', begun, {}, 'canPay isDue canGiveUp'],
  ['delivered long ago and never paid', { ...begun, status: 'Delivered' }, {}, 'canPay isDue canGiveUp'],
  ['marked as paid', { ...begun, isPaid: true }, justPlaced, 'isSettled'],
  ['whose payment has arrived', { ...begun, ...paidBy('Paid') }, justPlaced, 'isSettled'],
  ['cancelled', { ...begun, status: 'Cancelled' }, justPlaced, ''],
  ['paid in part', paidBy('Paid'), { isPaidInParts: true }, 'canPay'],
  [
    'paid in parts that come to all of it',
    { ...paidBy('Paid'), total: 900, paidTotal: 900 },
    { isPaidInParts: true },
    'isSettled',
  ],
])('an order %s', (_, order, circumstances, expected) => {
  const rights = paymentRightsOf(order as Order, circumstances);
  expect(
    Object.entries(rights)
      .filter(([, isGranted]) => isGranted)
      .map(([right]) => right)
      .join(' '),
  ).toBe(expected);
});
