/*
 * Checks start and end of a window of 45 minutes in several languages of the page, also past noon
 * and midnight.
 */
import { arrivalWindow } from './arrival';

// The language stands on the shared document and would reach later tests.
afterEach(() => document.documentElement.removeAttribute('lang'));

it.each([
  ['en', '2026-05-04T13:07:00', '01:07 PM', '01:52 PM'],
  ['en', '2026-05-04T23:30:00', '11:30 PM', '00:15 AM'],
  ['en', '2026-05-04T12:30:00', '12:30 PM', '01:15 PM'],
  ['hu', '2026-05-04T12:30:00', '12:30', '13:15'],
  ['rw', '2026-05-04T00:07:00', '00:07', '00:52'],
  ['ar', '2026-05-04T13:07:00', '13:07', '13:52'],
])('writes in %s when the truck of %s comes', (language, estimate, from, to) => {
  document.documentElement.lang = language;
  const { from: start, to: end } = arrivalWindow(estimate);
  // Times are written with a non-breaking space, which would be hard to see in the table.
  expect([start, end]).toEqual([from, to].map((time) => time.replace(' ', '\u00a0')));
});
