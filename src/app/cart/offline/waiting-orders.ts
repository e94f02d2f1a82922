import { computed, inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import type { OfflineOrderResult } from '#app/api/carts/types';
import { selectAuthUser, selectContactOutlet } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { storedSignal } from '#app/core/storage/stored-signal';
import { OrderRecords } from '../order-record/order-records';
import {
  asQueue,
  type Departure,
  isAlike,
  needsCustomer,
  ordersOf,
  type WaitingOrder,
  type WaitingOutlet,
} from './waiting-order';

/** The server's answer, and the order beside it until the customer has dealt with it. */
export type Refused = OfflineOrderResult & { order: WaitingOrder };

/**
 * The orders placed without the network, in the browser's storage: they outlive a reload and a sign-out, and all tabs
 * share them. Each is its user's alone.
 */
@Service()
export class WaitingOrders {
  private readonly store = inject(Store);
  private readonly outlet = this.store.selectSignal(selectContactOutlet);
  private readonly user = this.store.selectSignal(selectAuthUser);
  private readonly queue = storedSignal<WaitingOutlet[]>(StorageKey.offlineOrderQueue, [], 'orders');
  private readonly refusals = storedSignal<Refused[]>(StorageKey.offlineFailedOrderQueue, [], 'order');

  readonly own = computed(() => ordersOf(this.queue()).filter(({ userId }) => userId === this.user()?.id));
  /** The customer has to decide something before they can go. */
  readonly undecided = computed(() => this.own().filter(needsCustomer));
  readonly refused = computed(() => this.refusals().filter(({ order }) => order.userId === this.user()?.id));
  /** Only at its own outlet can be seen whether it has arrived, or was ordered by others. Those that have failed go last. */
  private readonly ready = computed<readonly WaitingOrder[]>(() => {
    const orders = this.own().filter((order) => this.isHere(order) && !needsCustomer(order));
    const onTheirWay = orders.filter(({ departure }) => departure);
    return orders
      .filter((order) => order.departure ?? !onTheirWay.some((other) => isAlike(order, other)))
      .sort((one, other) => (one.failures ?? 0) - (other.failures ?? 0));
  });
  readonly isAnyReady = computed(() => this.ready().length > 0);

  constructor() {
    inject(OrderRecords)
      .missed$.pipe(takeUntilDestroyed())
      .subscribe(({ id }) => {
        if (id) this.write((order) => (order.id === id ? { isMissed: true, ...order } : order));
      });
  }

  /** None of those that have been tried already. */
  next(tried: ReadonlySet<string>): WaitingOrder | undefined {
    this.readAgain();
    return this.ready().find(({ id }) => !tried.has(id));
  }

  isHere({ outletId }: WaitingOrder): boolean {
    return outletId === this.outlet()?.id;
  }

  /** To be said before it leaves. False: the customer has taken it back meanwhile, or has to decide first. */
  depart({ id }: WaitingOrder, departure: Departure): boolean {
    const order = ordersOf(this.queue.now()).find((other) => other.id === id);
    if (!order || needsCustomer(order)) return false;
    this.change(id, { departure });
    return true;
  }

  /** False once it has left, perhaps just now. */
  isStillHere(id: string): boolean {
    this.readAgain();
    const isRefused = this.refusals().some(({ order }) => order.id === id);
    return isRefused || this.own().some((order) => order.id === id && !order.departure);
  }

  add(order: WaitingOrder): void {
    this.queue.set(asQueue([...ordersOf(this.queue.now()), order]));
  }

  change(id: string, changes: Partial<WaitingOrder>): void {
    this.write((order) => (order.id === id ? { ...order, ...changes } : order));
  }

  /** The customer has read what has changed, and it shall go all the same. */
  agree({ id, isMissed, newTotal, total }: WaitingOrder): void {
    this.change(id, isMissed ? { isMissed: false } : { total: newTotal ?? total, newTotal: undefined });
  }

  refuse(order: WaitingOrder, result: OfflineOrderResult): void {
    this.forget(order.id);
    this.refusals.set([...this.refusals.now(), { ...result, order }]);
  }

  /** The order goes no further from here. */
  forget(id: string): void {
    this.refusals.set(this.refusals.now().filter(({ order }) => order.id !== id));
    this.write((order) => (order.id === id ? [] : order));
  }

  private write(change: (order: WaitingOrder) => WaitingOrder | []): void {
    this.queue.set(asQueue(ordersOf(this.queue.now()).flatMap(change)));
  }

  /** Another tab may have done something a moment ago. */
  private readAgain(): void {
    this.queue.renew();
    this.refusals.renew();
  }
}
