/*
 * Writes the days and periods of promotions and counts how many days are left.
 */
import { Service } from '@angular/core';
import { differenceInCalendarDays } from 'date-fns';
import { readDay, today, writeDay } from '#app/core/dates/date-reading';
import { injectTexts } from '#app/core/language/texts';

/** How promotions write their days. */
@Service()
export class TrackingDates {
  private readonly textOf = injectTexts();

  day(date?: string): string {
    return writeDay(date, 'd MMM yyyy');
  }

  period(start: string, end: string): string {
    // A shared year is written once, at the end: "5 Mar – 10 Apr 2024", but "5 Dec 2023 – 10 Jan
    // 2024".
    const isOneYear = writeDay(start, 'y') === writeDay(end, 'y');
    return `${writeDay(start, isOneYear ? 'd MMM' : 'd MMM yyyy')} – ${this.day(end)}`;
  }

  endsIn(days = 0): string {
    return this.textOf('shared.promotion-mechanics.ends-in', { count: Math.max(0, days) });
  }

  /** None are left on the last day, nor once it has passed. */
  endsOn(end?: string): string {
    const last = readDay(end);
    // Calendar days leave out the time: late on the 4th, an end on the 6th still gives 2.
    return this.endsIn(last ? differenceInCalendarDays(last, today()) : 0);
  }
}
