import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { type Action, Store } from '@ngrx/store';
import { subMonths } from 'date-fns';
import {
  catchError,
  delayWhen,
  EMPTY,
  filter,
  forkJoin,
  map,
  mergeMap,
  Observable,
  switchMap,
  takeUntil,
  tap,
  throwError,
  timer,
} from 'rxjs';
import { isAnswer } from '#app/api/lost-answer';
import { KavApiOrdersService } from '#app/api/orders/client';
import type { Order, OrderSearchCriteria, OrderSearchResult } from '#app/api/orders/types';
import {
  cartCreateOrdersSuccess,
  cartCreateOrderSuccess,
  cartOrderFound,
  cartOrderPartFound,
  cartRestored,
  cartWaitingOrderSent,
} from '#app/cart/index';
import { authUserLogout } from '#app/core/auth-state/actions';
import { FeaturesService } from '#app/core/features/features-service';
import { OutletChoice } from '#app/core/session/outlet-choice';
import { signedOut } from '#app/core/session/signed-in';
import { settingsToggleOnline } from '#app/core/settings/actions';
import { isAppOnline } from '#app/core/settings/app-mode';
import { selectStoreSettings } from '#app/core/settings/selectors';
import { failWhereItHangs } from '#app/core/storage/last-reply';
import { failureTo, firstTruthy } from '#app/core/store/operators';
import { OrderService } from '../order-service';
import * as orders from './actions';
import { joinedPages } from './joined-pages';
import { dayOf, noteKept, outdateKeptOrders, readKeptDay, tomorrow } from './kept-orders';
import { selectOrdersFetched, selectSearchOrdersCriteria } from './selectors';

/** So long, in milliseconds, the page that is opening has the network for itself. */
const pause = 3000;

/** Reads lists of orders. */
@Service()
export class OrderLoadEffects {
  private readonly actions$ = inject(Actions);
  private readonly featuresService = inject(FeaturesService);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly orderService = inject(OrderService);
  private readonly outletChoice = inject(OutletChoice);
  private readonly store = inject(Store);
  private readonly criteria = this.store.selectSignal(selectSearchOrdersCriteria);
  private readonly isFetched = this.store.selectSignal(selectOrdersFetched);
  private readonly signedOut$ = signedOut();

  readonly setDefaultSearchCriteria$ = createEffect(() =>
    this.actions$.pipe(
      ofType(orders.ordersSetDefaultSearchCriteria),
      map(() => orders.ordersUpdateSearchCriteria(this.orderService.getDefaultSearchCriteria())),
    ),
  );

  readonly search$ = createEffect(() =>
    this.actions$.pipe(
      ofType(orders.ordersUpdateSearchCriteria, orders.ordersNextPage),
      map(() => orders.ordersResponsePending()),
    ),
  );

  /** The page itself says that a search failed, and offers another try. */
  readonly getOrders$ = createEffect(() =>
    this.actions$.pipe(
      ofType(orders.ordersResponsePending),
      map(() => this.criteria() ?? this.orderService.getDefaultSearchCriteria()),
      switchMap((criteria) =>
        this.orderService.getOrders(criteria).pipe(
          takeUntil(this.signedOut$),
          map((result) => orders.ordersResponseFetched(result)),
          failureTo((error) => orders.ordersResponseError(error)),
        ),
      ),
    ),
  );

  /** Nobody has asked for it, so a failure needs no words. What changes meanwhile is newer than the answers. */
  readonly renewOrders$ = createEffect(() =>
    this.actions$.pipe(
      ofType(orders.ordersRenewalPending),
      switchMap(({ payload: criteria }) =>
        this.readPages(criteria).pipe(
          takeUntil(
            this.actions$.pipe(
              ofType(
                authUserLogout,
                orders.ordersResponsePending,
                orders.ordersChangeStatus,
                orders.ordersChangeRating,
                orders.updateOrder,
              ),
            ),
          ),
          map((result) => orders.ordersRenewed(result)),
          catchError(() => EMPTY),
        ),
      ),
    ),
  );

  readonly wentOffline$ = createEffect(() =>
    this.actions$.pipe(
      ofType(settingsToggleOnline),
      filter(({ payload: isOnline }) => !isOnline),
      map(() => orders.ordersPreviousPending()),
    ),
  );

