import { Service } from '@angular/core';
import { format, isEqual, startOfDay } from 'date-fns';
import { injectTexts } from '#app/core/language/texts';
import { countryDayInNumbers } from '#app/core/settings/date-pattern';
import { DateInput, universalDay, weekAround, writeDay, writeLocal } from './date-reading';
import { toLocalIsoString } from './month-range-helpers';
import { toUnicodePattern } from './server-pattern';

/** The date texts of orders, deliveries, loyalty and promotions: one form for each use. */
@Service()
export class DateFormatParserService {
  private readonly textOf = injectTexts();
  private readonly dayPattern = countryDayInNumbers();

  parseDateFormatForDateLibrary(serverFormat: string): string {
    return toUnicodePattern(serverFormat);
  }

  parseDateFormatForDatePipe(serverFormat: string): string {
    return toUnicodePattern(serverFormat);
  }

  /** The day and time on the user's clock, marked as universal time: the server keeps them as they stand. */
  getFormattedDeliveryDate(date: Date): string {
    // Where summer time begins at midnight, that day begins at one.
    const isDay = isEqual(date, startOfDay(date));
    return isDay ? format(date, "yyyy-MM-dd'T00:00:00.000Z'") : `${toLocalIsoString(date)}Z`;
  }

  /** The week with its year, which writes only the first week with two digits. */
  weekFormat(date: DateInput): string {
    const week = writeDay(date, 'I');
    if (!week) return '';
    return this.textOf('shared.week-calendar.week-of-year', {
      week: week === '1' ? '01' : week,
      year: writeDay(date, 'RRRR'),
    });
  }

  /** The week that a universal clock shows. */
  weekDays(date: DateInput): string {
    return this.weekFormat(universalDay(date));
  }

  weekSpan(date: DateInput): string {
    return weekAround(date)
      .map((day) => writeDay(day, this.dayPattern()))
      .join(' – ');
  }

  exportWeekDays(date: DateInput): string {
    return `${this.textOf('shared.week-calendar.week')} ${writeDay(date, 'I-RRRR')}`;
  }

  dateFormat(date: DateInput): string {
    return writeDay(date, `EEE, ${this.dayPattern()}`);
  }

  dateFormatOrderDetails(date: DateInput): string {
    return writeDay(date, 'EEE, dd-MM-yyyy');
  }

  getDate(date: DateInput): string {
    return writeLocal(date, this.dayPattern());
  }

  getTime(date: DateInput): string {
    return writeLocal(date, 'HH:mm');
  }

  dateFormatLoyalty(date: DateInput): string {
    return writeDay(date, 'dd-MMMM-yyyy');
  }

  dateFormatStoreMOU(date: DateInput): string {
    return writeDay(date, 'yyyy-MM-dd');
  }

  dateFormatMOU(date: DateInput): string {
    return writeDay(date, 'II, RRRR');
  }

  dateFormatForPromotionMechanicsHistory(date: DateInput): string {
    return writeDay(date, 'dd MMM yyyy');
  }

  dateFormatForProgramDetails(date: DateInput): string {
    return writeDay(date, 'yyyy-MM-dd');
  }
}
