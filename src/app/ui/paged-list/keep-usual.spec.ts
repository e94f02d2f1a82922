/*
 * Lets the day change under keepUsual while its page stays open, once with the usual period and
 * once with a chosen one.
 */
import { TestBed } from '@angular/core/testing';
import { keepUsual } from './keep-usual';

const day = (date: string) => ({ startDate: date, endDate: date });

it.each([
  ['the usual one', day('24'), '25'],
  ['one that somebody has chosen', day('20'), '20'],
])('asks for %s on the next day, and keeps the other filters', (_, chosen, asked) => {
  vi.useFakeTimers();
  let today = '24';
  const renew = vi.fn();
  const usual = () => ({ ...day(today), outlet: 'any' });
  const { criteria, first } = TestBed.runInInjectionContext(() => keepUsual(usual, renew));
  criteria.set({ ...chosen, outlet: 'Bar Two' });
  // usual() reads this at each call, so the renewal finds the 25th.
  today = '25';
  vi.advanceTimersByTime(11 * 60_000);
  expect(renew).toHaveBeenCalledOnce();
  // The 24th equalled the first period and moves on; the 20th did not and stays.
  expect(criteria()).toEqual({ ...day(asked), outlet: 'Bar Two' });
  expect(first()).toEqual({ ...day('25'), outlet: 'any' });
  vi.useRealTimers();
});
