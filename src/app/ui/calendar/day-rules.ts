import { booleanAttribute, Directive, input } from '@angular/core';
import { addDays, isAfter, isBefore, isSameDay, startOfDay } from 'date-fns';

const twoMonths = 62;

/** Which days a date picker offers. */
@Directive()
export class DayRules {
  readonly minDate = input<Date | null>();
  readonly maxDate = input<Date | null>();
  readonly disabledDates = input<readonly Date[]>([]);
  /** Weekdays; 0 is Sunday. */
  readonly disabledDays = input<readonly number[]>([]);
  /** The only days on offer, when given. */
  readonly availableDates = input<readonly Date[] | null>();
  /** The calendar asks it with a day at 00:00 local time. */
  readonly isDayDisabledCallback = input<(day: Date) => boolean>();
  readonly showOtherMonths = input(true);
  /** Makes the neighbouring months' days in the first and last row more than decoration. */
  readonly selectOtherMonths = input(false, { transform: booleanAttribute });

  isSelectable(date: Date): boolean {
    const day = startOfDay(date);
    const isSame = (other: Date) => isSameDay(other, day);
    const [minDate, maxDate] = [this.minDate(), this.maxDate()];
    return !(
      (minDate && isBefore(day, startOfDay(minDate))) ||
      (maxDate && isAfter(day, maxDate)) ||
      this.disabledDates().some(isSame) ||
      this.disabledDays().includes(day.getDay()) ||
      this.availableDates()?.some(isSame) === false ||
      this.isDayDisabledCallback()?.(day)
    );
  }

  /** Today, or the next day on offer, which at the end of a month is often one of the month after. */
  nextSelectable(): Date {
    const today = new Date();
    const days = Array.from({ length: twoMonths }, (_, index) => addDays(today, index));
    return days.find((day) => this.isSelectable(day)) ?? today;
  }

  /** The bounds may carry a time of day, which then holds on their own days. */
  keepInBounds(date: Date): Date {
    const [minDate, maxDate] = [this.minDate(), this.maxDate()];
    if (minDate && isBefore(date, minDate)) return minDate;
    return maxDate && isAfter(date, maxDate) ? maxDate : date;
  }
}
