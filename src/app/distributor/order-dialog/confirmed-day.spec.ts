/*
 * Pins down which day an order's customer waits for and which day is sent on confirming. The clock
 * is fixed, and some tests move it to the next morning to see what an order left open overnight
 * does. Days are compared as calendar days, because the server may keep one as midnight in UTC or
 * as local midnight. Settings go into the store before the delivery is built, and the calls inside
 * an expected list run from left to right, which matters where one of them changes the state.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { type DateValue, type Order, OrderStatus } from '#app/api/orders/types';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { awaitedDay, ConfirmedDay } from './confirmed-day';

/**
 * Midnight in UTC, the plainer of the two forms that the server uses.
 */
const day = (value: string): DateValue => ({ value: `${value}T00:00:00Z`, formattedValue: value });
/**
 * The class injects what it needs, so it has to be built inside an injection context.
 */
const dayOf = (order: Partial<Order>) =>
  TestBed.runInInjectionContext(() => new ConfirmedDay(signal(order as Order)));

// A Wednesday.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date(2024, 4, 15, 9) }));
// Puts back the clock and the time zone, which would otherwise leak into the next test.
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllEnvs();
});

// The flag says whether the day stands for its whole week. Monday the 13th has passed by the 15th,
// yet its week still runs, so it counts; the 6th belongs to the week before and does not.
it.each<[string, Partial<Order>, boolean, string | null]>([
  [
    'for the day that he has asked for',
    { preferredDeliveryDate: day('2024-05-18'), deliveryDate: day('2024-05-16') },
    false,
    '2024-5-18',
  ],
  ['for the day that is planned', { deliveryDate: day('2024-05-15') }, false, '2024-5-15'],
  ['no more for a day that has passed', { preferredDeliveryDate: day('2024-05-14') }, false, null],
  ['for a week that has begun', { preferredDeliveryDate: day('2024-05-13') }, true, '2024-5-13'],
  ['no more for the last week', { preferredDeliveryDate: day('2024-05-06') }, true, null],
  ['for no day in particular', { deliveryDate: { value: '', formattedValue: 'Undefined' } }, false, null],
])('the customer waits %s', (_, order, isWeek, expected) => {
  const found = awaitedDay(order as Order, isWeek);
  // A null passes through unchanged. The parts are local and unpadded, hence `2024-5-18`.
  expect(found && [found.getFullYear(), found.getMonth() + 1, found.getDate()].join('-')).toBe(expected);
});

it('proposes and sends the day that was asked for, also where the server keeps it as local midnight', () => {
  vi.stubEnv('TZ', 'Europe/Prague');
  startStore();
  // Prague is two hours ahead in May, so 22:00 on the 16th is midnight on the 17th there. Taking
  // the day from the UTC text would give the 16th.
  const preferredDeliveryDate = { value: '2024-05-16T22:00:00Z', formattedValue: '17/05/2024' };
  const delivery = dayOf({ preferredDeliveryDate });
  expect(delivery.sent()).toBe('2024-05-17T00:00:00.000Z');
});

// The rows show the precedence: the day asked for beats the expected one, and an expected day in
// the past gives way to today, the 15th.
it.each<[string, Partial<Order>, string, string?]>([
  ['the one that he was told to expect', { estimatedDeliveryDate: day('2024-05-17') }, '2024-05-17'],
  [
    'the same, which the server keeps as local midnight',
    { estimatedDeliveryDate: { value: '2024-05-16T22:00:00Z', formattedValue: '17/05/2024' } },
    '2024-05-17',
  ],
  [
    'the one that he has asked for',
    { preferredDeliveryDate: day('2024-05-18'), estimatedDeliveryDate: day('2024-05-17') },
    '2024-05-18',
  ],
  ['today, once the expected one has passed', { estimatedDeliveryDate: day('2024-05-14') }, '2024-05-15'],
  [
    'today, where he was told none',
    { status: OrderStatus.NewOrder, estimatedDeliveryDate: day('2024-05-17') },
    '2024-05-15',
    'IT',
  ],
])('gives the customer a day without asking the distributor: %s', (_, order, expected, country = 'CZ') => {
  vi.stubEnv('TZ', 'Europe/Prague');
  startStore();
  // The country decides whether an expected day counts as told. In the row for `IT`, the new order
  // has the 17th as its estimate and still goes out for today.
  vi.spyOn(TestBed.inject(ConfigurationService), 'getCurrentConfiguration').mockReturnValue(country as 'IT');
  const delivery = dayOf(order);
  expect(delivery.sent()).toBe(`${expected}T00:00:00.000Z`);
});

it('confirms no order for yesterday that has stood open since then', () => {
  startStore();
  const delivery = dayOf({ deliveryDate: day('2024-05-15') });
  expect(delivery.sent()).toMatch(/^2024-05-15/);
  // The same object is asked again after midnight, so the day must be worked out anew and not
  // remembered from the first call.
  vi.setSystemTime(new Date(2024, 4, 16, 6));
  expect(delivery.sent()).toMatch(/^2024-05-16/);
});

it.each([true, false])(
  'offers the week that has begun, where only later days are offered: %s',
  (isForFuture) => {
    const { store } = startStore();
    store.dispatch(
      settingsFetched({ ...settingsWith(), showTheFutureDaysForEstimatedDelivery: isForFuture }),
    );
    const settings = { preferredDeliveryDateAsWeekOnCheckoutPage: true };
    store.dispatch(settingsStoreFetched([{ id: '', settings }]));
    // Made on Tuesday the 14th and opened on Wednesday the 15th. The first day on offer is still
    // Monday the 13th, as a week is named by its Monday, and the setting for later days must not
    // cut it off.
    const delivery = dayOf({ createdDate: '2024-05-14T08:00:00Z' });
    expect(delivery.offered().first).toEqual(new Date(2024, 4, 13));
  },
);

it('takes back a proposed day that has passed while the order stood open, but no day that somebody has chosen', () => {
  const { store } = startStore();
  // With this setting the distributor chooses the day, so a lost proposal leaves a gap and is not
  // replaced by today.
  store.dispatch(settingsStoreFetched([{ id: '', settings: { distributorPortalSelectDeliveryDate: true } }]));
  const delivery = dayOf({ preferredDeliveryDate: day('2024-05-15') });
  expect([delivery.sent(), delivery.forgetPassed()]).toEqual([expect.stringMatching(/^2024-05-15/), false]);
  vi.setSystemTime(new Date(2024, 4, 16, 6));
  // `forgetPassed` has to run first: it drops the proposal and answers true, after which there is
  // no day to send and one is missing.
  expect([delivery.forgetPassed(), delivery.sent(), delivery.isMissing()]).toEqual([true, null, true]);
  // He has brought it already.
  delivery.chosen.set(new Date(2024, 4, 15));
  // The 15th has passed here too, but it was chosen by hand, so it is kept and nothing is missing.
  expect([delivery.forgetPassed(), delivery.isMissing()]).toEqual([false, false]);
});
