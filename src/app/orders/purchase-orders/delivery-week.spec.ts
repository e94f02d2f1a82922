/*
 * Checks that the week runs on from Monday to Sunday over New Year, as from 28 December 2020 to 3
 * January 2021.
 */
import { weekAround } from './delivery-week';

it.each([
  ['2020-12-31T00:00:00Z', new Date(2020, 11, 28), new Date(2021, 0, 3)],
  ['2024-12-30T00:00:00Z', new Date(2024, 11, 30), new Date(2025, 0, 5)],
])('finds the week around %s also where the year ends within it', (date, monday, sunday) => {
  expect(weekAround(date)).toEqual([monday, sunday]);
});
