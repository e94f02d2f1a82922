/*
 * Splits the lines of an uploaded cart into its purchase orders and prepares for each what the
 * template shows: sums, delivery week, errors and, on the checkout, the number of the placed
 * order. The lines come in as an input and are grouped once; the days come from a stored list that
 * is kept in step with the numbers in the cart. Choosing a week writes to that list, which in turn
 * renews the groups, while a new number is left to a dialog.
 */
import { Component, computed, effect, inject, input, untracked } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { LineItem } from '#app/api/carts/types';
import { PurchaseOrderState } from '#app/cart/index';
import { DateFormatParserService } from '#app/core/dates/date-format-parser-service';
import { FeaturesService } from '#app/core/features/features-service';
import { CalendarHelperService } from '#app/core/language/calendar-helper-service';
import { selectCurrencyFormat, selectStoreSettings } from '#app/core/settings/selectors';
import { ProductList } from '#app/products/index';
import { trackingData } from '#app/ui/bem';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { Totals } from '#app/ui/totals/totals';
import { DeliveryWeekExchange } from '#app/ui/week-calendar/delivery-week-exchange';
import { WeekCalendarComponent } from '#app/ui/week-calendar/week-calendar';
import { CartOrdering } from '../lines/cart-ordering';
import { groupByPurchaseOrder } from './purchase-order-groups';
import { PurchaseOrderDays } from './purchase-order-days';
import { sumLines } from './sum-lines';

/**
 * An uploaded cart by its purchase orders: each with its lines, what it comes to, and on the checkout the week of its
 * delivery and what has become of it.
 */
@Component({
  selector: 'kav-purchase-orders',
  imports: [ButtonComponent, Icon, ProductList, RouterLink, Totals, TranslatePipe, WeekCalendarComponent],
  templateUrl: './purchase-orders.html',
  styleUrl: './purchase-orders.css',
})
export class PurchaseOrders {
  private readonly currencyFormatPipe = inject(CurrencyFormatPipe);
  private readonly dateFormats = inject(DateFormatParserService);
  private readonly days = inject(PurchaseOrderDays);
  private readonly modalService = inject(ModalService);
  private readonly purchaseOrderState = inject(PurchaseOrderState);
  private readonly store = inject(Store);
  private readonly currencyFormat = this.store.selectSignal(selectCurrencyFormat);

  readonly products = input.required<readonly LineItem[]>();
  readonly pageName = input<'CartSidebar' | 'Summary'>('CartSidebar');
  readonly readonly = input(false);

  /** Without them, on the checkout, quantities stay as they are. */
  protected readonly ordering = inject(CartOrdering, { optional: true });
  protected readonly isCheckout = computed(() => this.pageName() === 'Summary');
  protected readonly locale = inject(CalendarHelperService).getLocale();
  protected readonly settings = this.store.selectSignal(selectStoreSettings);
  protected readonly tracking = trackingData('link_click', 'View Order Details', 'Thank You Page');

  /**
   * The source has to emit at once on subscription, otherwise requireSync throws; in return the
   * value is there from the first run of the effect.
   */
  private readonly usualWeek = toSignal(inject(DeliveryWeekExchange).dataDate$, { requireSync: true });

  /**
   * Kept apart from groups because the effect below reads it. Groups depend on the stored days, so
   * an effect that read them and saved days would set itself off again and again.
   */
  private readonly orders = computed(() => groupByPurchaseOrder(this.products()));
  protected readonly groups = computed(() => {
    // Read once for all groups, as each access parses the whole stored list. It also makes the
    // groups follow every saved day.
    const days = this.days.chosen;
    return this.orders().map((group) => {
      // Matches the entries of both lists in the purchase-order state, the validated and the
      // placed, by the number they share with the group.
      const isOf = (other: { purchaseOrderNumber?: string }) =>
        other.purchaseOrderNumber === group.purchaseOrderNumber;
      // An order that has not been validated has no entry and so no reasons. Entries without
      // hasError are left out below.
      const errors = this.purchaseOrderState.validated().find(isOf)?.newErrors ?? [];
      const day = days.get(group.purchaseOrderNumber) ?? null;
      // The day goes to the template as a date and as the text of its week; without a stored day
      // they are null and empty.
      return {
        ...group,
        orderNumber: this.isCheckout() ? this.purchaseOrderState.placed().find(isOf)?.number : undefined,
        reasons: errors.filter(({ hasError }) => hasError).map(({ description }) => description),
        day,
        week: day ? this.dateFormats.weekFormat(day) : '',
        totals: [
          ...sumLines(group.sums, (amount) => this.money(amount), this.currencyFormat()),
          { title: 'shared.product.total', value: this.money(group.sums.total) },
        ],
      };
    });
  });

  constructor() {
    const { SelectDeliveryDate } = inject(FeaturesService);
    // Runs again when the lines or the usual week change. Orders that already have a day keep it,
    // so a later change of the usual week reaches only those still without one.
    effect(() => {
      const numbers = this.orders().map((group) => group.purchaseOrderNumber);
      const usualWeek = this.usualWeek() ?? undefined;
      // An empty cart must not be recorded: only the numbers handed over are kept, so an empty
      // list would wipe every chosen day. Untracked keeps signals read while recording from
      // becoming triggers of this effect.
      if (SelectDeliveryDate && numbers.length) untracked(() => this.days.record(numbers, usualWeek));
    });
  }

  /**
   * Stored as text in the delivery-date format; saving makes the groups show the new week without
   * further steps.
   */
  protected choose(purchaseOrderNumber: string, monday: Date): void {
    this.days.choose(purchaseOrderNumber, this.dateFormats.getFormattedDeliveryDate(monday));
  }

  /**
   * Only opens the dialog, with the current number as its input. The new number comes back through
   * the cart's lines.
   */
  protected edit(purchaseOrderNumber: string): void {
    this.modalService.toggleModal(ModalId.poNumberEditModal, true, { purchaseOrderNumber });
  }

  /**
   * Reads the format as a signal, so all amounts in the groups are written anew when the currency
   * settings change.
   */
  private money(amount: number): string {
    return this.currencyFormatPipe.transform(amount, this.currencyFormat());
  }
}
