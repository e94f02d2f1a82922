import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { catchError, defer, map, Observable, of, switchMap, takeUntil, throwError } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import type { Cart } from '#app/api/carts/types';
import { KavApiCatalogService } from '#app/api/catalog/client';
import { isAnswer, isRefused, mayStillArrive } from '#app/api/lost-answer';
import type { Order } from '#app/api/orders/types';
import { meansSameDay, readDay, today } from '#app/core/dates/date-reading';
import { AlertService } from '#app/core/messages/alert-service';
import { isReason } from '#app/core/messages/explain-failure';
import { Permissions } from '#app/core/session/permissions';
import { signedOut } from '#app/core/session/signed-in';
import { isAppOnline } from '#app/core/settings/app-mode';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { withBrowserLock } from '#app/core/storage/browser-lock';
import { LentContext, selectDepotId, selectWarehouses } from '#app/depots/index';
import { CartQueue } from '../cart-queue';
import { OrderCompletion } from '../order-record/order-completion';
import { OrderNews } from '../order-record/order-news';
import { findSame, findTwins, type OrderRecord, ordersSince } from '../order-record/order-record';
import { OrderRecords } from '../order-record/order-records';
import { cartWaitingOrderSent } from '../store/offline-actions';
import { workWhile } from '../work-while';
import { selectOfflinePricing } from './offline-cart';
import { priceAgain } from './present-prices';
import { type Departure, findArrived, toRecord, toRequest, type WaitingOrder } from './waiting-order';
import { WaitingOrders } from './waiting-orders';

/** Enough for a busy outlet, since the answer was lost. */
const inspectedOrders = 50;

const pauseAfter = (time: number): number => Math.min(2000 * time, 30_000);

/**
 * Sends what was ordered without the network, with its return and at every start, until nothing is left: one order at a
 * time, and each once.
 */
@Service()
export class WaitingOrderSender {
  private readonly signedOut$ = signedOut();
  private readonly alertService = inject(AlertService);
  private readonly cartQueue = inject(CartQueue);
  private readonly completion = inject(OrderCompletion);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly kavApiCatalogService = inject(KavApiCatalogService);
  private readonly lentContext = inject(LentContext);
  private readonly news = inject(OrderNews);
  private readonly permissions = inject(Permissions);
  private readonly records = inject(OrderRecords);
  private readonly store = inject(Store);
  private readonly pricing = this.store.selectSignal(selectOfflinePricing);
  private readonly settings = this.store.selectSignal(selectStoreSettings);
  private readonly depots = this.store.selectSignal(selectWarehouses);
  private readonly depotId = this.store.selectSignal(selectDepotId);
  private readonly waiting = inject(WaitingOrders);

  readonly send$ = workWhile(this.waiting.isAnyReady, pauseAfter, () => this.sendAll());

  /** Each that can go now. One that has to be tried again later holds up none of the others. */
  private sendAll(): Observable<unknown> {
    const failed = new Set<string>();
    const sendNext = (): Observable<unknown> => {
      const order = isAppOnline() ? this.waiting.next(failed) : undefined;
      if (!order) return of(null);
      const sending = this.inTurn(order).pipe(catchError(() => of(failed.add(order.id))));
      return sending.pipe(switchMap(sendNext));
    };
    return withBrowserLock('kav-offline-orders', defer(sendNext));
  }

  /** No outlet or depot is chosen meanwhile, and an order placed before the network went comes first. */
  private inTurn(order: WaitingOrder): Observable<unknown> {
    const step = () => (order.departure ? this.settleLost(order, order.departure) : this.send(order));
    return this.cartQueue.send(this.completion.finish().pipe(switchMap(step)));
  }

  private send(order: WaitingOrder): Observable<unknown> {
    const record = this.records.findWaiting(order.id);
    if (!record || order.isMissed === false) return this.sendAtItsPrice(order);
    return this.emptyCartOf(order, record).pipe(switchMap(() => this.sendAtItsPrice(order)));
  }

  /** Nobody orders at a price that he has not read. */
  private sendAtItsPrice(order: WaitingOrder): Observable<unknown> {
    if (!this.permissions.maySeeMoney()) return this.sendOnItsDay(order);
    return this.kavApiCatalogService.getOfflineCatalogNow(order.fulfillmentCenterId).pipe(
      switchMap(({ products = [] }) => {
        const { lines, total } = priceAgain(order, products, this.pricing());
        if (total <= (order.total ?? total)) return this.sendOnItsDay(order);
        return of(this.waiting.change(order.id, { lines, newTotal: total }));
      }),
    );
  }

  /** Other devices would order its lines again. The cart of the depot that is open has been finished already. */
  private emptyCartOf(
    { fulfillmentCenterId: id = '', storeId = '' }: WaitingOrder,
    record: OrderRecord,
  ): Observable<Cart> {
    const removing = this.kavApiCartsService
      .getCart()
      .pipe(switchMap((cart) => this.completion.removeLines(record, cart)));
    return this.lentContext.during({ id, storeId }, removing);
  }

