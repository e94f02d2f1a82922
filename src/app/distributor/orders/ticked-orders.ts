import { computed, DestroyRef, effect, inject, Injectable, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngrx/store';
import { compareAsc } from 'date-fns';
import { firstValueFrom } from 'rxjs';
import { KavApiDistributorsService } from '#app/api/distributor/client';
import type { DistributorOrderSearchCriteria } from '#app/api/distributor/types';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { DistributorOrdersService } from '#app/layout/index';
import { OrderDates } from '#app/order-history/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { awaitedDay } from '../order-dialog/delivery-day';
import { DistributorOrders } from './distributor-orders';
import { OrderOutcome } from './order-outcome';

const failedTexts = {
  confirm: 'distributor.distributor-orders-confirmed-failed-modal.',
  dispatch: 'distributor.distributor-orders-dispatch-failed-modal.',
};

const idsOf = (orders: readonly Order[]): ReadonlySet<string> => new Set(orders.map(({ id }) => id));

/** The orders that are ticked to be confirmed or dispatched together. Only what is listed can be ticked. */
@Injectable()
export class TickedOrders {
  private readonly alertService = inject(AlertService);
  private readonly dates = inject(OrderDates);
  private readonly distributorsApi = inject(KavApiDistributorsService);
  private readonly modalService = inject(ModalService);
  private readonly orders = inject(DistributorOrders);
  private readonly outcome = inject(OrderOutcome);
  private readonly service = inject(DistributorOrdersService);
  private readonly settings = inject(Store).selectSignal(selectStoreSettings);

  private readonly ticked = signal<readonly Order[]>([]);
  readonly ids = computed(() => idsOf(this.ticked()));
  /** Ids of those that stand on pages to come, since the list was sorted anew. */
  private readonly awaited = signal<ReadonlySet<string>>(new Set());
  private readonly selected = computed(() => {
    const listed = idsOf(this.orders.list.rows());
    return this.ticked().filter(({ id }) => listed.has(id) || this.awaited().has(id));
  });
  /** The pages to come are ticked too. */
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
    inject(DestroyRef).onDestroy(() => this.service.selectedOrders.next([]));

    this.service.confirmAllEvent.pipe(takeUntilDestroyed()).subscribe(() => void this.send('confirm'));
    this.service.dispatchAllEvent.pipe(takeUntilDestroyed()).subscribe(() => void this.send('dispatch'));
  }

  tick(order: Order, isChecked: boolean): void {
    this.isWholeList = false;
    const others = this.ticked().filter(({ id }) => id !== order.id);
    this.ticked.set(isChecked ? [...others, order] : others);
  }

  /** Of those that a search has found, no others follow. */
  tickAll(shown: readonly Order[], isChecked: boolean): void {
    this.isWholeList = isChecked && shown === this.orders.list.rows();
    this.awaited.set(new Set());
    this.ticked.set(isChecked ? shown : []);
  }

  /** What comes in from now on has to be ticked by itself. */
  keepToSeen(): void {
    this.isWholeList = false;
  }

  /** Sorted anew, the list still has all that is ticked, though not on its first page. */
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
    this.ticked.set(this.isWholeList ? rows : this.selected());
    const listed = idsOf(rows);
    this.awaited.update((ids) => new Set(isWhole ? [] : [...ids].filter((id) => !listed.has(id))));
  }

  private async send(action: 'confirm' | 'dispatch'): Promise<void> {
    const orders = this.selected();
    const ids = orders.map(({ id }) => id);
    if (!ids.length || this.service.isWaiting()) return;
    this.service.isWaiting.set(true);
    const moving =
      action === 'confirm'
        ? this.outcome.ofSeveral(ids, this.distributorsApi.confirmOrders(ids), OrderStatus.Confirmed)
        : this.outcome.ofSeveral(ids, this.distributorsApi.shipOrders(ids), OrderStatus.OnTheWay);
    try {
      const failed = await firstValueFrom(moving.pipe(tellFailure(this.alertService)));
      this.finish(failed);
      this.tell(action, orders, failed.length > 0);
    } catch {
      // The ticks stay for another try.
    } finally {
      this.service.isWaiting.set(false);
    }
  }

  /** What failed stays ticked. */
  private finish(failed: readonly string[]): void {
    this.ticked.update((ticked) => ticked.filter(({ id }) => failed.includes(id)));
    this.isWholeList = false;
    this.orders.restart();
  }

  private tell(action: 'confirm' | 'dispatch', orders: readonly Order[], haveSomeFailed: boolean): void {
    if (haveSomeFailed) {
      const texts = failedTexts[action];
      this.modalService.toggleModal(ModalId.notifyMe, true, {
        isNotification: true,
        title: `${texts}title`,
        content: `${texts}content`,
      });
    } else if (action === 'confirm') {
      this.modalService.toggleModal(ModalId.distributorOrdersConfirmedModal, true, {
        days: this.daysOf(orders),
      });
    } else {
      this.modalService.toggleModal(ModalId.distributorOrdersDispatchedModal, true);
    }
  }

  /** For which the orders are confirmed, since the list does not say. */
  private daysOf(orders: readonly Order[]): string[] {
    const isWeek = this.settings()?.preferredDeliveryDateAsWeekOnCheckoutPage;
    const days = orders.flatMap((order) => awaitedDay(order, isWeek) ?? []);
    return [...new Set(days.toSorted(compareAsc).map((day) => this.dates.deliveredOn(day)))];
  }
}
