import { parseISO, subMonths, toDate } from 'date-fns';
import { today, tonight } from '#app/core/dates/date-reading';

/** The period of a list. Its owner sets the times of day, if it needs any. */
export interface DateRange {
  fromDate: Date;
  toDate: Date;
}

/** So many months until now. Ask at each reading: a page may stay open overnight. */
export const lastMonths = (months: number): DateRange => ({
  fromDate: subMonths(today(), months),
  toDate: tonight(),
});

/** Texts are ISO 8601; one without a time is a local day. */
export type DateValue = Date | string | number;

export const readDate = (value: DateValue): Date =>
  typeof value === 'string' ? parseISO(value) : toDate(value);
