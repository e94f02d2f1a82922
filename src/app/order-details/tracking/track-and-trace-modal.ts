import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import {
  getPaymentTexts,
  isDateSet,
  OrderAmount,
  OrderDates,
  OrderStatusBadge,
} from '#app/order-history/index';
import { OrderDeliveries } from './order-deliveries';

/** How far an order has come, with its deliveries. */
@Component({
  selector: 'kav-track-and-trace-modal',
  imports: [OrderDeliveries, OrderStatusBadge, TranslatePipe],
  templateUrl: './track-and-trace-modal.html',
  styleUrl: './track-and-trace-modal.css',
})
export class TrackAndTraceModal {
  private readonly rules = injectCountryRules();
  private readonly dates = inject(OrderDates);
  private readonly takesPayments = inject(FeaturesService).OrderPaymentsProcessing;
  protected readonly amount = inject(OrderAmount);

  readonly order = input.required<Order>();

  protected readonly facts = computed(() => {
    const { createdDate, deliveryDate, invoiceNumber } = this.order();
    return [
      { title: 'shared.order-list.date-of-order', values: [this.dates.placedOn(createdDate)] },
      {
        title: 'shared.modals.order.delivery-date-title',
        values: isDateSet(deliveryDate) ? [this.dates.deliveredOn(deliveryDate.value)] : [],
      },
      {
        title: 'shared.modals.order.invoice-number-title',
        values: invoiceNumber ? invoiceNumber.split(', ') : [],
      },
    ].filter(({ values }) => values.length);
  });
  protected readonly payments = computed(() =>
    this.takesPayments && this.order().status !== OrderStatus.Cancelled
      ? getPaymentTexts(this.order(), this.rules, false)
      : [],
  );
}
