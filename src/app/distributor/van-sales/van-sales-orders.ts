import { inject, Injectable, signal } from '@angular/core';
import { subDays } from 'date-fns';
import { VanSalesManOrdersClient } from '#app/api/field-sales/client';
import type { FieldOrderSearchCriteria } from '#app/api/field-sales/types';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { today } from '#app/core/dates/date-reading';
import type { PeriodCriteria } from '#app/order-history/index';
import { ListedOrders, ordersSince } from '../order-list/listed-orders';

@Injectable()
export class VanSalesOrders extends ListedOrders<FieldOrderSearchCriteria> {
  private readonly client = inject(VanSalesManOrdersClient);
  override readonly hasFigures = signal(true);
  readonly hasChangeable = true;

  openOrder(order: Order): Promise<void> {
    return this.open({ order, canManage: true, canManageItems: true, isVanSalesManMode: true });
  }

  protected usualNow(): FieldOrderSearchCriteria {
    return { ...ordersSince(subDays(today(), 15)), outletIds: [] };
  }

  protected ask(criteria: FieldOrderSearchCriteria) {
    return this.client.searchOrders(criteria);
  }

  protected keeps({ status }: Order): boolean {
    return status !== OrderStatus.ConfirmedDelivery;
  }

  /** What he hands over was counted before it was saved. Only the list says what the server has made of it. */
  protected override follow(order: Order | null): void {
    super.follow(order);
    if (order && this.keeps(order)) this.renewBehind();
  }

  protected override count({ startDate, endDate }: PeriodCriteria) {
    return this.client.getOrdersStatistics(startDate, endDate);
  }
}
