import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ofType } from '@ngrx/effects';
import { ActionsSubject } from '@ngrx/store';
import type { MonoTypeOperatorFunction } from 'rxjs';
import type { DistributorOrderSearchResult } from '#app/api/distributor/types';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { StorageKey } from '#app/core/config/storage-key';
import { keepReply, withLastReply } from '#app/core/storage/last-reply';
import { readJson } from '#app/core/storage/storage-service';
import { portalPaymentRead } from '../order-dialog/payment-news';
import { portalOrderAnswered } from '../order-dialog/step-news';

const key = StorageKey.lastVanSalesOrders;

/** An order leaves the van sales man's list once it is handed over. */
export const isToBring = ({ status }: Order): boolean => status !== OrderStatus.ConfirmedDelivery;

/** What a van sales man has to bring, for when his phone has closed the page and there is no network. */
@Service()
export class KeptVanSalesOrders {
  constructor() {
    // An answer may come after the page was left. Whoever misses it there brings the order twice.
    inject(ActionsSubject)
      .pipe(ofType(portalOrderAnswered), takeUntilDestroyed())
      .subscribe(({ payload: { order } }) => order && this.update(order.id, () => order));
    inject(ActionsSubject)
      .pipe(ofType(portalPaymentRead), takeUntilDestroyed())
      .subscribe(({ payload: { id, payment } }) => this.update(id, (order) => ({ ...order, ...payment })));
  }

  inPlaceOfAnswer(): MonoTypeOperatorFunction<DistributorOrderSearchResult> {
    return withLastReply(key);
  }

  private update(id: string, change: (order: Order) => Order): void {
    const kept = readJson<DistributorOrderSearchResult>(key);
    if (!kept) return;
    const orders = kept.orders.map((order) => (order.id === id ? change(order) : order)).filter(isToBring);
    keepReply(key, { ...kept, orders });
  }
}
