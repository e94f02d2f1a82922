import { parseISO, toDate } from 'date-fns';

/** The period of a list. Its owner sets the times of day, if it needs any. */
export interface DateRange {
  fromDate: Date;
  toDate: Date;
}

/** Texts are ISO 8601; one without a time is a local day. */
export type DateValue = Date | string | number;

export const readDate = (value: DateValue): Date =>
  typeof value === 'string' ? parseISO(value) : toDate(value);
