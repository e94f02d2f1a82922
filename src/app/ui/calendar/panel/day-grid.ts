/*
 * Turns one month into rows of cells that the template can show without further questions. The
 * days come from `createMonth`; rules, selection, navigation and format are shared with the rest
 * of the calendar, and each cell combines their answers. As all this is computed from signals, a
 * new selection or active day rebuilds the cells by itself. When whole weeks are picked, every
 * cell of a row stands for the first day of that row.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { getISOWeek, isSameDay, isToday, startOfDay } from 'date-fns';
import { withModifiers } from '#app/ui/bem';
import { CalendarFormat } from '../calendar-format';
import { CalendarNavigation } from '../calendar-navigation';
import { CalendarSelection } from '../calendar-selection';
import { DayRules } from '../day-rules';
import { createMonth, createWeekDays, DateCell } from '../month-panel';

/** One month as a table of days, one of which takes the keyboard. */
@Component({
  selector: 'kav-day-grid',
  imports: [TranslatePipe],
  templateUrl: './day-grid.html',
})
export class DayGrid {
  private readonly navigation = inject(CalendarNavigation);
  private readonly rules = inject(DayRules);
  private readonly selection = inject(CalendarSelection);
  private readonly format = inject(CalendarFormat);
  private readonly locale = this.format.locale;

  readonly month = input.required<Date>();
  /** The day that was clicked; of a week its first. */
  readonly pick = output<Date>();

  protected readonly picksWeeks = computed(() => this.selection.unit() === 'week');
  /**
   * Names and rows start from the same `firstDayOfWeek`, which keeps each name above its own
   * column.
   */
  protected readonly weekDays = computed(() => {
    const { dayNamesShort, firstDayOfWeek } = this.locale();
    return createWeekDays(dayNamesShort, firstDayOfWeek);
  });
  protected readonly weeks = computed(() =>
    createMonth(this.month(), this.locale().firstDayOfWeek).map(({ start, days }) => ({
      number: getISOWeek(start),
      days: days.map((cell) => this.describe(cell, this.picksWeeks() ? start : cell.date)),
    })),
  );

  /**
   * `date` is what the cell shows, `picked` what a click on it stands for. A day of a neighbouring
   * month is never active, so with several months on show the same day doesn't take the keyboard
   * twice.
   */
  private describe({ date, otherMonth }: DateCell, picked: Date) {
    // Decoration can be neither selected nor picked, even where the same day is chosen in its own
    // month.
    const isDecoration = otherMonth && !this.rules.selectOtherMonths();
    const isSelected = !isDecoration && this.selection.isSelected(date);
    // The rules are asked about the day that would be picked, so in week mode a whole row is on
    // offer or not, depending on its first day.
    const isPickable = !isDecoration && this.rules.isSelectable(picked);
    const today = isToday(date);
    // NaN stands for no date: `isSameDay` compares it as an invalid date and gives false.
    const setg = this.selection.hasTwoFields() && isSameDay(date, this.selection.missingEnd() ?? NaN);
    return {
      date,
      picked,
      today,
      isSelected,
      isPickable,
      isDecoration,
      isHidden: otherMonth && !this.rules.showOtherMonths(),
      isActive: !otherMonth && isSameDay(date, this.navigation.activeDay()),
      label: this.format.describe(date),
      cellClasses: withModifiers('nx-calendar__td', this.placeInRange(date), { otherMonth }),
      classes: withModifiers('nx-calendar__date-elem', {
        highlight: isSelected,
        disabled: !isPickable,
        today,
        setg,
      }),
    };
  }

  /** A range of one day has neither start nor end. */
  private placeInRange(day: Date): string {
    const [start, end] = this.selection.days();
    // The same empty answer holds outside range mode and while one of the ends is still open.
    if (!this.selection.isRange() || !start || !end || isSameDay(start, end)) return '';
    // Cells lie at midnight while the start may carry a time. With a start on 5 March 14:30, the
    // cell of 5 March would come before it without `startOfDay`. The end needs no such step, since
    // midnight of its own day is not after it.
    if (day < startOfDay(start) || day > end) return '';
    // From 5 to 8 March, the 5th is "startDate", the 8th "endDate", and the 6th and 7th are
    // "currentDay".
    return isSameDay(day, start) ? 'startDate' : isSameDay(day, end) ? 'endDate' : 'currentDay';
  }
}
