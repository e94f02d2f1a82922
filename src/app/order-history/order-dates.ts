import { computed, inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import type { DateValue } from '#app/api/orders/types';
import { DateFormatParserService } from '#app/core/dates/date-format-parser-service';
import { isDayOnly, writeDay } from '#app/core/dates/date-reading';
import { selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import { StoreService } from '#app/core/store/store-service';

export const isDateSet = (date?: DateValue): date is DateValue =>
  Boolean(date?.value) && date?.formattedValue !== 'Undefined';

/** When an order was placed and when it comes, as lists and dialogs write it. */
@Service()
export class OrderDates {
  private readonly dates = inject(DateFormatParserService);
  private readonly settings = inject(Store).selectSignal(selectSettingsData);
  private readonly storeService = inject(StoreService);
  private readonly translateService = inject(TranslateService);

  private readonly pattern = computed(() =>
    this.dates.parseDateFormatForDatePipe(this.settings().dateFormat || 'EEE d MMM yyyy'),
  );

  /** In the form that the country has chosen for its lists. */
  listed(date?: string): string {
    return date ? writeDay(date, this.pattern()) : this.unknown();
  }

  /** With the time, where the country wants it and the server names one. */
  placedOn(date?: string): string {
    const { displayOrderCreationDateWithTime: showsTime } = this.settings();
    if (!date || !showsTime || isDayOnly(date)) return this.deliveredOn(date);
    return this.translateService.instant('shared.delivery.date-format', {
      date: this.dates.getDate(date),
      time: this.dates.getTime(date),
    }) as string;
  }

  /** Some distributors promise a week only. */
  deliveredOn(date?: string): string {
    if (!date) return this.unknown();
    return this.storeService.getSelector(selectStoreSettings)?.preferredDeliveryDateAsWeekOnCheckoutPage
      ? this.dates.weekDays(date)
      : this.dates.dateFormat(date);
  }

  private unknown(): string {
    return this.translateService.instant('shared.delivery.estimated-date-not-set') as string;
  }
}
