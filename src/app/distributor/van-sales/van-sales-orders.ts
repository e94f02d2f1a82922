/*
 * Supplies the shared order list with what a van sales man needs: the last 15 days as the usual
 * search, orders that leave once they are handed over, and figures for a period. Replies to the
 * usual search pass through a service that outlives the page and can stand in without the network.
 * The list renews itself when the network or the online mode returns, and after an order was saved
 * that stays in it.
 */
import { inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ofType } from '@ngrx/effects';
import { ActionsSubject } from '@ngrx/store';
import { subDays } from 'date-fns';
import { filter, fromEvent, merge } from 'rxjs';
import { VanSalesManOrdersClient } from '#app/api/field-sales/client';
import type { FieldOrderSearchCriteria } from '#app/api/field-sales/types';
import type { Order } from '#app/api/orders/types';
import { today } from '#app/core/dates/date-reading';
import { settingsToggleOnline } from '#app/core/settings/actions';
import type { PeriodCriteria } from '#app/order-history/index';
import { ListedOrders, ordersSince } from '../order-list/listed-orders';
import { isToBring, KeptVanSalesOrders } from './kept-van-sales-orders';

@Injectable()
export class VanSalesOrders extends ListedOrders<FieldOrderSearchCriteria> {
  private readonly client = inject(VanSalesManOrdersClient);
  private readonly kept = inject(KeptVanSalesOrders);
  override readonly hasFigures = signal(true);
  readonly hasChangeable = true;

  constructor() {
    super();
    // The same action also reports going offline, and only a payload of true may lead to a new
    // request.
    const goesOnline = inject(ActionsSubject).pipe(
      ofType(settingsToggleOnline),
      filter(({ payload: isOnline }) => isOnline),
    );
    // What was kept may be hours old.
    merge(fromEvent(window, 'online'), goesOnline)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.renewBehind());
  }

  /**
   * Opens the order with the rights to manage it and its items, in the mode for van sales.
   */
  openOrder(order: Order): Promise<void> {
    return this.open({ order, canManage: true, canManageItems: true, isVanSalesManMode: true });
  }

  protected usualNow(): FieldOrderSearchCriteria {
    return { ...ordersSince(subDays(today(), 15)), outletIds: [] };
  }

  /**
   * Only the usual search goes through the kept reply; another one must neither overwrite it nor
   * be answered by it. The criteria are compared as JSON because equal contents may sit in
   * different objects, so the order of their keys counts.
   */
  protected ask(criteria: FieldOrderSearchCriteria) {
    const answer = this.client.searchOrders(criteria);
    const isUsual = JSON.stringify(criteria) === JSON.stringify(this.first);
    return isUsual ? answer.pipe(this.kept.inPlaceOfAnswer()) : answer;
  }

  protected keeps(order: Order): boolean {
    return isToBring(order);
  }

  /** What he hands over was counted before it was saved. Only the list says what the server has made of it. */
  protected override follow(order: Order | null): void {
    // The base class takes in the saved order first, and the server is asked after that. An order
    // that was handed over needs no renewal, since it no longer belongs to the list.
    super.follow(order);
    if (order && this.keeps(order)) this.renewBehind();
  }

  protected override count({ startDate, endDate }: PeriodCriteria) {
    return this.client.getOrdersStatistics(startDate, endDate);
  }
}
