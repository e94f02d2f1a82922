import { computed, inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import type { OfflineOrderResult } from '#app/api/carts/types';
import { selectAuthUser, selectContactOutlet } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { storedSignal } from '#app/core/storage/stored-signal';
import { OrderRecords } from '../order-record/order-records';
import {
  allOrders,
  type Departure,
  isAlike,
  isSameOrder,
  needsCustomer,
  type Waiting,
  type WaitingOrder,
  type WaitingOutlet,
  withChange,
  withOrder,
} from './waiting-order';

/** The server's answer, and the order beside it until the customer has dealt with it. */
export type Refused = OfflineOrderResult & { order: Waiting };

/**
 * The orders placed without the network, in the browser's storage: they outlive a reload and a sign-out, and all tabs
 * share them. Each is its user's alone.
 */
@Service()
export class WaitingOrders {
  private readonly store = inject(Store);
  private readonly outlet = this.store.selectSignal(selectContactOutlet);
  private readonly user = this.store.selectSignal(selectAuthUser);
  private readonly queue = storedSignal<WaitingOutlet[]>(StorageKey.offlineOrderQueue, []);
  private readonly refusals = storedSignal<Refused[]>(StorageKey.offlineFailedOrderQueue, []);

  readonly own = computed(() => allOrders(this.queue()).filter(({ userId }) => userId === this.user()?.id));
  /** The customer has to decide something before they can go. */
  readonly undecided = computed(() => this.own().filter(needsCustomer));
  readonly refused = computed(() => this.refusals().filter(({ order }) => order.userId === this.user()?.id));
  /** Those of the outlet that is chosen go first, and those that have failed last. */
  private readonly ready = computed<readonly Waiting[]>(() => {
    const orders = this.own().filter((order) => !needsCustomer(order));
    const onTheirWay = orders.filter(({ departure }) => departure);
    const mayLeave = (order: Waiting) =>
      !onTheirWay.some((other) => isAlike(order, other)) && (this.isHere(order) || !order.waitsForOutlet);
    return orders
      .filter((order) => (order.departure ? this.isHere(order) : this.outlet() && mayLeave(order)))
      .sort(
        (one, other) =>
          Number(this.isHere(other)) - Number(this.isHere(one)) ||
          (one.failures ?? 0) - (other.failures ?? 0),
      );
  });
  readonly isAnyReady = computed(() => this.ready().length > 0);

  constructor() {
    inject(OrderRecords)
      .missed$.pipe(takeUntilDestroyed())
      .subscribe(({ id }) => {
        if (id) this.queue.set(withChange(this.queue.now(), id, (order) => ({ isMissed: true, ...order })));
      });
  }

  /** None of those that have been tried already. */
  next(tried: ReadonlySet<string>): Waiting | undefined {
    this.readAgain();
    return this.ready().find(({ id }) => !tried.has(id));
  }

  isHere({ outletId }: Waiting): boolean {
    return outletId === this.outlet()?.id;
  }

  /** To be said before it leaves. False: the customer has taken it back meanwhile, or has to decide first. */
  depart({ id }: Waiting, departure: Departure): boolean {
    const order = allOrders(this.queue.now()).find((other) => other.id === id);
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

  add(outletId: string, order: WaitingOrder): void {
    this.queue.set(withOrder(this.queue.now(), outletId, order));
  }

  change(id: string, changes: Partial<WaitingOrder>): void {
    this.queue.set(withChange(this.queue.now(), id, (order) => ({ ...order, ...changes })));
  }

  /** The customer has read what has changed, and it shall go all the same. */
  agree({ id, isMissed, newTotal, total }: Waiting): void {
    this.change(id, isMissed ? { isMissed: false } : { total: newTotal ?? total, newTotal: undefined });
  }

  /** The server has it. A second one like it could be taken for this one by whoever sees only the list of orders. */
  strikeOff(arrived: Waiting): void {
    const twins = allOrders(this.queue.now()).filter(
      (other) => other.id !== arrived.id && isSameOrder(other, arrived),
    );
    const marked = twins.reduce(
      (queue, { id }) => withChange(queue, id, (order) => ({ ...order, waitsForOutlet: true })),
      this.queue.now(),
    );
    this.queue.set(withChange(marked, arrived.id, () => null));
  }

  refuse(order: Waiting, result: OfflineOrderResult): void {
    this.refusals.set([...this.refusals.now(), { ...result, order }]);
    this.queue.set(withChange(this.queue.now(), order.id, () => null));
  }

  /** The customer has dealt with an order that could not go on. */
  forget(id: string): void {
    this.refusals.set(this.refusals.now().filter(({ order }) => order.id !== id));
    this.queue.set(withChange(this.queue.now(), id, () => null));
  }

  /** Another tab may have done something a moment ago. */
  private readAgain(): void {
    this.queue.renew();
    this.refusals.renew();
  }
}
