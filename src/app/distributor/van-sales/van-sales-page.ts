import { Component, inject } from '@angular/core';
import { FieldOrders } from '../order-list/field-orders';
import { openNamedOrder } from '../orders/named-order';
import { VanSalesOrders } from './van-sales-orders';

/** What a van sales man brings to his outlets. An order leaves the list once it is handed over. */
@Component({
  selector: 'app-vsm',
  imports: [FieldOrders],
  providers: [VanSalesOrders],
  template: `
    <kav-field-orders
      pageName="Confirmed Orders"
      heading="shared.nav.confirmed-orders"
      [orders]="orders"
      (openModal)="orders.openOrder($event)"
    />
  `,
})
export class VanSalesPage {
  protected readonly orders = inject(VanSalesOrders);

  constructor() {
    openNamedOrder(this.orders, () => this.orders.renew());
  }
}
