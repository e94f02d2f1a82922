/*
 * Runs the countdown against a clock fixed at noon UTC on 1 May 2026. It covers the switch from
 * hours and minutes to seconds, the end of an offer, the cases that show nothing, and an end date
 * read in another time zone.
 */
import { TestBed } from '@angular/core/testing';
import { Countdown } from './countdown';

function show(endDate: string | undefined, showTimer = true) {
  const fixture = TestBed.createComponent(Countdown);
  fixture.componentRef.setInput('promoItem', { endDate, showTimer });
  fixture.detectChanges();
  return fixture;
}
const digits = (element: HTMLElement) =>
  [...element.querySelectorAll('b')].map((part) => part.textContent).join(':');

beforeEach(() => vi.useFakeTimers({ now: new Date('2026-05-01T12:00:00Z') }));
afterEach(() => vi.useRealTimers());

it('counts down to the end of its own offer and then disappears', () => {
  const fixture = show('2026-05-06T15:00:02Z');
  const element = fixture.nativeElement as HTMLElement;
  // Five days, three hours and two seconds remain, which is 123 hours. From 100 hours up the
  // seconds are left out.
  expect(digits(element)).toBe('123:00');
  // Moves 23 hours and 3 seconds on: 123:00:02 becomes 99:59:59, the first value with seconds.
  vi.advanceTimersByTime(23 * 3_600_000 + 3000);
  fixture.detectChanges();
  expect(digits(element)).toBe('99:59:59');
  vi.advanceTimersByTime(100 * 3_600_000);
  fixture.detectChanges();
  expect(element.textContent).toBe('');
});

it.each([
  ['an offer that is over', '2026-05-01T11:59:00Z', true],
  ['no end', undefined, true],
  ['no timer wanted', '2026-05-02T00:00:00Z', false],
])('shows nothing for %s', (_, endDate, showTimer) => {
  expect((show(endDate, showTimer).nativeElement as HTMLElement).textContent).toBe('');
});

it('counts to the end of the day that the offer names, west of the server too', () => {
  vi.stubEnv('TZ', 'America/Lima');
  const element = show('2026-05-02T00:00:00Z').nativeElement as HTMLElement;
  // The end is 23:59:59 on 2 May in Lima, which is 04:59:59 UTC on 3 May and so 40:59:59 after the
  // fixed noon.
  expect(digits(element)).toBe('40:59:59');
  vi.unstubAllEnvs();
});
