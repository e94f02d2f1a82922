/*
 * Supplies the title row of a month with its date, its step arrows and the look of its labels. It
 * keeps no state of its own: the current view belongs to the shared `CalendarNavigation`, and the
 * classes and arrows follow from it as computed values.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { withModifiers } from '#app/ui/bem';
import { Icon } from '#app/ui/icon/icon';
import { CalendarFormat } from '../calendar-format';
import { CalendarNavigation } from '../calendar-navigation';

/** Names month and year, each the way to its list, between the arrows. */
@Component({
  selector: 'kav-calendar-header',
  imports: [Icon, TranslatePipe],
  templateUrl: './calendar-header.html',
})
export class CalendarHeader {
  protected readonly navigation = inject(CalendarNavigation);
  protected readonly locale = inject(CalendarFormat).locale;

  readonly month = input.required<Date>();
  readonly isFirst = input.required<boolean>();
  readonly isLast = input.required<boolean>();

  private readonly view = this.navigation.currentView;
  /**
   * The list of months has nothing to step through, since it shows all of them at once.
   */
  protected readonly hasArrows = computed(() => this.view() !== 'month');
  /**
   * In the list of years a step is named after years, in the view of days after a month.
   */
  protected readonly stepName = computed(() => (this.view() === 'year' ? 'years' : 'month'));
  /**
   * The label is highlighted while its own list is open.
   */
  protected readonly monthClasses = computed(() =>
    withModifiers('nx-calendar__month-label', { highlight: this.view() === 'month' }),
  );
  protected readonly yearClasses = computed(() =>
    withModifiers('nx-calendar__year-label', { highlight: this.view() === 'year' }),
  );
}
