/*
 * Checks that each way of writing a span gives seconds, and that unreadable input gives zero.
 */
import { secondsOf } from './time-span';

// Two parts are hours and minutes: "02:30" is 2 * 3600 + 30 * 60 = 9000.
it.each([
  ['00:01:30', 90],
  ['1.00:00:00', 86_400],
  ['02:30', 9_000],
  ['P1DT2H', 93_600],
  ['PT45S', 45],
  [90_000, 90],
  [undefined, 0],
  ['soon', 0],
])('reads "%s" as %i seconds', (span, seconds) => expect(secondsOf(span)).toBe(seconds));
