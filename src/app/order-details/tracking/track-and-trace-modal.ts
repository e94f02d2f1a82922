/*
 * Derives from one order the facts and payment texts that the modal shows; both are computed
 * signals and follow the order when it changes.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Order } from '#app/api/orders/types';
import { isDateSet, OrderAmount, OrderDates, OrderStatusBadge, PaymentTexts } from '#app/order-history/index';
import { OrderDeliveries } from './order-deliveries';

/** How far an order has come, with its deliveries. */
@Component({
  selector: 'kav-track-and-trace-modal',
  imports: [OrderDeliveries, OrderStatusBadge, TranslatePipe],
  templateUrl: './track-and-trace-modal.html',
  styleUrl: './track-and-trace-modal.css',
})
export class TrackAndTraceModal {
  private readonly dates = inject(OrderDates);
  private readonly paymentTexts = inject(PaymentTexts);
  protected readonly amount = inject(OrderAmount);

  readonly order = input.required<Order>();

  /**
   * Each fact holds a list of values, and one whose list is empty is dropped with its title. The
   * date of the order is therefore kept at all times, while an unset delivery date or a missing
   * invoice number leaves no gap. Several invoice numbers come in one string: `A1, A2` becomes two
   * values.
   */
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
  protected readonly payments = computed(() => this.paymentTexts.of(this.order()));
}
