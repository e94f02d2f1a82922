/*
 * Moves a day on to a Monday and writes dates for the analytics, where a missing or invalid date
 * is logged and gives undefined.
 */
import { Service } from '@angular/core';
import { format, isMonday, isValid, nextMonday } from 'date-fns';

@Service()
export class DateService {
  /** The Monday on or after a day. */
  getNextMondayDate(date: Date): Date {
    // nextMonday would move a Monday on by a whole week, so a Monday is returned as it is.
    return isMonday(date) ? date : nextMonday(date);
  }

  toAnalyticsDateFormat(date: Date | null | undefined): string | undefined {
    if (date && isValid(date)) return format(date, 'MM-dd-yyyy');
    console.error('A date for the analytics is missing');
    return undefined;
  }
}
