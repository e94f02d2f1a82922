/*
 * Runs searchForDay on typed and written days, with pairs that differ in a dot or a leading digit.
 */
import { searchForDay } from './day-search';

it.each([
  ['5.1', '05.01.2027', true],
  ['05.01', '05.01.2027', true],
  ['5.1', '15.01.2027', false],
  ['5 jan', 'Tue 5 Jan 2027', true],
  ['31.', '31.12.2026', true],
  ['31', '31.12.2026', false],
])('finds by "%s" the day %s: %s', (typed, written, isFound) =>
  expect(searchForDay(typed)(written)).toBe(isFound),
);
