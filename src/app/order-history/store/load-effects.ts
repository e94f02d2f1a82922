import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { format, subMonths } from 'date-fns';
import { filter, map, switchMap, takeUntil, timer } from 'rxjs';
import { KavApiOrdersService } from '#app/api/orders/client';
import { authUserLogout } from '#app/core/auth-state/actions';
import { FeaturesService } from '#app/core/features/features-service';
import { failureTo } from '#app/core/store/operators';
import { StoreService } from '#app/core/store/store-service';
import { OrderService } from '../order-service';
import * as orders from './actions';
import { selectSearchOrdersCriteria } from './selectors';

/** So long, in milliseconds, the page that is opening has the network for itself. */
const pause = 3000;

/** Reads lists of orders. */
@Service()
export class OrderLoadEffects {
  private readonly actions$ = inject(Actions);
  private readonly featuresService = inject(FeaturesService);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly orderService = inject(OrderService);
  private readonly storeService = inject(StoreService);
  private readonly signedOut$ = this.actions$.pipe(ofType(authUserLogout));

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
      map(
        () =>
          this.storeService.getSelector(selectSearchOrdersCriteria) ??
          this.orderService.getDefaultSearchCriteria(),
      ),
      switchMap((criteria) =>
        this.orderService.getOrders(criteria).pipe(
          takeUntil(this.signedOut$),
          map((result) => orders.ordersResponseFetched(result)),
          failureTo((error) => orders.ordersResponseError(error)),
        ),
      ),
    ),
  );

  /** Kept for the time without the network. */
  readonly getOrdersPrevious$ = createEffect(() =>
    this.actions$.pipe(
      ofType(orders.ordersPreviousPending),
      filter(() => this.featuresService.Pwa),
      switchMap(() =>
        timer(pause).pipe(
          switchMap(() => this.previousOrders()),
          takeUntil(this.signedOut$),
          map((previous) => orders.ordersPreviousFetched(previous)),
          failureTo((error) => orders.ordersError(error)),
        ),
      ),
    ),
  );

  readonly getLastOrder$ = createEffect(() =>
    this.actions$.pipe(
      ofType(orders.ordersLastPending),
      switchMap(() =>
        this.kavApiOrdersService.getLatestOrders({ pageSize: 1 }).pipe(
          takeUntil(this.signedOut$),
          map(this.orderService.withPayments),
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

  private previousOrders() {
    const day = (date: Date) => format(date, 'yyyy/MM/dd');
    const today = new Date();
    return this.kavApiOrdersService
      .getLatestOrders({ pageSize: 100, startDate: day(subMonths(today, 3)), endDate: day(today) })
      .pipe(map(this.orderService.withPayments));
  }
}
