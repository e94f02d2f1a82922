import { addDays, Day, eachWeekOfInterval, endOfMonth, isSameMonth } from 'date-fns';

export interface DateCell {
  date: Date;
  /** One of the neighbouring months' days, which fill the first and the last row. */
  otherMonth: boolean;
}

interface WeekRow {
  start: Date;
  days: DateCell[];
}

/** The rows of a month, four to six, each a whole week. */
export const createMonth = (month: Date, firstDayOfWeek: number): WeekRow[] =>
  eachWeekOfInterval({ start: month, end: endOfMonth(month) }, { weekStartsOn: firstDayOfWeek as Day }).map(
    (start) => ({
      start,
      days: Array.from({ length: 7 }, (_, index) => {
        const date = addDays(start, index);
        return { date, otherMonth: !isSameMonth(date, month) };
      }),
    }),
  );

/** Seven names, beginning with the first day of the week. */
export const createWeekDays = (names: readonly string[], firstDayOfWeek: number): string[] => [
  ...names.slice(firstDayOfWeek),
  ...names.slice(0, firstDayOfWeek),
];
