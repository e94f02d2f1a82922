import { computed, Directive, input, linkedSignal, signal } from '@angular/core';
import { differenceInCalendarDays, isSameDay, startOfDay } from 'date-fns';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import type { SelectionMode } from './calendar-format';
import { DateRange, DateValue, readDate } from './date-range';

export type RangeEnd = 'From' | 'To';

/** The days that are chosen in a date picker, and what one more picked day makes of them. */
@Directive()
export class CalendarSelection {
  readonly selectionMode = input<SelectionMode>('single');
  readonly selectedDate = input<DateValue | null>();
  /** While it is absent, as when a screen still loads, the present range stays. */
  readonly dateRange = input<Record<keyof DateRange, DateValue> | null>();
  /** A week is picked as a whole and stands for its first day. */
  readonly unit = input<'day' | 'week'>('day');
  /** Only when several days can be picked. */
  readonly maxDateCount = input<number>();

  private readonly hasFieldForEachDate = injectCountryRules().hasFieldForEachDate;
  readonly isRange = computed(() => this.selectionMode() === 'range');
  /** Start and end are two fields, and each opens the calendar for its own end. */
  readonly hasTwoFields = computed(() => this.hasFieldForEachDate && this.isRange());
  readonly dateTypeSelected = signal<RangeEnd>('From');

  /** A new object with the days of before is no news, which would undo what is being picked. */
  private readonly givenRange = computed(
    () => {
      const range = this.dateRange();
      return range ? [readDate(range.fromDate), readDate(range.toDate)] : null;
    },
    { equal: (a, b) => String(a?.map(Number)) === String(b?.map(Number)) },
  );

  /** One day, start and end, or as many as were picked. */
  private readonly chosen = linkedSignal<unknown, readonly Date[]>({
    source: this.givenRange,
    computation: (_, previous) => {
      const date = this.selectedDate();
      if (!this.isRange()) return date ? [startOfDay(readDate(date))] : [];
      return this.givenRange() ?? previous?.value ?? [];
    },
  });
  readonly days = this.chosen.asReadonly();
  /** The end that stays while only a new start has been picked. */
  private readonly lastEnd = signal<Date | undefined>(undefined);

  /** What stands for a missing end: the start itself, or with two fields the end so far, else now. */
  readonly missingEnd = computed(() => {
    const [start, end] = this.days();
    if (!start || end) return undefined;
    const candidates = this.hasTwoFields() ? [this.lastEnd(), new Date()] : [];
    return candidates.find((date) => date && date >= start) ?? start;
  });

  choose(days: readonly Date[]): void {
    this.lastEnd.update((lastEnd) => this.days()[1] ?? lastEnd);
    this.chosen.set(days);
  }

  /** The chosen days after one more was picked. */
  after(day: Date): readonly Date[] {
    const days = this.days();
    switch (this.selectionMode()) {
      case 'single':
        return [day];
      case 'range':
        return this.dateRangeFunction(days, day);
      case 'multiple': {
        const others = days.filter((other) => !isSameDay(other, day));
        const isFull = others.length === days.length && days.length >= (this.maxDateCount() ?? Infinity);
        return isFull ? days : others.length < days.length ? others : [...days, day];
      }
    }
  }

  private dateRangeFunction([start, end]: readonly Date[], day: Date): readonly Date[] {
    const isEnd = !end || (this.hasTwoFields() && this.dateTypeSelected() === 'To');
    if (!start || !isEnd) return [day];
    if (day >= startOfDay(start)) return [start, day];
    return this.dateTypeSelected() === 'To' ? [start] : [day];
  }

  isSelected(day: Date): boolean {
    const length = this.unit() === 'week' ? 7 : 1;
    return this.days().some((chosen) => {
      const distance = differenceInCalendarDays(day, chosen);
      return distance >= 0 && distance < length;
    });
  }
}