  private sendOnItsDay(order: WaitingOrder): Observable<unknown> {
    const day = readDay(order.orderRequests.preferredDeliveryDate);
    // Asked first, and never answered by the background worker, whose days may be old ones while the network fails.
    return this.completion.latestOrders(inspectedOrders).pipe(
      switchMap((latest) => this.findDays(order).pipe(map((days) => ({ days, latest })))),
      switchMap(({ days, latest }) => {
        if (!this.waiting.isHere(order)) return of(null);
        if (order.isMissed === undefined && this.isOrdered(order, latest)) {
          this.waiting.change(order.id, { isMissed: true });
          return of(null);
        }
        if (day && days && !days.some((one) => meansSameDay(one, day))) {
          this.waiting.change(order.id, { days });
          return of(null);
        }
        const departure = { at: Date.now(), earlier: latest.map(({ number }) => number) };
        return this.waiting.depart(order, departure) ? this.request(order, departure) : of(null);
      }),
    );
  }

  /** A colleague, or the customer on another device, has ordered the same while it waited. */
  private isOrdered(order: WaitingOrder, latest: readonly Order[]): boolean {
    const others = this.records.withoutPlaced(latest);
    return findSame(order, others, new Date(order.keptAt).getTime()).length > 0;
  }

  private request(order: WaitingOrder, departure: Departure): Observable<unknown> {
    return this.kavApiCartsService.processOrderOffline(toRequest(order)).pipe(
      // It was meant to go out under the name of its own user.
      takeUntil(this.signedOut$),
      map((results) => results.find(({ succeeded }) => !succeeded)),
      catchError((error: unknown) =>
        isRefused(error)
          ? of({
              outletId: order.outletId,
              succeeded: false,
              errors: isReason(error.error) ? [error.error] : [],
            })
          : throwError(() => error),
      ),
      switchMap((refusal) => {
        if (!refusal) return this.arrive({ ...order, departure });
        this.waiting.refuse(order, refusal);
        return of(null);
      }),
      catchError((error: unknown) => this.noteFailure(order, departure, error)),
    );
  }

  /** Always fails, so that the order is tried again later. */
  private noteFailure(order: WaitingOrder, departure: Departure, error: unknown): Observable<never> {
    // A server that stumbles may have written the order before. Nothing more can come then.
    const lost = { ...departure, lostAt: isAnswer(error) ? 0 : Date.now() };
    this.waiting.change(order.id, { departure: lost, failures: (order.failures ?? 0) + 1 });
    const settled = isAnswer(error) ? this.settleLost(order, lost) : of(null);
    return settled.pipe(switchMap(() => throwError(() => error)));
  }

  /** Its answer was lost, perhaps together with the page that waited for it. */
  private settleLost(order: WaitingOrder, departure: Departure): Observable<unknown> {
    const { lostAt = Date.now() } = departure;
    this.waiting.change(order.id, { departure: { ...departure, lostAt } });
    return this.completion.latestOrders(inspectedOrders).pipe(
      switchMap((latest) => {
        // Another outlet has been chosen, and its orders say nothing about this one.
        if (!this.waiting.isHere(order)) return of(null);
        if (findArrived({ ...order, departure }, latest).length) return this.arrive({ ...order, departure });
        if (mayStillArrive(lostAt)) throw new Error('The order may still arrive');
        const givenUp = order.givenUp ?? (lostAt ? departure : undefined);
        this.waiting.change(order.id, { departure: undefined, givenUp });
        return of(null);
      }),
    );
  }

  private arrive(order: WaitingOrder): Observable<unknown> {
    this.waiting.forget(order.id);
    this.alertService.say('success', 'cart.waiting.sent', { isKept: true });
    this.store.dispatch(cartWaitingOrderSent());
    return order.departure?.earlier ? this.lookForTwins(order) : of(null);
  }

  /** Before the next order leaves, which may be like this one on purpose. */
  private lookForTwins(order: WaitingOrder): Observable<unknown> {
    return this.completion.latestOrders(inspectedOrders).pipe(
      map((latest) => {
        const arrived = findArrived(order, latest);
        if (!arrived.length) return;
        const record = toRecord(order);
        const numbers = arrived.map(({ number }) => number);
        const twins = findTwins(arrived, ordersSince(record, latest));
        if (order.total !== undefined) this.news.tellPrice(arrived, order.total);
        if (twins.length) this.news.tellTwins(arrived, twins);
        this.records.noteAgain(record, arrived);
        this.records.know(numbers);
        if (order.departure?.lostAt) {
          const again = [...numbers, ...twins.map(({ number }) => number)];
          this.records.remember({ ...record, numbers, again });
        }
        if (order.givenUp) {
          const lost = toRecord({ ...order, departure: order.givenUp });
          this.records.remember({ ...lost, again: numbers });
        }
      }),
      catchError(() => of(null)),
    );
  }

  /** Null where any day will do. Of another depot it is only known that no day comes back. */
  private findDays(order: WaitingOrder): Observable<string[] | null> {
    const day = readDay(order.orderRequests.preferredDeliveryDate);
    if (!day) return of(null);
    const isPast = day < today();
    const depotId = order.fulfillmentCenterId;
    if (depotId && depotId !== this.depotId()) {
      const { availableDeliveryDates: known = [] } = this.depots().find(({ id }) => id === depotId) ?? {};
      // The list may be as old as the order.
      return of(isPast ? known.filter((one) => Number(readDay(one)) >= Number(today())) : null);
    }
    if (this.settings()?.preferredDeliveryDateAsWeekOnCheckoutPage && !isPast) return of(null);
    return this.kavApiCartsService
      .getDeliveryDates('')
      .pipe(map((days) => (days.length || isPast ? days : null)));
  }
}
