/*
 * Pins the clock to 20 May 2026, 06:30 local time, and compares both ends of the period for pages
 * with and without an age.
 */
import { firstPeriod } from './first-period';

describe('the first period of a page', () => {
  beforeEach(() => void vi.useFakeTimers({ now: new Date(2026, 4, 20, 6, 30), toFake: ['Date'] }));
  afterEach(() => void vi.useRealTimers());

  // Days outside May roll over: day(0) is 30 April and day(-15) is 15 April, fifteen days before
  // that border.
  const day = (date: number, ...time: number[]) => new Date(2026, 4, date, ...time).toISOString();
  const today = day(20, 23, 59, 59, 999);

  it.each([
    ['NewOrders', null, day(5), today],
    ['PendingOrders', null, day(5), today],
    ['NewOrders', '1.00:00:00', day(19, 6, 30), today],
    ['PendingOrders', '1.00:00:00', day(4), day(19, 6, 30)],
    // Older than all that the page would list without a border.
    ['PendingOrders', '20.00:00:00', day(-15), day(0, 6, 30)],
    ['ConfirmedOrders', '1.00:00:00', day(5), today],
  ] as const)('of %s, with orders pending after %s', (page, age, startDate, endDate) => {
    expect(firstPeriod(page, age)).toEqual({ startDate, endDate });
  });
});
