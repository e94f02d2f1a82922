import { computed, inject, Injectable, linkedSignal, Signal, untracked } from '@angular/core';
import { Store } from '@ngrx/store';
import { addDays, startOfISOWeek } from 'date-fns';
import type { Order } from '#app/api/orders/types';
import { DateFormatParserService } from '#app/core/dates/date-format-parser-service';
import { readDay, today } from '#app/core/dates/date-reading';
import { selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import { isDateSet } from '#app/order-history/index';

/** The day, or the week, for which the customer waits. One that has passed is nothing to wait for. */
export function awaitedDay({ deliveryDate, preferredDeliveryDate }: Order, isWeek = false): Date | null {
  const known = [preferredDeliveryDate, deliveryDate].find(isDateSet);
  const day = readDay(known?.value);
  return day && day >= (isWeek ? startOfISOWeek(today()) : today()) ? day : null;
}

/** When a new order is to be delivered: as its customer has asked, unless the distributor says otherwise. */
@Injectable()
export class DeliveryDay {
  private readonly dates = inject(DateFormatParserService);
  private readonly store = inject(Store);
  private readonly appSettings = this.store.selectSignal(selectSettingsData);
  private readonly settings = this.store.selectSignal(selectStoreSettings);

  /** As the page had it. The dialog sets it before anything reads it. */
  order!: Signal<Order>;

  private readonly isAsked = computed(() => this.settings()?.distributorPortalSelectDeliveryDate);
  readonly isWeek = computed(() => this.settings()?.preferredDeliveryDateAsWeekOnCheckoutPage);
  /** Some confirm an order after they have brought it, but none before it was placed. */
  readonly offered = computed(() => {
    const days = this.settings()?.distributorDeliveryIntervalDays ?? 0;
    const isForFuture = this.appSettings().showTheFutureDaysForEstimatedDelivery;
    return {
      first: isForFuture ? today() : (readDay(this.order().createdDate) ?? undefined),
      last: days > 0 ? addDays(today(), days) : undefined,
    };
  });
  private readonly proposed = computed(() => {
    const order = this.order();
    return this.isAsked() ? untracked(() => this.firstChoice(order)) : null;
  });
  /** The user's choice outlasts a change of the settings, which also hold whether there is a connection. */
  readonly chosen = linkedSignal(() => this.proposed());
  readonly isMissing = computed(
    () => this.isAsked() && !this.chosen() && !this.settings()?.allowEstimatedDeliveryDateOptional,
  );
  /** For which the order is confirmed; null where the store leaves the day open. */
  readonly agreed = computed(() => this.agreedNow());

  /** A proposed day may have passed while the order stood open, and nobody has chosen it. Tells whether it has. */
  forgetPassed(): boolean {
    const isProposed = this.chosen() !== null && this.chosen() === this.proposed();
    if (!isProposed || this.firstChoice(this.order())) return false;
    this.chosen.set(null);
    return true;
  }

  /** As the server takes it. The order may have been open since yesterday. */
  sent(): string | null {
    const day = this.agreedNow();
    return day && this.dates.getFormattedDeliveryDate(day);
  }

  private agreedNow(): Date | null {
    return this.isAsked() ? this.chosen() : (awaitedDay(this.order(), this.isWeek()) ?? today());
  }

  private firstChoice(order: Order): Date | null {
    const day = awaitedDay(order, this.isWeek());
    const { last } = this.offered();
    return day && last && day > last ? null : day;
  }
}
