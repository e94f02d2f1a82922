import { computed, DestroyRef, effect, inject, Injectable, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { DistributorOrderSearchCriteria } from '#app/api/distributor/types';
import type { Order } from '#app/api/orders/types';
import { DistributorOrdersService } from '#app/layout/index';
import { BulkSteps } from './bulk-steps';
import { DistributorOrders } from './distributor-orders';

const idsOf = (orders: readonly Order[]): ReadonlySet<string> => new Set(orders.map(({ id }) => id));

/** The orders that are ticked to be confirmed or dispatched together. Only what is listed can be ticked. */
@Injectable()
export class TickedOrders {
  private readonly destroyRef = inject(DestroyRef);
  private readonly orders = inject(DistributorOrders);
  private readonly service = inject(DistributorOrdersService);
  private readonly steps = inject(BulkSteps);

  private readonly ticked = signal<readonly Order[]>([]);
  readonly ids = computed(() => idsOf(this.ticked()));
  /** Ids of ticked orders that stand on pages to come, since the list was sorted anew. */
  private readonly awaited = signal<ReadonlySet<string>>(new Set());
  private readonly selected = computed(() => {
    const listed = idsOf(this.orders.list.rows());
    return this.ticked().filter(({ id }) => listed.has(id) || this.awaited().has(id));
  });
  /** Whether the orders of the pages to come are ticked too. */
  private isWholeList = false;

  constructor() {
    this.orders.isHeld = () => this.ticked().length > 0;
    effect(() => {
      const rows = this.orders.list.rows();
      const isOnItsWay = !rows.length && !this.orders.list.isEmpty();
      const isWhole = this.orders.list.isWhole();
      untracked(() => this.follow(rows, isOnItsWay, isWhole));
    });
    effect(() => this.service.selectedOrders.next(this.selected()));
    this.destroyRef.onDestroy(() => {
      this.service.selectedOrders.next([]);
      // The next list, or the next user, has other orders to send.
      this.service.isWaiting.set(false);
    });

    this.service.confirmAllEvent.pipe(takeUntilDestroyed()).subscribe(() => void this.send('confirm'));
    this.service.dispatchAllEvent.pipe(takeUntilDestroyed()).subscribe(() => void this.send('dispatch'));
  }

  tick(order: Order, isChecked: boolean): void {
    this.isWholeList = false;
    const others = this.ticked().filter(({ id }) => id !== order.id);
    this.ticked.set(isChecked ? [...others, order] : others);
  }

  /** No further orders follow where only the result of a search is ticked. */
  tickAll(shown: readonly Order[], isChecked: boolean): void {
    this.isWholeList = isChecked && shown === this.orders.list.rows();
    this.awaited.set(new Set());
    this.ticked.set(isChecked ? shown : []);
  }

  /** Orders that come in from now on have to be ticked one by one. */
  keepToSeen(): void {
    this.isWholeList = false;
  }

  /** A list that is only sorted anew still has all ticked orders, though not on its first page. */
  search(criteria: DistributorOrderSearchCriteria): void {
    const onlySorted = { ...this.orders.criteria(), sort: criteria.sort };
    const isSameList = JSON.stringify(onlySorted) === JSON.stringify(criteria);
    this.awaited.set(isSameList ? this.ids() : new Set());
    this.orders.search(criteria);
  }

  /** A new list keeps the ticks of what is still on it. */
  private follow(rows: readonly Order[], isOnItsWay: boolean, isWhole: boolean): void {
    if (!rows.length) this.isWholeList = false;
    if (isOnItsWay) return;
    // A ticked order is the one that is listed by now, since that is what the distributor sees.
    const asListed = (order: Order) => rows.find(({ id }) => id === order.id) ?? order;
    this.ticked.set(this.isWholeList ? rows : this.selected().map(asListed));
    const listed = idsOf(rows);
    this.awaited.update((ids) => new Set(isWhole ? [] : [...ids].filter((id) => !listed.has(id))));
  }

  private async send(action: 'confirm' | 'dispatch'): Promise<void> {
    const orders = this.selected();
    if (!orders.length || this.service.isWaiting()) return;
    this.service.isWaiting.set(true);
    try {
      this.finish(orders, await this.steps[action](orders));
    } catch {
      // All has failed, and the ticks stay for another try.
    } finally {
      if (!this.destroyRef.destroyed) this.service.isWaiting.set(false);
    }
  }

  /** Orders that were left out or have failed stay ticked, and so do those that were ticked meanwhile. */
  private finish(sent: readonly Order[], failed: readonly string[]): void {
    const done = idsOf(sent.filter(({ id }) => !failed.includes(id)));
    this.ticked.update((ticked) => ticked.filter(({ id }) => !done.has(id)));
    this.isWholeList = false;
    this.orders.restart();
  }
}
