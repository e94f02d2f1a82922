/*
 * Lists deliveries in a table with one row each. Number and date come from column objects that
 * give plain text, while the third column is drawn by a template in the component, which asks
 * `address` for the link.
 */
import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { OrderDelivery } from '#app/api/orders/types';
import { webAddress } from '#app/core/navigation/web-address';
import { OrderDates } from '#app/order-history/index';
import { Icon } from '#app/ui/icon/icon';
import { Column, Table } from '#app/ui/table/table';

/** The deliveries of an order, each with the way to its carrier. */
@Component({
  selector: 'kav-order-deliveries',
  imports: [Icon, Table, TranslatePipe],
  template: `
    <ng-template #tracking let-delivery>
      @if (address(delivery); as address) {
        <a
          class="button button--rectangle-large button--light"
          rel="noopener noreferrer"
          target="_blank"
          [href]="address"
        >
          <span class="button__caption button__caption--with-icon">
            <kav-icon modifier="button__icon" name="truck" />
            <span>{{ 'shared.modals.order.track-and-trace-order' | translate }}</span>
          </span>
        </a>
      }
    </ng-template>
    <kav-table
      [columns]="[number, date, { title: 'shared.modals.track-trace.track-delivery', cell: tracking }]"
      [label]="'shared.modals.track-trace.title' | translate"
      [rows]="deliveries()"
    />
  `,
})
export class OrderDeliveries {
  private readonly dates = inject(OrderDates);

  readonly deliveries = input.required<readonly OrderDelivery[]>();

  /**
   * Both columns hand over their title as a translation key, whereas the label of the table is
   * translated in the template.
   */
  protected readonly number: Column<OrderDelivery> = {
    title: 'shared.modals.track-trace.delivery-number',
    text: ({ number }) => number,
  };
  protected readonly date: Column<OrderDelivery> = {
    title: 'shared.modals.track-trace.delivery-date',
    // An arrow function, so that `this.dates` still means this component when the table calls it.
    text: ({ plannedShipmentEnd }) => this.dates.deliveredOn(plannedShipmentEnd),
  };

  /**
   * Without an address the template draws no link, and the delivery keeps its row with an empty
   * last cell.
   */
  protected address({ containerUrl }: OrderDelivery): string | null {
    return webAddress(containerUrl);
  }
}
