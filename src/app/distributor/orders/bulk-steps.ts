import { inject, Service, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { compareAsc } from 'date-fns';
import { catchError, filter, firstValueFrom, from, map, mergeMap, type Observable, of, toArray } from 'rxjs';
import { KavApiDistributorsService } from '#app/api/distributor/client';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { UserType } from '#app/api/security/types';
import { selectUserType } from '#app/core/auth-state/selectors';
import { DateFormatParserService } from '#app/core/dates/date-format-parser-service';
import { Attendance } from '#app/core/inactivity/attendance';
import { injectTexts } from '#app/core/language/texts';
import { LoaderService } from '#app/core/loader/loader-service';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { askBeforeUnload } from '#app/core/session/ask-before-unload';
import { watchOwner } from '#app/core/session/kept-work';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { leftOrders, UnansweredOrders } from '#app/order-details/index';
import { OrderDates } from '#app/order-history/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { HeaderNotificationsService } from '#app/ui/toast/notifications-service';
import { lacksDay, ownDay, usualDay } from '../order-dialog/confirmed-day';
import { OrderSteps } from '../order-dialog/order-steps';
import { portalOrderAnswered } from '../order-dialog/step-news';
import { OrderOutcome, requestsAtOnce } from './order-outcome';
import { confirmed, withStatus } from './shown-order';

/** What becomes of an order. */
const after = {
  confirm: (order: Order) => confirmed(order),
  dispatch: (order: Order) => withStatus(order, OrderStatus.OnTheWay),
};

type Action = keyof typeof after;

const confirmFailed = 'distributor.distributor-orders-confirmed-failed-modal.';
const dispatchFailed = 'distributor.distributor-orders-dispatch-failed-modal.';

const idsOf = (orders: readonly Order[]): string[] => orders.map(({ id }) => id);
const numbersOf = (orders: readonly Order[]): string[] => orders.map(({ number }) => number);

/**
 * Confirms or dispatches several orders at once, and says what has become of them. Gives the ids of those that are
 * where they were, and fails where that holds for all of them.
 */
@Service()
export class BulkSteps {
  private readonly alertService = inject(AlertService);
  private readonly attendance = inject(Attendance);
  private readonly dates = inject(OrderDates);
  private readonly dateFormats = inject(DateFormatParserService);
  private readonly distributorsApi = inject(KavApiDistributorsService);
  private readonly modalService = inject(ModalService);
  private readonly notifications = inject(HeaderNotificationsService);
  private readonly outcome = inject(OrderOutcome);
  private readonly loaderService = inject(LoaderService);
  private readonly steps = inject(OrderSteps);
  private readonly store = inject(Store);
  private readonly settings = this.store.selectSignal(selectStoreSettings);
  private readonly textOf = injectTexts();
  private readonly unanswered = inject(UnansweredOrders);
  private readonly userType = this.store.selectSignal(selectUserType);
  /** So many presses are still being answered. With the tab, what is left of them would end. */
  private readonly running = signal(0);

  constructor() {
    askBeforeUnload(() => this.running() > 0);
  }

  /**
   * Leaves out the orders that their own dialog would not confirm either, such as those that wait for an answer, or
   * whose changes were left unsaved.
   */
  confirm(orders: readonly Order[]): Promise<readonly string[]> {
    const left = leftOrders.find().map(({ id }) => id);
    const busy = orders.filter((order) => this.unanswered.has(order) || left.includes(order.id));
    const free = orders.filter((order) => !busy.includes(order));
    return this.hold(free, () => this.confirmFree(free, busy));
  }

  private async confirmFree(free: readonly Order[], busy: readonly Order[]): Promise<readonly string[]> {
    const asksForDay = this.userType() !== UserType.OpcoDistributor;
    const withoutDay = free.filter((order) => asksForDay && lacksDay(order, this.settings()));
    const withDay = free.filter((order) => !withoutDay.includes(order));
    const changed = await this.ask('confirm', this.outcome.changedSince(withDay));
    const ready = withDay.filter((order) => !changed.includes(order));
    const isDated = (order: Order) => ownDay(order, this.settings()) !== null;
    const failed = [
      ...busy,
      ...(await this.move('confirm', ready.filter(isDated))),
      ...(await this.confirmSingly(ready.filter((order) => !isDated(order)))),
    ];
    this.tellLists('confirm', ready, failed);
    const reasons = [
      withoutDay.length && this.textOf(`${confirmFailed}without-day`, { orders: numbersOf(withoutDay) }),
      changed.length && this.textOf(`${confirmFailed}changed`, { orders: numbersOf(changed) }),
      failed.length && this.textOf(`${confirmFailed}content`, { orders: numbersOf(failed) }),
    ].filter((reason) => reason !== 0);
    if (reasons.length) {
      const done = this.tellDone(ready.filter((order) => !failed.includes(order)));
      this.tellFailed(confirmFailed, [...done, ...reasons].join(' '));
    } else if (this.modalService.isAnyOpen())
      this.notifications.showNotification('distributor.distributor-orders-confirmed-modal.title');
    else
      this.modalService.toggleModal(ModalId.distributorOrdersConfirmedModal, true, {
        days: this.daysOf(free),
      });
    return idsOf([...failed, ...withoutDay, ...changed]);
  }

  async dispatch(orders: readonly Order[]): Promise<readonly string[]> {
    const busy = orders.filter((order) => this.unanswered.has(order));
    const free = orders.filter((order) => !busy.includes(order));
    const failed = [...busy, ...(await this.hold(free, () => this.move('dispatch', free)))];
    this.tellLists('dispatch', free, failed);
    if (failed.length)
      this.tellFailed(dispatchFailed, this.textOf(`${dispatchFailed}content`, { orders: numbersOf(failed) }));
    else if (this.modalService.isAnyOpen())
      this.notifications.showNotification('distributor.distributor-orders-dispatched-modal.title');
    else this.modalService.toggleModal(ModalId.distributorOrdersDispatchedModal, true);
    return idsOf(failed);
  }

  /**
   * Several orders are confirmed for the days that they have. One without a day, or whose day has passed, is told its
   * day by itself, as from its own dialog. Gives the orders that are not confirmed.
   */
  private confirmSingly(orders: readonly Order[]): Promise<readonly Order[]> {
    const hasSignedOut = watchOwner();
    const failed = from(orders).pipe(
      mergeMap((order) => {
        // The others would be confirmed by whoever has signed in since.
        if (hasSignedOut()) return of(order);
        const day = this.dayOf(order);
        const sent = day && this.dateFormats.getFormattedDeliveryDate(day);
        return this.attendance.unasked(this.steps.confirm(order, sent, of(order))).pipe(
          catchError(() => of(null)),
          filter((step) => !step || step.hasMovedOn === true),
          map(() => order),
        );
      }, requestsAtOnce),
      toArray(),
    );
    return this.ask('confirm', failed);
  }

  /** Gives the orders that are not moved. */
  private async move(action: Action, orders: readonly Order[]): Promise<readonly Order[]> {
    if (!orders.length) return [];
    const ids = idsOf(orders);
    const request =
      action === 'confirm' ? this.distributorsApi.confirmOrders(ids) : this.distributorsApi.shipOrders(ids);
    const wanted = orders.map(after[action]);
    const step = this.attendance.unasked(request);
    const failed = await this.ask(action, this.outcome.ofSeveral(wanted, step, this.nameOf(action)));
    return orders.filter(({ id }) => failed.includes(id));
  }

  /** Somebody may have gone on to another list, or look at one of the orders. */
  private tellLists(action: Action, orders: readonly Order[], failed: readonly Order[]): void {
    for (const order of orders.filter((sent) => !failed.includes(sent)))
      this.store.dispatch(portalOrderAnswered({ id: order.id, order: after[action](order) }));
  }

  /**
   * Nothing else is done with the orders until all of it is answered. Hundreds may take minutes, so one glass stands for
   * all requests, and their user goes on as after any other.
   */
  private async hold<Answer>(orders: readonly Order[], work: () => Promise<Answer>): Promise<Answer> {
    const noteAnswer = this.unanswered.add(...orders);
    const cover = this.loaderService.cover({ mayGoOn: true });
    this.running.update((count) => count + 1);
    try {
      return await work();
    } finally {
      this.running.update((count) => count - 1);
      cover.unsubscribe();
      noteAnswer();
    }
  }

  private ask<Answer>(action: Action, request: Observable<Answer>): Promise<Answer> {
    return firstValueFrom(request.pipe(tellFailure(this.alertService, this.nameOf(action))));
  }

  /** As its button is called: whoever reads of a failure may be at one order by now. */
  private nameOf(action: Action): string {
    return this.textOf(`distributor.distributor-orders-page.dispatch-orders.${action}`);
  }

  /** Whoever reads what has failed has to know of the others, too. */
  private tellDone(orders: readonly Order[]): string[] {
    if (!orders.length) return [];
    const days = this.daysOf(orders);
    const text = days.length ? 'done-for' : 'done';
    return [this.textOf(confirmFailed + text, { count: orders.length, days })];
  }

  private tellFailed(texts: string, content: string): void {
    this.modalService.toggleModal(ModalId.notifyMe, true, {
      isNotification: true,
      title: `${texts}title`,
      content,
    });
  }

  private dayOf(order: Order): Date | null {
    return usualDay(order, this.dates.expectedDay(order), this.settings());
  }

  /** The days for which the orders are confirmed, since the list does not say them. */
  private daysOf(orders: readonly Order[]): string[] {
    const days = orders.flatMap((order) => this.dayOf(order) ?? []);
    return [...new Set(days.toSorted(compareAsc).map((day) => this.dates.deliveredOn(day)))];
  }
}
