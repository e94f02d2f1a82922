import {
  booleanAttribute,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  untracked,
} from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { endOfDay, startOfDay, subMonths } from 'date-fns';
import type { NameValueOption } from '#app/core/filters/name-value-option';
import { CalendarHelperService } from '#app/core/language/calendar-helper-service';
import { ButtonComponent } from '#app/ui/button/button';
import { NxCalendarComponent } from '#app/ui/calendar/calendar';
import type { DateRange } from '#app/ui/calendar/date-range';
import { ModalComponent } from '#app/ui/modals/modal/modal';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { SelectComponent } from '#app/ui/select/select';
import { selectMonthsKept } from '../default-search-criteria';
import { BadgedButton } from './badged-button';
import { countFilters, FilterChoice, isSamePeriod, isUsual, PeriodCriteria, rangeOf } from './filter-choice';

/**
 * Narrows a list of orders by period and by what the page offers. On wide screens the most important choices
 * stand in the bar and apply at once; everything else waits in the dialog until it is applied.
 */
@Component({
  selector: 'kav-order-filters',
  imports: [
    BadgedButton,
    ButtonComponent,
    ModalComponent,
    NxCalendarComponent,
    SelectComponent,
    TranslatePipe,
  ],
  templateUrl: './order-filters.html',
  styleUrl: './order-filters.css',
})
export class OrderFilters<Criteria extends PeriodCriteria> {
  private readonly monthsKept = inject(Store).selectSignal(selectMonthsKept);

  readonly criteria = input.required<Criteria>();
  readonly defaults = input.required<Criteria>();
  readonly choices = input.required<readonly FilterChoice<Criteria>[]>();
  readonly pageName = input('');
  /** The list holds other things than orders, which are never put into the archive. */
  readonly reachesBack = input(false, { transform: booleanAttribute });
  /** Also when the dialog was applied without a change. */
  readonly changed = output<Criteria>();

  protected readonly isWide = inject(ScreenDimensionService).upLg;
  protected readonly locale = inject(CalendarHelperService).getLocale();
  protected readonly isOpen = signal(false);
  /** What is chosen in the dialog and not applied yet. The list below may renew itself meanwhile. */
  protected readonly pending = linkedSignal({
    source: this.isOpen,
    computation: () => untracked(this.criteria),
  });

  protected readonly period = computed(() => rangeOf(this.criteria()));
  protected readonly pendingPeriod = computed(() => rangeOf(this.pending()));

  protected readonly inBar = computed(() => this.choices().filter(({ isInBar }) => isInBar));
  protected readonly inDialog = computed(() =>
    this.choices().filter(({ isInBar }) => !isInBar || !this.isWide()),
  );
  protected readonly count = computed(() => countFilters(this.choices(), this.criteria(), this.defaults()));
  protected readonly isDefault = computed(() => isUsual(this.choices(), this.pending(), this.defaults()));
  protected readonly minDate = computed(() => {
    const months = this.reachesBack() ? Infinity : this.monthsKept();
    return months === Infinity ? undefined : subMonths(new Date(), months);
  });

  protected chosenIn(choice: FilterChoice<Criteria>, criteria: Criteria): NameValueOption | undefined {
    return choice.items.find(({ value }) => value === choice.read(criteria));
  }

  protected withPeriod(criteria: Criteria, range: DateRange): Criteria {
    if (isSamePeriod(range, rangeOf(criteria))) return criteria;
    return {
      ...criteria,
      startDate: startOfDay(range.fromDate).toISOString(),
      endDate: endOfDay(range.toDate).toISOString(),
    };
  }

  /** The calendar also tells the days that were chosen before. */
  protected applyPeriod(range: DateRange): void {
    const criteria = this.withPeriod(this.criteria(), range);
    if (criteria !== this.criteria()) this.changed.emit(criteria);
  }

  protected apply(): void {
    const chosen = this.pending();
    this.isOpen.set(false);
    this.changed.emit(chosen);
  }
}
