import { HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { catchError, defer, expand, map, Observable, of, switchMap, takeUntil, tap, throwError } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import type { Order } from '#app/api/orders/types';
import { authUserLogout } from '#app/core/auth-state/actions';
import { selectContactOutlet } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { AlertService } from '#app/core/messages/alert-service';
import { isAppOnline } from '#app/core/settings/app-mode';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { withBrowserLock } from '#app/core/storage/browser-lock';
import { readJson } from '#app/core/storage/storage-service';
import { selectWarehouses } from '#app/depots/index';
import { CartQueue } from '../cart-queue';
import { OrderCompletion } from '../order-record/order-completion';
import { OrderNews } from '../order-record/order-news';
import { findTwins } from '../order-record/order-record';
import { cartWaitingOrderSent } from '../store/offline-actions';
import { findArrived, toRequest, type Waiting } from './waiting-order';
import { WaitingOrders } from './waiting-orders';

/** So long the server may still be at work on an order whose answer nobody waits for any more. */
const patience = 30_000;
/** Enough for a busy outlet, since the answer was lost. */
const inspectedOrders = 50;
/** The server has understood the order and does not want it. */
const refusals = [400, 403, 404, 422];

/** Sends what was ordered without the network: one order at a time, and each once. */
@Service()
export class WaitingOrderSender {
  private readonly actions$ = inject(Actions);
  private readonly alertService = inject(AlertService);
  private readonly cartQueue = inject(CartQueue);
  private readonly completion = inject(OrderCompletion);
  private readonly kavApiCartsService = inject(KavApiCartsService);
  private readonly news = inject(OrderNews);
  private readonly store = inject(Store);
  private readonly outlet = this.store.selectSignal(selectContactOutlet);
  private readonly settings = this.store.selectSignal(selectStoreSettings);
  private readonly centers = this.store.selectSignal(selectWarehouses);
  private readonly waiting = inject(WaitingOrders);

  /** Until none is left. Fails when one has to be tried again later. */
  sendAll(): Observable<unknown> {
    const next = defer(() => {
      this.waiting.readAgain();
      const order = isAppOnline() ? this.waiting.next() : undefined;
      return order ? this.inTurn(order) : of(null);
    });
    return withBrowserLock('kav-offline-orders', next.pipe(expand((order) => (order ? next : []))));
  }

  /** No outlet or depot is chosen meanwhile, and an order placed before the network went comes first. */
  private inTurn(order: Waiting): Observable<Waiting> {
    const turn = this.completion
      .finish()
      .pipe(switchMap(() => (order.departure ? this.findAgain(order) : this.send(order))));
    return this.cartQueue.send(turn).pipe(map(() => order));
  }

  private send(order: Waiting): Observable<unknown> {
    const isHere = this.isHere(order);
    const day = order.orderRequests.preferredDeliveryDate?.slice(0, 10);
    // Asked first, and never answered by the background worker, whose days may be old ones while the network fails.
    const latest$: Observable<Order[] | null> = isHere ? this.completion.latestOrders() : of(null);
    return latest$.pipe(
      switchMap((latest) => this.findDays(order, isHere).pipe(map((days) => ({ days, latest })))),
      switchMap(({ days, latest }) => {
        if (isHere !== this.isHere(order)) return of(null);
        if (day && days && !days.includes(day)) {
          this.waiting.change(order.id, isHere ? { days } : { waitsForOutlet: true });
          return of(null);
        }
        const earlier = latest?.map(({ number }) => number) ?? null;
        const departure = { at: Date.now(), earlier };
        this.waiting.change(order.id, { departure });
        return this.request({ ...order, departure });
      }),
    );
  }

  private isHere({ outletId }: Waiting): boolean {
    return outletId === this.outlet()?.id;
  }

  private request(order: Waiting): Observable<unknown> {
    return this.kavApiCartsService.processOrderOffline(toRequest(order)).pipe(
      // It was meant to go out under the name of its own user.
      takeUntil(this.actions$.pipe(ofType(authUserLogout))),
      map((results) => results.find(({ succeeded }) => !succeeded)),
      catchError((error: unknown) =>
        error instanceof HttpErrorResponse && refusals.includes(error.status)
          ? of({ outletId: order.outletId, succeeded: false })
          : throwError(() => error),
      ),
      switchMap((refusal) => {
        if (!refusal) return this.arrive(order);
        this.waiting.refuse(order, refusal);
        return of(null);
      }),
    );
  }

  /** Its answer was lost. */
  private findAgain(order: Waiting): Observable<unknown> {
    return this.completion.latestOrders(inspectedOrders).pipe(
      switchMap((latest) => {
        // Another outlet has been chosen meanwhile, and its orders say nothing about this one.
        if (!this.isHere(order)) return of(null);
        if (findArrived(order, latest).length) return this.arrive(order);
        if (Math.abs(Date.now() - (order.departure?.at ?? 0)) < patience) {
          throw new Error('The order may still arrive');
        }
        this.waiting.change(order.id, { departure: undefined });
        return of(null);
      }),
    );
  }

  private arrive(order: Waiting): Observable<unknown> {
    this.waiting.strikeOff(order);
    this.alertService.success(null, true, 'cart.waiting.sent');
    this.store.dispatch(cartWaitingOrderSent());
    return order.departure?.earlier ? this.lookForTwins(order) : of(null);
  }

  /** Before the next order leaves, which may be like this one on purpose. */
  private lookForTwins(order: Waiting): Observable<unknown> {
    return this.completion.latestOrders().pipe(
      tap((latest) => {
        const arrived = findArrived(order, latest);
        const twins = findTwins(arrived.slice(0, 1), arrived);
        if (twins.length) this.news.tellTwins([...arrived.slice(0, 1), ...twins]);
      }),
      catchError(() => of(null)),
    );
  }

  /** Null where any day will do. Of another depot or outlet it is only known that no day comes back. */
  private findDays(order: Waiting, isHere: boolean): Observable<string[] | null> {
    const day = order.orderRequests.preferredDeliveryDate?.slice(0, 10);
    if (!day) return of(null);
    const isPast = day < new Date().toISOString().slice(0, 10);
    const centerId = order.fulfillmentCenterId;
    if (!isHere || (centerId && centerId !== readJson<FulfillmentCenter>(StorageKey.fulfillmentCenter)?.id)) {
      const center = this.centers().find(({ id }) => id === centerId);
      return of(isPast ? (center?.availableDeliveryDates ?? []) : null);
    }
    if (this.settings()?.preferredDeliveryDateAsWeekOnCheckoutPage && !isPast) return of(null);
    return this.kavApiCartsService
      .getDeliveryDates('')
      .pipe(map((days) => (days.length || isPast ? days.map((one) => one.slice(0, 10)) : null)));
  }
}
