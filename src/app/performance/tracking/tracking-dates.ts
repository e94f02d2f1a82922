import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { differenceInCalendarDays } from 'date-fns';
import { isDayOnly, writeDay } from '#app/core/dates/date-reading';
import { injectTexts } from '#app/core/language/texts';
import { selectCurrentLanguageCode } from '#app/core/settings/selectors';

/** How promotions write their days. Vietnamese has no short names of months. */
@Service()
export class TrackingDates {
  private readonly language = inject(Store).selectSignal(selectCurrentLanguageCode);
  private readonly textOf = injectTexts();

  day(date = ''): string {
    return writeDay(date, `dd ${this.month()} yyyy`);
  }

  period(start: string, end: string): string {
    return `${writeDay(start, `dd ${this.month()}`)} - ${this.day(end)}`;
  }

  endsIn(days = 0): string {
    return this.textOf('shared.promotion-mechanics.ends-in', { count: Math.max(0, days) });
  }

  private month(): string {
    return this.language() === 'vi-VN' ? 'MMMM' : 'MMM';
  }
}

/** Until a day, which ends where the server says; none are left once it has passed. */
export function daysLeft(end: string, now = new Date()): number {
  const last = isDayOnly(end) ? new Date(end.slice(0, 10) + 'T00:00:00') : new Date(end);
  return Math.max(0, differenceInCalendarDays(last, now));
}
