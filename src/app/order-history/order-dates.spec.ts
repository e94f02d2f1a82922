/*
 * Sets the system time and checks what OrderDates writes for days and moments. The first two tests
 * follow comingOn, by day and by week; the last two teach the app a server time that differs from
 * the device's, and check that moments are shifted while days are not. Each test sets its clock
 * before it reads a date and gives the real one back at the end.
 */
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { addMinutes, subHours } from 'date-fns';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { learnServerTime } from '#app/core/dates/server-clock';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../testing/settings-with';
import { startStore } from '../../testing/store-test-bed';
import { OrderDates } from './order-dates';

/**
 * The formatted value matters only in that it is not 'Undefined', which isDateSet would take for
 * no date.
 */
const day = (value: string) => ({ value: `${value}T00:00:00Z`, formattedValue: value });

it.each<[string, Partial<Order>, string | null]>([
  ['the day that is expected', { estimatedDeliveryDate: day('2026-12-26') }, 'Sat 26 December'],
  [
    'the one that is agreed on',
    { deliveryDate: day('2026-12-27'), estimatedDeliveryDate: day('2026-12-26') },
    'Sun 27 December',
  ],
  ['today', { estimatedDeliveryDate: day('2026-12-24') }, 'Thu 24 December'],
  ['no day that has passed', { estimatedDeliveryDate: day('2026-12-23') }, null],
  ['nothing of what was delivered', { status: OrderStatus.Delivered, deliveryDate: day('2026-12-26') }, null],
  ['nothing where no day is known', {}, null],
])('says when an order comes: %s', (_, order, said) => {
  // It is evening, so the row for the 24th also shows that a day counts until it is over, and not
  // just until its midnight has passed.
  vi.setSystemTime('2026-12-24T18:00:00');
  startStore();
  // Confirmed is not among the statuses that end an order, so a null comes from the dates unless
  // the row sets another status.
  const placed = { status: OrderStatus.Confirmed, ...order } as Order;
  expect(TestBed.inject(OrderDates).comingOn(placed)).toBe(said);
  vi.useRealTimers();
});

// 1 January 2027 is the Friday of the last week of 2026.
it.each([
  ['2026-12-28', true],
  ['2027-01-03', true],
  ['2026-12-27', false],
])('says until its Sunday that an order comes in a week, named by %s', (value, isSaid) => {
  // The ISO week of this Friday runs from Monday 28 December to Sunday 3 January. The 28th is four
  // days back and is still said; the 27th belongs to the week before.
  vi.setSystemTime('2027-01-01T18:00:00');
  const { store } = startStore();
  const settings = { preferredDeliveryDateAsWeekOnCheckoutPage: true };
  store.dispatch(settingsStoreFetched([{ id: '', settings }]));
  const order = { status: OrderStatus.Confirmed, deliveryDate: day(value) } as Order;
  // How a week is worded is left to the date service, so the test asks only whether anything is
  // said.
  expect(TestBed.inject(OrderDates).comingOn(order) !== null).toBe(isSaid);
  vi.useRealTimers();
});

it('tells by a clock in the wrong time zone when an order was placed, as its owner has seen it there', () => {
  vi.setSystemTime('2026-12-25T01:00:00');
  const { store } = startStore();
  const placed = subHours(new Date(), 3);
  // The server's clock reads 22:00 on the 24th while the device reads 01:00 on the 25th. An order
  // placed at that moment has to be shown three hours later, on the 25th.
  learnServerTime(placed.toUTCString(), Date.now());
  const dates = TestBed.inject(OrderDates);
  expect(dates.listed(placed.toISOString())).toBe('Fri 25 Dec 2026');
  expect(dates.listed(day('2026-12-24').value)).toBe('Thu 24 Dec 2026');
  expect(dates.placedOn(placed.toISOString())).toMatch(/^Fri, 25/);

  store.dispatch(settingsFetched({ ...settingsWith(), displayOrderCreationDateWithTime: true }));
  // The time reaches the translation as a value, so the call is checked and not the text that
  // comes of it.
  const write = vi.spyOn(TestBed.inject(TranslateService), 'instant');
  dates.placedOn(placed.toISOString());
  expect(write).toHaveBeenCalledWith(expect.any(String), expect.objectContaining({ time: '01:00' }));
  vi.useRealTimers();
});

it('names by a slow clock the day of a delivery also where the server writes it as the country’s midnight', () => {
  vi.stubEnv('TZ', 'Europe/Prague');
  vi.setSystemTime('2026-12-24T18:00:00');
  startStore();
  // The server is five minutes ahead. In Prague 23:00 UTC is midnight of the 27th; taken back five
  // minutes like a moment, it would fall on the 26th.
  learnServerTime(addMinutes(new Date(), 5).toUTCString(), Date.now());
  expect(TestBed.inject(OrderDates).listed('2026-12-26T23:00:00Z')).toBe('Sun 27 Dec 2026');
  vi.useRealTimers();
  vi.unstubAllEnvs();
});
