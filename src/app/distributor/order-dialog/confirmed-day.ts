import { computed, inject, linkedSignal, Signal, untracked } from '@angular/core';
import { Store } from '@ngrx/store';
import { addDays, startOfISOWeek } from 'date-fns';
import type { DateValue, Order } from '#app/api/orders/types';
import type { StoreSettings } from '#app/api/settings/types';
import { DateFormatParserService } from '#app/core/dates/date-format-parser-service';
import { readDay, today } from '#app/core/dates/date-reading';
import { selectSettingsData, selectStoreSettings } from '#app/core/settings/selectors';
import { hasPassed, isDateSet, OrderDates } from '#app/order-history/index';

/** The first of these that is set. A day, or a week, that has passed is nothing to wait for. */
function stillToCome(dates: readonly (DateValue | undefined)[], isWeek?: boolean): Date | null {
  const day = readDay(dates.find(isDateSet)?.value);
  return day && !hasPassed(day, isWeek) ? day : null;
}

/** The day, or the week, for which the customer waits. */
export const awaitedDay = ({ deliveryDate, preferredDeliveryDate }: Order, isWeek?: boolean): Date | null =>
  stillToCome([preferredDeliveryDate, deliveryDate], isWeek);

/** How far ahead a distributor plans, where there is a limit. */
const lastDay = ({ distributorDeliveryIntervalDays: days = 0 }: StoreSettings = {}): Date | undefined =>
  days > 0 ? addDays(today(), days) : undefined;

/** The day that is proposed for a new order: its customer's, unless the distributor does not plan so far ahead. */
function proposedDay(order: Order, settings?: StoreSettings): Date | null {
  const day = awaitedDay(order, settings?.preferredDeliveryDateAsWeekOnCheckoutPage);
  const last = lastDay(settings);
  return day && last && day > last ? null : day;
}

/** Whether the store has each order confirmed for a day. */
const needsDay = (settings?: StoreSettings): boolean =>
  Boolean(settings?.distributorPortalSelectDeliveryDate) && !settings?.allowEstimatedDeliveryDateOptional;

/** Somebody has to choose a day before this order can be confirmed. */
export const lacksDay = (order: Order, settings?: StoreSettings): boolean =>
  needsDay(settings) && !proposedDay(order, settings);

/** The day that an order has already, where it can be confirmed for it. */
export const ownDay = (order: Order, settings?: StoreSettings): Date | null =>
  settings?.distributorPortalSelectDeliveryDate
    ? proposedDay(order, settings)
    : awaitedDay(order, settings?.preferredDeliveryDateAsWeekOnCheckoutPage);

/**
 * The day for which an order is confirmed while nobody chooses one; null where the store leaves it open. Whoever has
 * asked for no day waits for the one that he was told to expect.
 */
export function usualDay(order: Order, expected?: DateValue, settings?: StoreSettings): Date | null {
  const own = ownDay(order, settings);
  if (own || settings?.distributorPortalSelectDeliveryDate) return own;
  return stillToCome([expected], settings?.preferredDeliveryDateAsWeekOnCheckoutPage) ?? today();
}

/** When a new order is to be delivered: as its customer has asked, unless the distributor says otherwise. */
export class ConfirmedDay {
  private readonly dates = inject(DateFormatParserService);
  private readonly orderDates = inject(OrderDates);
  private readonly store = inject(Store);
  private readonly appSettings = this.store.selectSignal(selectSettingsData);
  private readonly settings = this.store.selectSignal(selectStoreSettings);

  private readonly isAsked = computed(() => this.settings()?.distributorPortalSelectDeliveryDate);
  readonly isWeek = computed(() => this.settings()?.preferredDeliveryDateAsWeekOnCheckoutPage);
  /** Some distributors confirm an order after they have brought it, but nobody brings it before it was placed. */
  readonly offered = computed(() => {
    const isForFuture = this.appSettings().showTheFutureDaysForEstimatedDelivery;
    const first = isForFuture ? today() : (readDay(this.order().createdDate) ?? undefined);
    return {
      // The rest of a week that has begun is enough for whoever waits for it.
      first: first && this.isWeek() ? startOfISOWeek(first) : first,
      last: lastDay(this.settings()),
    };
  });
  private readonly proposed = computed(() => {
    const order = this.order();
    return this.isAsked() ? untracked(() => proposedDay(order, this.settings())) : null;
  });
  /** The user's choice outlasts a change of the settings, which also hold whether there is a connection. */
  readonly chosen = linkedSignal(() => this.proposed());
  /** The day that the user has chosen himself. It outlives a session, with whose settings `chosen` begins anew. */
  picked: Date | null = null;
  readonly isMissing = computed(() => needsDay(this.settings()) && !this.chosen());
  /** The day for which the order is confirmed; null where the store leaves it open. */
  readonly agreed = computed(() => this.agreedNow());

  /** Of the order as the page had it. */
  constructor(private readonly order: Signal<Order>) {}

  pick(day: Date | null): void {
    this.picked = day;
    this.chosen.set(day);
  }

  /** A proposed day may have passed while the order stood open, and nobody has chosen it. Tells whether it has. */
  forgetPassed(): boolean {
    const isProposed = this.chosen() !== null && this.chosen() === this.proposed();
    if (!isProposed || proposedDay(this.order(), this.settings())) return false;
    this.chosen.set(null);
    return true;
  }

  /** The agreed day as the server takes it, read anew: the order may have been open since yesterday. */
  sent(): string | null {
    const day = this.agreedNow();
    return day && this.dates.getFormattedDeliveryDate(day);
  }

  private agreedNow(): Date | null {
    if (this.isAsked()) return this.chosen();
    const order = this.order();
    return usualDay(order, this.orderDates.expectedDay(order), this.settings());
  }
}