  /** The page that shows orders may have opened before this one was known to have arrived, or went back to the cart. */
  readonly orderCameOrWent$ = createEffect(() =>
    this.actions$.pipe(
      ofType(cartOrderFound, cartOrderPartFound, cartRestored, cartWaitingOrderSent),
      mergeMap(() => [
        orders.ordersLastPending(),
        orders.ordersPreviousPending(),
        ...(this.isFetched() ? [this.searchAgain()] : []),
      ]),
    ),
  );

  /** What the customer finds without the network, so it follows each order that comes, changes or goes. */
  readonly getOrdersPrevious$ = createEffect(() =>
    this.actions$.pipe(
      ofType(
        orders.ordersPreviousPending,
        orders.ordersChangeStatus,
        orders.ordersChangeRating,
        orders.updateOrder,
        cartCreateOrdersSuccess,
        cartCreateOrderSuccess,
      ),
      filter(() => this.featuresService.Pwa),
      tap(outdateKeptOrders),
      switchMap(() =>
        // Who leaves the network may be without it at any moment.
        timer(isAppOnline() ? pause : 0).pipe(
          switchMap(() => this.previousOrders()),
          takeUntil(this.signedOut$),
          map((previous) => orders.ordersPreviousFetched(previous)),
          failureTo(() => orders.ordersPreviousError()),
        ),
      ),
    ),
  );

  readonly getLastOrder$ = createEffect(() =>
    this.actions$.pipe(
      ofType(orders.ordersLastPending),
      switchMap(() =>
        this.readLatest({ pageSize: 1 }).pipe(
          takeUntil(this.signedOut$),
          map((latestOrder) => orders.ordersLastFetched({ latestOrder })),
          failureTo(() => orders.ordersLastError()),
        ),
      ),
    ),
  );

  readonly getOrderCustomerRejectReasons$ = createEffect(() =>
    this.actions$.pipe(
      ofType(orders.ordersCustomerRejectReasons),
      switchMap(() =>
        this.kavApiOrdersService.getCustomerOrderRejectionReasons().pipe(
          map((reasons) => orders.ordersCustomerRejectReasonsSuccess(reasons)),
          failureTo((error) => orders.ordersError(error)),
        ),
      ),
    ),
  );

  /** Up to the one that the criteria name. */
  private readPages(criteria: OrderSearchCriteria): Observable<OrderSearchResult> {
    const pages = Array.from({ length: criteria.pageNumber }, (_, index) =>
      this.orderService.getOrders({ ...criteria, pageNumber: index + 1 }),
    );
    return forkJoin(pages).pipe(map((results) => results.reduce(joinedPages)));
  }

  /** A new order stands on the first page, and later ones only join the list. */
  private searchAgain(): Action {
    const criteria = this.criteria();
    return criteria && criteria.pageNumber > 1
      ? orders.ordersUpdateSearchCriteria(criteria)
      : orders.ordersResponsePending();
  }

  private previousOrders(): Observable<Order[]> {
    const [lastDay, keptDay] = [tomorrow(), readKeptDay()];
    const latest = this.ordersUntil(lastDay);
    if (!keptDay || keptDay === lastDay) return latest;
    return latest.pipe(
      failWhereItHangs(),
      catchError((error: unknown) => (isAnswer(error) ? throwError(() => error) : this.ordersUntil(keptDay))),
    );
  }

  private ordersUntil(endDate: string): Observable<Order[]> {
    const startDate = dayOf(subMonths(new Date(endDate), 3));
    return this.readLatest({ pageSize: 100, startDate, endDate }).pipe(tap(() => noteKept(endDate)));
  }

  /** At a start the orders may come first, and only the store's settings say which amount of them is shown. */
  private readLatest(wanted: Parameters<KavApiOrdersService['getLatestOrders']>[0]): Observable<Order[]> {
    const reading = this.kavApiOrdersService.getLatestOrders(wanted);
    return this.outletChoice
      .readOwn(reading, ([latest]) => latest?.outletId)
      .pipe(
        delayWhen(() => this.store.select(selectStoreSettings).pipe(firstTruthy())),
        map(this.orderService.withPayments),
      );
  }
}
