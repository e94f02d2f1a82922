/*
 * Tests `isCancellable` as a table: each case changes a received order and a set of rules under
 * which it can be cancelled, and names the expected answer.
 */
import { type Order, OrderStatus } from '#app/api/orders/types';
import { type CancellationRules, isCancellable } from './cancellation-rights';

/**
 * Nothing here stands in the way, so a refusal comes from what the case changes.
 */
const inTime: CancellationRules = {
  features: { CancelOrder: true, StoreIsRequiredForOutlet: false },
  appSettings: {},
  settings: {},
  isTimeUp: false,
  isPaymentAwaited: false,
};
const tooLate = { isTimeUp: true };
/**
 * Works in both directions: it lifts the time limit for orders received or sent on, but refuses
 * confirmed ones that would otherwise still be in time.
 */
const untilConfirmed = { settings: { cancelOrderByCustomerWhenOrderStatusIsSentToDistributor: true } };
const pending = { status: 'Pending' as OrderStatus };

it.each<[string, Partial<Order>, Partial<CancellationRules>, boolean]>([
  ['received, in time', {}, {}, true],
  ['received, too late', {}, tooLate, false],
  ['received, where the time does not count', {}, { ...tooLate, ...untilConfirmed }, true],
  ['sent on', { status: OrderStatus.SentToDistributor }, { ...tooLate, ...untilConfirmed }, true],
  ['confirmed, in time', { status: OrderStatus.Confirmed }, {}, true],
  ['confirmed, where that ends it', { status: OrderStatus.Confirmed }, untilConfirmed, false],
  ['delivered, in time', { status: OrderStatus.Delivered }, {}, false],
  ['waiting for approval, too late', pending, tooLate, false],
  [
    'waiting for approval, where that is enough',
    pending,
    { ...tooLate, appSettings: { allowCancellationOnOrderDetails: true } },
    true,
  ],
  ['paid', { isPaymentPaid: true }, {}, false],
  ['paid, unknown to the server', {}, { isPaymentAwaited: true }, false],
  ['kept by another system', { isOfflineOrder: true }, {}, false],
])('an order that is %s can be cancelled, or not', (_, order, rules, expected) => {
  // The status comes first, so that a case can replace it.
  expect(isCancellable({ status: OrderStatus.Received, ...order } as Order, { ...inTime, ...rules })).toBe(
    expected,
  );
});
