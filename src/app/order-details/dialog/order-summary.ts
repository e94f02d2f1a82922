/*
 * Derives what an order's summary displays from the order in OpenOrder: its dates, amount, invoice
 * state, payment texts and driver. These values are computed from open.shown(), so they follow the
 * order when it changes, and nothing here writes to it. The surroundings, features and rules of
 * OpenOrder decide which of them apply. follow() stands apart: it reports to analytics and then
 * closes the dialog.
 */
import { Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { OrderStatus } from '#app/api/orders/types';
import { AnalyticService } from '#app/core/analytics/index';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { TranslateFallbackPipe } from '#app/core/language/translate-fallback';
import { OrderStatusBadge, PaymentRights, PaymentTexts, shownAmount } from '#app/order-history/index';
import { Icon } from '#app/ui/icon/icon';
import { OrderReasons } from '../reasons/order-reasons';
import { OpenOrder } from './open-order';
import { OrderFacts } from './order-facts';

/** Where an order stands, why, when it comes, and what is to pay. */
@Component({
  selector: 'kav-order-summary',
  imports: [Icon, OrderReasons, OrderStatusBadge, RouterLink, TranslateFallbackPipe, TranslatePipe],
  templateUrl: './order-summary.html',
  styleUrl: './order-summary.css',
})
export class OrderSummary {
  private readonly analyticService = inject(AnalyticService);
  /**
   * Read once, when the component is created, so a configuration that changes later has no effect
   * on an open summary.
   */
  private readonly columns = inject(ConfigurationService).getPreviousOrdersColumn().desktop;
  protected readonly open = inject(OpenOrder);
  protected readonly orderFacts = inject(OrderFacts);
  private readonly paymentRights = inject(PaymentRights);
  private readonly texts = inject(PaymentTexts);

  protected readonly facts = computed(() => this.orderFacts.datesOf(this.open.shown()));
  protected readonly showsStatus = computed(
    () =>
      !this.open.shown().isBonusPointsOrder ||
      Boolean(this.open.surroundings().appSettings.showOrderStatusforRewardOrders),
  );
  /**
   * An order for which shownAmount finds nothing counts as 0, so the template can rely on a
   * number.
   */
  protected readonly amount = computed(() => shownAmount(this.open.shown(), this.open.rules) ?? 0);
  /** Where the country lists orders by the state of their invoice. */
  protected readonly invoiceStatus = computed(() => {
    if (!this.open.features.DoderIvizeCheckout || !this.columns.includes('invoiceStatus')) return null;
    const status = this.open.shown().invoiceStatus?.toLowerCase();
    // Case doesn't matter, and whatever is neither paid nor cancelled counts as open: 'Paid' gives
    // 'paid', while a missing status gives 'open'. Null is kept for the case that no invoice state
    // is to be shown.
    return status === 'paid' || status === 'cancelled' ? status : 'open';
  });
  protected readonly paymentTexts = computed(() => {
    const order = this.open.shown();
    const { features, rules, surroundings } = this.open;
    const { appSettings, settings } = surroundings();
    const screen = { hidesAmount: settings.hideOrderTotal, hidesPaid: appSettings.orderHiddenLabelPaid };
    // Two answers about paying are compared here: paymentRights.of(order) must allow it while
    // open.rights() does not. Bonus point orders never get the note.
    const isCashOnly =
      features.OrderPaymentsProcessing &&
      this.paymentRights.of(order).canPay &&
      !order.isOnlinePaymentAvailable &&
      !this.open.rights().canPay &&
      !order.isBonusPointsOrder &&
      !rules.hidesNoteOfCash;
    return [
      ...this.texts.of(order, screen),
      ...(isCashOnly ? [{ text: 'shared.order-list.only-cash-distributor' }] : []),
    ];
  });
  protected readonly driver = computed(() => {
    const { driverName, driverPhoneNumber, status } = this.open.shown();
    const isOnTheWay = this.open.features.DisplayDriverDetails && status === OrderStatus.OnTheWay;
    // Without a phone number there is no driver to show, even if his name is known. The name
    // itself may be missing.
    return isOnTheWay && driverPhoneNumber ? { name: driverName, phone: driverPhoneNumber } : null;
  });

  protected follow(): void {
    this.analyticService.gpsTracking('order detail page');
    this.open.close();
  }
}
