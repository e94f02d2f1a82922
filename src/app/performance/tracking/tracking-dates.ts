import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { differenceInCalendarDays } from 'date-fns';
import { readDay, today, writeDay } from '#app/core/dates/date-reading';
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

  /** None are left on the last day, nor once it has passed. */
  endsOn(end?: string): string {
    const last = readDay(end);
    return this.endsIn(last ? differenceInCalendarDays(last, today()) : 0);
  }

  private month(): string {
    return this.language() === 'vi-VN' ? 'MMMM' : 'MMM';
  }
}
