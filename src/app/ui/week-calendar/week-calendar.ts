import { booleanAttribute, Component, computed, inject, input, OnInit, output, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { addDays, format, startOfISOWeek } from 'date-fns';
import { filter } from 'rxjs';
import { selectContactOutlet } from '#app/core/auth-state/selectors';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { DateFormatParserService } from '#app/core/dates/date-format-parser-service';
import { today } from '#app/core/dates/date-reading';
import { DateService } from '#app/core/dates/date-service';
import type { CalendarLocale } from '#app/core/language/calendar-locale';
import { injectTexts } from '#app/core/language/texts';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { NxCalendarComponent } from '#app/ui/calendar/calendar';
import { DeliveryWeekExchange } from './delivery-week-exchange';
import { checkPrefferedDeliveryDate, proposeWeek } from './delivery-week';

/**
 * The date picker for deliveries that are asked for by the week. It proposes the first week that can still be
 * ordered for, and reports that one at once; a week is known by its Monday.
 */
@Component({
  selector: 'kav-week-calendar',
  imports: [NxCalendarComponent],
  template: `<kav-nx-calendar
    unit="week"
    [ariaLabelledBy]="ariaLabelledBy()"
    [defaultDate]="defaultDate()"
    [disabled]="disabled()"
    [locale]="weeklyLocale()"
    [minDate]="minDate()"
    [pageName]="pageName()"
    [readonlyInput]="true"
    [required]="isRequired()"
    [selectOtherMonths]="true"
    [selectedDate]="selectedWeek()"
    [textOf]="weekOf"
    (onSelect)="select($event)"
  />`,
})
export class WeekCalendarComponent implements OnInit {
  private readonly dateFormatParserService = inject(DateFormatParserService);
  private readonly dateService = inject(DateService);
  private readonly exchange = inject(DeliveryWeekExchange);
  private readonly setsWeeksForOutlets = injectCountryRules().setsWeeksForOutlets;
  private readonly store = inject(Store);
  private readonly storeSettings = this.store.selectSignal(selectStoreSettings);
  private readonly outlet = this.store.selectSignal(selectContactOutlet);

  readonly locale = input.required<CalendarLocale>();
  readonly isRequired = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly pageName = input('');
  readonly ariaLabelledBy = input<string>();
  /** What the customer has chosen before. While it can still be ordered for, no other week is proposed over it. */
  readonly selectedDateOfWeek = input<Date | null>();
  /** Offers the weeks after this day. Without it they are those that can still be ordered for. */
  readonly from = input<Date>();
  /** The Monday of the chosen week. */
  readonly onSelect = output<Date>();

  protected readonly weeklyLocale = computed(() => ({ ...this.locale(), firstDayOfWeek: 1 }));
  protected readonly minDate = computed(() =>
    this.dateService.getNextMondayDate(this.from() ?? addDays(today(), this.blockedDays())),
  );
  protected readonly defaultDate = signal<Date | undefined>(undefined);
  protected readonly selectedWeek = signal<Date | undefined>(undefined);

  private readonly text = injectTexts();
  protected readonly weekOf = (monday: Date): string =>
    this.text('shared.week-calendar.week-of-year', {
      week: format(monday, 'II'),
      year: format(monday, 'RRRR'),
    });

  constructor() {
    this.exchange.dataDateUpdate$
      .pipe(filter(Boolean), takeUntilDestroyed())
      .subscribe(() => this.proposeWeek());
  }

  ngOnInit(): void {
    const monday = this.proposeWeek();
    this.exchange.setDataDate(this.dateFormatParserService.getFormattedDeliveryDate(monday));
    const chosen = this.selectedDateOfWeek();
    // The server may name any day of the week.
    const week = chosen && startOfISOWeek(chosen);
    if (week && week >= this.minDate()) this.selectedWeek.set(week);
    else this.onSelect.emit(monday);
  }

  protected select(monday: Date): void {
    this.selectedWeek.set(monday);
    this.onSelect.emit(monday);
  }

  private proposeWeek(): Date {
    const monday = proposeWeek(new Date(), this.blockedDays());
    this.defaultDate.set(monday);
    this.selectedWeek.set(monday);
    return monday;
  }

  /** Deliveries can't be asked for so many days from now on. */
  private blockedDays(): number {
    const settings = this.storeSettings();
    if (!settings?.preferredDeliveryDateAsWeekOnCheckoutPage) return 0;
    const weeks = settings.preferredDeliveryWeekStartsAfterWeeksOnCheckoutPage ?? 0;
    if (!this.setsWeeksForOutlets) return 7 * weeks;
    const ownWeeks = this.outlet()?.overridePreferredDeliveryWeekStartsAfterWeeks;
    return 7 * (ownWeeks || weeks) + checkPrefferedDeliveryDate(new Date());
  }
}
