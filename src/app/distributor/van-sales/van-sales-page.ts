import { Component, inject } from '@angular/core';
import type { Order } from '#app/api/orders/types';
import { FieldOrders } from '../order-list/field-orders';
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
      (openModal)="open($event)"
    />
  `,
})
export class VanSalesPage {
  protected readonly orders = inject(VanSalesOrders);

  protected open(order: Order): void {
    void this.orders.open({ order, canManage: true, canManageItems: true, isVanSalesManMode: true });
  }
}
