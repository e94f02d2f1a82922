import { computed, inject, Injectable, linkedSignal, Signal, untracked } from '@angular/core';
import { Store } from '@ngrx/store';
import { addDays, endOfDay, parseISO, startOfDay, startOfToday, subMonths } from 'date-fns';
import type { DateValue, Order } from '#app/api/orders/types';
import { DateFormatParserService } from '#app/core/dates/date-format-parser-service';
import { FeaturesService } from '#app/core/features/features-service';
import { selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import { isDateSet } from '#app/order-history/index';

interface Offered {
  first?: Date;
  last?: Date;
}

/** The day alone, wherever the user is. */
const dayOf = ({ value }: DateValue): Date => parseISO(value.slice(0, 10));

/** The day with which the dialog begins: one that the calendar would also offer. */
export function firstDay(
  { deliveryDate, preferredDeliveryDate }: Order,
  takesPreferred: boolean,
  { first, last }: Offered,
): Date | null {
  const known = [...(takesPreferred ? [preferredDeliveryDate] : []), deliveryDate].find(isDateSet);
  if (!known) return null;
  const day = dayOf(known);
  const isOffered = (!first || day >= startOfDay(first)) && (!last || day <= endOfDay(last));
  return isOffered ? day : null;
}

/** When a new order is to be delivered, where the distributor says so. */
@Injectable()
export class DeliveryDay {
  private readonly dates = inject(DateFormatParserService);
  private readonly store = inject(Store);
  private readonly takesPreferred = inject(FeaturesService).ShowAndCalculateExpectedDeliveryTime;
  private readonly appSettings = this.store.selectSignal(selectSettingsData);
  private readonly settings = this.store.selectSignal(selectStoreSettings);

  /** As the page had it. The dialog sets it before anything reads it. */
  order!: Signal<Order>;

  private readonly isAsked = computed(() => this.settings()?.distributorPortalSelectDeliveryDate);
  readonly isWeek = computed(() => this.settings()?.preferredDeliveryDateAsWeekOnCheckoutPage);
  readonly offered = computed((): Offered => {
    const days = this.settings()?.distributorDeliveryIntervalDays ?? 0;
    if (days <= 0) return {};
    const today = startOfToday();
    const begins = this.appSettings().showTheFutureDaysForEstimatedDelivery;
    return { first: begins ? today : subMonths(today, 3), last: addDays(today, days) };
  });
  /** The user's choice outlasts a change of the settings, which also hold whether there is a connection. */
  readonly chosen = linkedSignal(() => {
    const order = this.order();
    return this.isAsked() ? untracked(() => firstDay(order, this.takesPreferred, this.offered())) : null;
  });
  readonly isMissing = computed(
    () => this.isAsked() && !this.chosen() && !this.settings()?.allowEstimatedDeliveryDateOptional,
  );

  /** As the server takes it: today where the store does not ask, null where it leaves the day open. */
  sent(): string | null {
    const day = this.isAsked() ? this.chosen() : startOfToday();
    return day && this.dates.getFormattedDeliveryDate(day);
  }
}
