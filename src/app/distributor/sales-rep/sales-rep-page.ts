import { Component, inject } from '@angular/core';
import { FieldOrders } from '../order-list/field-orders';
import { SalesRepOrders } from './sales-rep-orders';

/** What the outlets of a sales representative have ordered, to look at. */
@Component({
  selector: 'app-sales-rep',
  imports: [FieldOrders],
  providers: [SalesRepOrders],
  template: `
    <kav-field-orders
      pageName="Sales Representative Orders"
      heading="shared.nav.orders"
      [orders]="orders"
      [statuses]="orders.statuses()"
      (openModal)="orders.open({ order: $event })"
    />
  `,
})
export class SalesRepPage {
  protected readonly orders = inject(SalesRepOrders);
}
