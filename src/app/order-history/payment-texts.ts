import { inject, Service } from '@angular/core';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { OrderAmount, type PaymentText } from './order-amount';
import { PaymentRights } from './payment-rights';

interface Screen {
  /** Some brewers don't want to say that an order is paid. */
  hidesPaid?: boolean;
  hidesAmount?: boolean;
}

/** What there is to say about an order's payment, beside what it costs. */
@Service()
export class PaymentTexts {
  private readonly amount = inject(OrderAmount);
  private readonly features = inject(FeaturesService);
  private readonly rights = inject(PaymentRights);
  private readonly rules = injectCountryRules();

  of(order: Order, { hidesAmount, hidesPaid }: Screen = {}): PaymentText[] {
    if (!this.features.OrderPaymentsProcessing) return [];
    const money = this.amount.paid(order, hidesAmount);
    // Whoever has paid for an order that was cancelled wants it back.
    const isPlain =
      order.status !== OrderStatus.Cancelled &&
      !this.rights.of(order).isPartPaid &&
      (money?.paid === undefined || order.paidTotal === this.amount.cost(order));
    const named = isPlain || !money ? [] : [money];
    const states = this.statesOf(order, hidesPaid || named.length > 0);
    return [
      ...named,
      ...states.map((state) => ({ text: `shared.order-list.table.payment-column-${state}` })),
    ];
  }

  private statesOf(order: Order, hidesPaid: boolean): string[] {
    const isPaid = order.isPaymentPaid || (this.rules.countsInvoiceAsPaid && order.isPaymentPaidByInvoice);
    return [
      ...(order.isPaymentPaidByCash && !this.rules.hidesPaidInCash && !hidesPaid ? ['paid-by-cash'] : []),
      ...(isPaid && !hidesPaid ? ['paid'] : []),
      ...(order.isPaymentPending ? ['pending'] : []),
    ];
  }
}
