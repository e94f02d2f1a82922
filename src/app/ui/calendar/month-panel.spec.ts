/*
 * Checks that the rows of a month begin and end on the right days and that their number follows
 * the month and the first weekday.
 */
import { format } from 'date-fns';
import { createMonth } from './month-panel';

// February 2021 fills Monday to Sunday exactly four times. December 2024 begins on a Sunday, so it
// needs six rows from Monday but five from Sunday.
it.each([
  ['four whole weeks', new Date(2021, 1, 1), 1, ['01-02 28-02', 4]],
  ['six rows', new Date(2024, 11, 1), 1, ['25-11 05-01', 6]],
  ['weeks from Sunday', new Date(2024, 11, 1), 0, ['01-12 04-01', 5]],
])('builds a month of %s', (_, month, firstDayOfWeek, expected) => {
  const weeks = createMonth(month, firstDayOfWeek);
  const ends = [weeks[0]?.days[0], weeks.at(-1)?.days[6]].map((day) => format(day?.date ?? 0, 'dd-MM'));
  expect([ends.join(' '), weeks.length]).toEqual(expected);
});
