import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { type Order, type OrderDelivery, OrderStatus } from '#app/api/orders/types';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { FeaturesService } from '#app/core/features/features-service';
import { webAddress } from '#app/core/navigation/web-address';
import {
  getPaymentTexts,
  isDateSet,
  OrderAmount,
  OrderDates,
  OrderStatusBadge,
} from '#app/order-history/index';
import { Icon } from '#app/ui/icon/icon';
import { Column, Table } from '#app/ui/table/table';

/** The deliveries of an order, each with the way to its carrier. */
@Component({
  selector: 'kav-track-and-trace-modal',
  imports: [Icon, OrderStatusBadge, Table, TranslatePipe],
  templateUrl: './track-and-trace-modal.html',
  styleUrl: './track-and-trace-modal.css',
})
export class TrackAndTraceModal {
  private readonly configuration = inject(ConfigurationService).getCurrentConfiguration();
  private readonly dates = inject(OrderDates);
  private readonly takesPayments = inject(FeaturesService).OrderPaymentsProcessing;
  protected readonly amount = inject(OrderAmount);

  readonly order = input.required<Order>();

  protected readonly number: Column<OrderDelivery> = {
    title: 'shared.modals.track-trace.delivery-number',
    text: ({ number }) => number,
  };
  protected readonly date: Column<OrderDelivery> = {
    title: 'shared.modals.track-trace.delivery-date',
    text: ({ plannedShipmentEnd }) => this.dates.deliveredOn(plannedShipmentEnd),
  };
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
      ? getPaymentTexts(this.order(), this.configuration, false)
      : [],
  );

  protected address({ containerUrl }: OrderDelivery): string | null {
    return webAddress(containerUrl);
  }
}
