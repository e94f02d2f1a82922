import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { defer, distinctUntilChanged, EMPTY, filter, map, pairwise, takeUntil, tap, timer } from 'rxjs';
import { AppInsightsService, TelemetryEventName } from '#app/core/analytics/index';
import { authUserLogout } from '#app/core/auth-state/actions';
import { selectContactOutlet } from '#app/core/auth-state/selectors';
import { payload } from '#app/core/store/operators';
import { UnsentChanges } from '../leaving/unsent-changes';
import { ProductsBuffer } from '../products-buffer/products-buffer';
import { PurchaseOrderNews } from '../purchase-order-news';
import {
  cartAddPendingChanges,
  cartClearProcessChanges,
  cartClearWithApiRequest,
  cartDataUpdated,
  cartFetched,
  cartInProgress,
  cartOutletChanged,
  cartPending,
  cartRestored,
} from './actions';
import { cartCreateOrdersSuccess, cartCreateOrderSuccess } from './checkout-actions';
import { cartOfflineClear } from './offline-actions';
import { cartCreateReorder } from './order-actions';

/** So long after its page has gone. */
const latestArrival = 20_000;

/** Feeds the products buffer, and ends what was meant for a cart that is gone. */
@Service()
export class ProductsBufferEffects {
  private readonly actions$ = inject(Actions);
  private readonly productsBuffer = inject(ProductsBuffer);
  private readonly purchaseOrders = inject(PurchaseOrderNews);
  private readonly store = inject(Store);
  private readonly telemetry = inject(AppInsightsService);

  constructor() {
    inject(UnsentChanges).watch();
  }

  /** Screens shall show what an earlier page has left unsent as soon as they show the cart. */
  readonly cartOpened$ = createEffect(() => defer(() => this.productsBuffer.left()));

  /** A save that a reload has cut off may still arrive after later ones and undo them, while the screen shows them. */
  readonly saveCutOff$ = createEffect(() =>
    defer(() => (this.productsBuffer.wasCutOff ? timer(latestArrival) : EMPTY)).pipe(
      map(() => cartPending(true)),
      takeUntil(this.actions$.pipe(ofType(authUserLogout))),
    ),
  );

  readonly CartAddItem$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(cartInProgress),
        payload(),
        tap((change) => this.productsBuffer.add(change)),
      ),
    { dispatch: false },
  );

  readonly cartReplaced$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(cartFetched, cartDataUpdated, cartRestored),
        payload(),
        tap((news) => this.productsBuffer.settle(news)),
      ),
    { dispatch: false },
  );

  readonly cartEmptied$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(cartClearWithApiRequest, cartCreateReorder),
        tap(() => this.productsBuffer.forget()),
      ),
    { dispatch: false },
  );

  /** How long a change takes to reach the server. */
  readonly changeTimed$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(cartAddPendingChanges, cartClearProcessChanges),
        tap(({ type }) =>
          type === cartAddPendingChanges.type
            ? this.telemetry.startTrackingEvent(TelemetryEventName.CartChangedOnline)
            : this.telemetry.endTrackingEvent(TelemetryEventName.CartChangedOnline),
        ),
      ),
    { dispatch: false },
  );

  readonly signedOut$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(authUserLogout),
        tap(() => this.productsBuffer.stop()),
      ),
    { dispatch: false },
  );

  /** Also when it was chosen in another tab. */
  readonly outletChanged$ = createEffect(() =>
    this.store.select(selectContactOutlet).pipe(
      map((outlet) => outlet?.id),
      distinctUntilChanged(),
      pairwise(),
      filter(([before, now]) => Boolean(before && now)),
      map(() => cartOutletChanged()),
    ),
  );

  readonly purchaseOrdersDone$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(
          cartClearWithApiRequest,
          cartCreateReorder,
          cartOfflineClear,
          cartCreateOrderSuccess,
          cartCreateOrdersSuccess,
          authUserLogout,
        ),
        tap(() => this.purchaseOrders.placed.set([])),
      ),
    { dispatch: false },
  );
}
