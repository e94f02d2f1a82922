import { Component, computed, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { OrderStatus } from '#app/api/orders/types';
import { AnalyticService } from '#app/core/analytics/index';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { TranslateFallbackPipe } from '#app/core/language/translate-fallback';
import {
  getPaymentTexts,
  OrderAmount,
  OrderStatusBadge,
  PaymentRights,
  shownAmount,
} from '#app/order-history/index';
import { OrderPayment } from '#app/payments/index';
import { ButtonComponent } from '#app/ui/button/button';
import { Icon } from '#app/ui/icon/icon';
import { OrderReasons } from '../reasons/order-reasons';
import { OpenOrder } from './open-order';
import { OrderFacts } from './order-facts';

/** Where an order stands, why, when it comes, and what is to pay. */
@Component({
  selector: 'kav-order-summary',
  imports: [
    ButtonComponent,
    Icon,
    OrderReasons,
    OrderStatusBadge,
    RouterLink,
    TranslateFallbackPipe,
    TranslatePipe,
  ],
  templateUrl: './order-summary.html',
  styleUrl: './order-summary.css',
})
export class OrderSummary {
  private readonly analyticService = inject(AnalyticService);
  private readonly columns = inject(ConfigurationService).getPreviousOrdersColumn().desktop;
  protected readonly open = inject(OpenOrder);
  private readonly orderAmount = inject(OrderAmount);
  protected readonly orderFacts = inject(OrderFacts);
  protected readonly orderPayment = inject(OrderPayment);
  private readonly paymentRights = inject(PaymentRights);

  protected readonly facts = computed(() => this.orderFacts.datesOf(this.open.shown()));
  protected readonly showsStatus = computed(
    () =>
      !this.open.shown().isBonusPointsOrder ||
      Boolean(this.open.surroundings().appSettings.showOrderStatusforRewardOrders),
  );
  protected readonly amount = computed(() => shownAmount(this.open.shown(), this.open.rules) ?? 0);
  /** After the distributor has changed an order, it costs something else than was paid for it. */
  protected readonly paidAmount = computed(() => {
    const { isPaymentPaid, paidTotal } = this.open.shown();
    const isOther = isPaymentPaid && paidTotal && paidTotal !== this.amount();
    return isOther && this.open.maySeePrices() ? this.open.write(paidTotal) : null;
  });
  protected readonly paidPart = computed(() =>
    this.orderAmount.paidPart(this.open.shown(), this.open.surroundings().settings.hideOrderTotal),
  );
  /** Where the country lists orders by the state of their invoice. */
  protected readonly invoiceStatus = computed(() => {
    if (!this.open.features.DoderIvizeCheckout || !this.columns.includes('invoiceStatus')) return null;
    const status = this.open.shown().invoiceStatus?.toLowerCase();
    return status === 'paid' || status === 'cancelled' ? status : 'open';
  });
  protected readonly paymentTexts = computed(() => {
    const order = this.open.shown();
    if (!this.open.features.OrderPaymentsProcessing) return [];
    const { rules } = this.open;
    const hidesPaid =
      Boolean(this.open.surroundings().appSettings.orderHiddenLabelPaid) || this.paidAmount() !== null;
    const isCashOnly =
      this.paymentRights.of(order).canPay &&
      !order.isOnlinePaymentAvailable &&
      !this.open.rights().canPay &&
      !order.isBonusPointsOrder &&
      !rules.hidesNoteOfCash;
    return [
      ...(order.status === OrderStatus.Cancelled ? [] : getPaymentTexts(order, rules, hidesPaid)),
      ...(isCashOnly ? ['shared.order-list.only-cash-distributor'] : []),
    ];
  });
  protected readonly driver = computed(() => {
    const { driverName, driverPhoneNumber, status } = this.open.shown();
    const isOnTheWay = this.open.features.DisplayDriverDetails && status === OrderStatus.OnTheWay;
    return isOnTheWay && driverPhoneNumber ? { name: driverName, phone: driverPhoneNumber } : null;
  });

  protected follow(): void {
    this.analyticService.gpsTracking('order detail page');
    this.open.close();
  }
}
