/*
 * Holds what the panel shows: days, a list of months or a list of years. The shown months follow
 * from one signal, the first month, and the keyboard's day follows from those months. Opening sets
 * both from the selection and the day rules; the arrows and the lists then move the first month or
 * the offered years.
 */
import {
  booleanAttribute,
  computed,
  Directive,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  untracked,
} from '@angular/core';
import { addMonths, isSameMonth, setMonth, setYear, startOfMonth } from 'date-fns';
import { CalendarSelection } from './calendar-selection';
import { DayRules } from './day-rules';

type CalendarView = 'date' | 'month' | 'year';

const yearsFrom = (first: number, count: number): number[] =>
  Array.from({ length: count }, (_, index) => first + index);

/** Which months, or which list of months or years, a date picker's panel shows. */
@Directive()
export class CalendarNavigation {
  private readonly rules = inject(DayRules);
  private readonly selection = inject(CalendarSelection);

  /** The panel opens with this day's month, whatever is chosen. */
  readonly defaultDate = input<Date | null>();
  readonly view = input<'date' | 'month'>('date');
  readonly numberOfMonths = input(1);
  /** "2020:2025" offers these years at first. */
  readonly yearRange = input<string>();
  readonly monthNavigator = input(false, { transform: booleanAttribute });
  /** The months count from 1. */
  readonly onMonthChange = output<{ month: number; year: number }>();

  readonly currentView = linkedSignal<CalendarView>(() => this.view());
  /**
   * Untracked, so that only a new defaultDate moves the panel by itself; a change in what is
   * selectable must not turn the page under the user.
   */
  private readonly firstMonth = linkedSignal(() =>
    startOfMonth(this.defaultDate() ?? untracked(() => this.rules.nextSelectable())),
  );
  readonly months = computed(() =>
    Array.from({ length: this.numberOfMonths() }, (_, index) => addMonths(this.firstMonth(), index)),
  );
  /** The month whose title opened a list. */
  readonly titleMonth = linkedSignal(() => this.firstMonth());
  readonly yearOptions = signal<number[]>([]);
  /**
   * Stays true until a year is picked, and decides where the list of years begins.
   */
  private isOpenedFirstTime = true;

  /** The day that the keyboard stands on. */
  readonly activeDay = linkedSignal<readonly Date[], Date>({
    source: this.months,
    // Keeps the present day while it is still shown, else takes today, else the first of the first
    // month.
    computation: (_, previous) =>
      [previous?.value, new Date()].find((day) => day && this.isShown(day)) ?? this.firstMonth(),
  });

  open(): void {
    const { hasTwoFields, dateTypeSelected, days, selectionMode } = this.selection;
    const [start, end] = days();
    // With two fields, each opens at its own end. If that end is not chosen yet, the choice below
    // goes on to defaultDate and then to the next selectable day.
    const ownEnd = hasTwoFields() ? (dateTypeSelected() === 'From' ? start : end) : undefined;
    const chosen = selectionMode() === 'single' ? start : undefined;
    const day = ownEnd ?? this.defaultDate() ?? chosen ?? this.rules.nextSelectable();
    this.firstMonth.set(startOfMonth(day));
    // Must follow the line above, because isShown looks at the months that firstMonth has just
    // set.
    this.activeDay.set([...days(), new Date()].find((date) => this.isShown(date)) ?? this.firstMonth());
  }

  close(): void {
    this.currentView.set('date');
  }

  /** One step of the arrows: a month, or nine years of the list. */
  step(direction: 1 | -1): void {
    if (this.currentView() === 'date') {
      this.showMonth(addMonths(this.firstMonth(), direction));
    } else {
      const years = this.yearOptions();
      // From a list of 2018 to 2027, forward gives 2028 to 2036 and back gives 2009 to 2017, so no
      // year is repeated or skipped.
      const first = direction === 1 ? (years.at(-1) ?? 0) + 1 : (years[0] ?? 0) - 9;
      this.yearOptions.set(yearsFrom(first, 9));
    }
  }

  goTo(day: Date): void {
    if (!this.isShown(day)) this.showMonth(startOfMonth(day));
    this.activeDay.set(day);
  }

  createMonthWiseViews(month: Date): void {
    this.titleMonth.set(month);
    this.currentView.set('month');
  }

  onSelectMonth(month: number): void {
    this.currentView.set('date');
    // The month counts from 0 here. It takes its year from the title that was clicked and becomes
    // the first one shown, even if that title belonged to a later month.
    this.showMonth(setMonth(this.titleMonth(), month));
  }

  createYearWiseViews(month: Date): void {
    const year = month.getFullYear();
    const [first, last] = (this.yearRange() ?? '').split(':').map(Number);
    this.titleMonth.set(month);
    this.currentView.set('year');
    // "2020:2025" gives six years, both ends included. Without a range, 2027 gives 2018 to 2027 at
    // first, and 2027 to 2036 once a year has been picked.
    if (first && last) this.yearOptions.set(yearsFrom(first, last - first + 1));
    else this.yearOptions.set(yearsFrom(this.isOpenedFirstTime ? year - 9 : year, 10));
  }

  onSelectYear(year: number): void {
    this.isOpenedFirstTime = false;
    this.currentView.set('date');
    this.firstMonth.set(setYear(this.titleMonth(), year));
  }

  private showMonth(month: Date): void {
    this.firstMonth.set(month);
    this.onMonthChange.emit({ month: month.getMonth() + 1, year: month.getFullYear() });
  }

  private isShown(day: Date): boolean {
    return this.months().some((month) => isSameMonth(month, day));
  }
}
