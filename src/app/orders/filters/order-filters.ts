/*
 * Edits a copy of the search criteria and reports the result to the parent, which owns them. The
 * helpers that set a period or status return new criteria instead of changing those they get, so
 * they serve the applied criteria as well as the pending ones. Whatever is chosen leaves through
 * one method, which closes the dialog and emits only when something differs.
 */
import { Component, computed, inject, input, linkedSignal, output, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe, TranslateService } from '@ngx-translate/core';
import { endOfDay, isSameDay, parseISO, startOfDay, subMonths } from 'date-fns';
import type { OrderSearchCriteria } from '#app/api/orders/types';
import { CalendarHelperService } from '#app/core/language/calendar-helper-service';
import { selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import { OrderStatusesTranslateService, type StatusOption } from '#app/order-history/index';
import { ButtonComponent } from '#app/ui/button/button';
import { NxCalendarComponent } from '#app/ui/calendar/calendar';
import type { DateRange } from '#app/ui/calendar/date-range';
import { ModalComponent } from '#app/ui/modals/modal/modal';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { SelectComponent } from '#app/ui/select/select';
import { BadgedButton } from './badged-button';
import { countFilters, criteriaOfType, orderTypes, typeOfCriteria } from './order-type';

/**
 * Stands for "no status chosen" among the options only; the criteria hold null instead.
 */
const all = 'All';

/**
 * Narrows the orders by period, status and kind. On wide screens period and status stand in the bar and apply at
 * once; everything else waits in the dialog until it is applied.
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
export class OrderFilters {
  private readonly statusTexts = inject(OrderStatusesTranslateService);
  private readonly translateService = inject(TranslateService);
  private readonly settings = inject(Store).selectSignal(selectSettingsData);
  private readonly storeSettings = inject(Store).selectSignal(selectStoreSettings);

  readonly criteria = input.required<OrderSearchCriteria>();
  readonly defaults = input.required<OrderSearchCriteria>();
  /** Codes of the statuses that there are in the period. */
  readonly statuses = input.required<readonly string[]>();
  readonly changed = output<OrderSearchCriteria>();

  protected readonly isWide = inject(ScreenDimensionService).upLg;
  protected readonly locale = inject(CalendarHelperService).getLocale();
  protected readonly isOpen = signal(false);
  /** What is chosen in the dialog and not applied yet. */
  protected readonly pending = linkedSignal(() => this.criteria());
  /**
   * Counts the applied criteria, so choices pending in the dialog do not alter it.
   */
  protected readonly count = computed(() => countFilters(this.criteria()));

  protected readonly offersTypes = computed(() => Boolean(this.storeSettings()?.showOfflineOrdersFilter));
  /**
   * With archival on and 12 months set, 15 March 2024 gives 15 March 2023; with archival off there
   * is no earliest day.
   */
  protected readonly minDate = computed(() => {
    const { enableOrdersDatabaseArchival, defaultMonthsForDatabaseArchival = 0 } = this.storeSettings() ?? {};
    return enableOrdersDatabaseArchival ? subMonths(new Date(), defaultMonthsForDatabaseArchival) : undefined;
  });
  protected readonly statusOptions = computed<StatusOption[]>(() => [
    { name: this.translateService.instant('shared.order-status.all') as string, value: all },
    ...this.statusTexts.translateStatuses(this.statuses()),
  ]);
  protected readonly typeOptions = computed(() =>
    orderTypes.slice(0, this.settings().orderTypeFilterByCreditDebitNote ? undefined : 3).map((value) => ({
      name: this.translateService.instant(`order.orders-page.types.${value}`) as string,
      value,
    })),
  );
  /**
   * Looks at the pending choice, not the applied one, and compares periods by day, whatever their
   * times.
   */
  protected readonly isDefault = computed(() => {
    const [chosen, usual] = [this.pending(), this.defaults()];
    return countFilters(chosen) === 1 && isSamePeriod(rangeOf(chosen), rangeOf(usual));
  });

  /**
   * Templates reach only members of the class. The function is defined further down, which works
   * because fields are set when an instance is created, after the module has run.
   */
  protected readonly rangeOf = rangeOf;

  /**
   * Only the first status counts. The result is undefined when the chosen one is not among the
   * options.
   */
  protected statusOf({ statuses }: OrderSearchCriteria): StatusOption | undefined {
    return this.statusOptions().find(({ value }) => value === (statuses?.[0] ?? all));
  }

  protected typeOf(criteria: OrderSearchCriteria) {
    return this.typeOptions().find(({ value }) => value === typeOfCriteria(criteria));
  }

  /**
   * The same days give back the same object, so differing times alone do not count as a change.
   * Otherwise the period covers whole local days, written in UTC: at UTC+2, 3 to 5 May runs from 2
   * May 22:00 to 5 May 21:59:59.999.
   */
  protected withRange(criteria: OrderSearchCriteria, range: DateRange): OrderSearchCriteria {
    if (isSamePeriod(range, rangeOf(criteria))) return criteria;
    return {
      ...criteria,
      startDate: startOfDay(range.fromDate).toISOString(),
      endDate: endOfDay(range.toDate).toISOString(),
    };
  }

  protected withStatus(criteria: OrderSearchCriteria, { value }: StatusOption): OrderSearchCriteria {
    return { ...criteria, statuses: value === all ? null : [value] };
  }

  /**
   * Changes only the pending criteria; nothing is emitted until they are applied.
   */
  protected setType({ value }: { value: (typeof orderTypes)[number] }): void {
    const withNotes = Boolean(this.settings().orderTypeFilterByCreditDebitNote);
    this.pending.update((criteria) => ({ ...criteria, ...criteriaOfType(value, withNotes) }));
  }

  /**
   * The copy resets by itself only when the input changes, so choices left over from a dialog
   * closed without applying are dropped here.
   */
  protected open(): void {
    this.pending.set(this.criteria());
    this.isOpen.set(true);
  }

  /**
   * Compared as text, so the order of keys counts too; spreading the old criteria first keeps it
   * for keys that they already have.
   */
  protected apply(criteria: OrderSearchCriteria): void {
    this.isOpen.set(false);
    if (JSON.stringify(criteria) !== JSON.stringify(this.criteria())) this.changed.emit(criteria);
  }
}

const rangeOf = ({ startDate, endDate }: OrderSearchCriteria): DateRange => ({
  fromDate: parseISO(startDate),
  toDate: parseISO(endDate),
});

/**
 * A period stored until 23:59:59.999 equals one picked at midnight of the same day.
 */
const isSamePeriod = (a: DateRange, b: DateRange): boolean =>
  isSameDay(a.fromDate, b.fromDate) && isSameDay(a.toDate, b.toDate);
