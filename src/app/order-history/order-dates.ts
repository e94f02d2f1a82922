import { computed, inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { startOfISOWeek } from 'date-fns';
import { type DateValue, type Order, OrderStatus } from '#app/api/orders/types';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { DateFormatParserService } from '#app/core/dates/date-format-parser-service';
import { isDayOnly, readDay, readMoment, today, writeDay } from '#app/core/dates/date-reading';
import { onOwnClock } from '#app/core/dates/server-clock';
import { FeaturesService } from '#app/core/features/features-service';
import { selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import { tellsExpectedDay } from './expected-day';

export const isDateSet = (date?: DateValue): date is DateValue =>
  Boolean(date?.value) && date?.formattedValue !== 'Undefined';

const ended: readonly OrderStatus[] = [
  OrderStatus.Cancelled,
  OrderStatus.ConfirmedDelivery,
  OrderStatus.Delivered,
  OrderStatus.Saved,
];

/** A week that is promised has passed once its Sunday is over. */
export const hasPassed = (day: Date, isWeek?: boolean): boolean =>
  day < (isWeek ? startOfISOWeek(today()) : today());

/** Nobody waits for it any more. */
export const hasEnded = ({ status }: Pick<Order, 'status'>): boolean => ended.includes(status);

/** A moment of the server's as the user's clock shows it. A day is one everywhere, also written as local midnight. */
const asSeen = (date: string): Date | string =>
  readMoment(date)?.getTime() === readDay(date)?.getTime() ? date : new Date(onOwnClock(date));

/** When an order was placed and when it comes, as lists and dialogs write it. */
@Service()
export class OrderDates {
  private readonly rules = injectCountryRules();
  private readonly dates = inject(DateFormatParserService);
  private readonly features = inject(FeaturesService);
  private readonly settings = inject(Store).selectSignal(selectSettingsData);
  private readonly storeSettings = inject(Store).selectSignal(selectStoreSettings);
  private readonly translateService = inject(TranslateService);

  private readonly pattern = computed(() =>
    this.dates.parseDateFormatForDatePipe(this.settings().dateFormat || 'EEE d MMM yyyy'),
  );

  /** A day, usually in the form that the country has chosen for its lists. */
  listed(date?: string, pattern = this.pattern()): string {
    return date ? writeDay(asSeen(date), pattern) : this.unknown();
  }

  /** A day with its time, where the country wants it and the server names one. */
  placedOn(date?: string): string {
    const { displayOrderCreationDateWithTime: showsTime } = this.settings();
    const moment = date && asSeen(date);
    if (!moment || !showsTime || isDayOnly(date)) return this.deliveredOn(moment);
    return this.translateService.instant('shared.delivery.date-format', {
      date: this.dates.getDate(moment),
      time: this.dates.getTime(moment),
    }) as string;
  }

  /** Some distributors promise a week only. */
  deliveredOn(date?: Date | string): string {
    if (!date) return this.unknown();
    return this.hasWeeks() ? this.dates.weekFormat(date) : this.dates.dateFormat(date);
  }

  /** Orders from a file ask for a week, whatever the distributor promises. */
  weekOf({ value }: DateValue): string {
    return this.dates.weekFormat(value);
  }

  /** The day that is only expected, where the customer is told it. */
  expectedDay(order: Order): DateValue | undefined {
    const isTold = tellsExpectedDay(order, this.rules, this.features.ShowAndCalculateExpectedDeliveryTime);
    return isTold ? order.estimatedDeliveryDate : undefined;
  }

  /** The day of an order that is still to come, where one is promised. */
  comingOn(order: Order): string | null {
    const day = [order.deliveryDate, this.expectedDay(order)].find(isDateSet)?.value;
    const arrival = readDay(day);
    if (!arrival || this.isOver(arrival) || hasEnded(order)) return null;
    return this.hasWeeks() ? this.dates.weekFormat(day) : writeDay(day, 'EEE d MMMM');
  }

  /** A day, or a week, that has passed promises nothing. */
  isOver(day: Date): boolean {
    return hasPassed(day, this.hasWeeks());
  }

  /** Whether customers who order or pay read no day that is only expected. */
  hidesExpectedDay(): boolean {
    const { hideEstimatedDeliveryDateOnCheckoutPage, isTodayDelivery } = this.storeSettings() ?? {};
    return Boolean(
      this.features.ShowAndCalculateExpectedDeliveryTime ||
      hideEstimatedDeliveryDateOnCheckoutPage ||
      isTodayDelivery,
    );
  }

  private hasWeeks(): boolean {
    return Boolean(this.storeSettings()?.preferredDeliveryDateAsWeekOnCheckoutPage);
  }

  private unknown(): string {
    return this.translateService.instant('shared.delivery.estimated-date-not-set') as string;
  }
}
