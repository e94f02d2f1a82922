import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { defer, filter, map, merge, mergeMap, type Observable, startWith, switchMap, tap, timer } from 'rxjs';
import { AppInsightsService, TelemetryEventName } from '#app/core/analytics/index';
import { authUserLogout } from '#app/core/auth-state/actions';
import { isSignedIn } from '#app/core/session/signed-in';
import { stepKind, UnfinishedSteps } from '#app/core/session/unfinished-steps';
import { isAppOnline } from '#app/core/settings/app-mode';
import { onAction } from '#app/core/store/on-action';
import { OrderCompletion } from '../order-record/order-completion';
import { CartLinesService } from '../products-buffer/cart-lines-service';
import { changesAtRest, changesOfOtherTabs } from '../products-buffer/kept-changes';
import { LateSaves, type Undone } from '../products-buffer/late-saves';
import { ProductsBuffer } from '../products-buffer/products-buffer';
import { PurchaseOrderState } from '../purchase-order-state';
import {
  cartAddPendingChanges,
  cartClearChangedItems,
  cartClearProcessChanges,
  cartClearWithApiRequest,
  cartDataUpdated,
  cartFetched,
  cartInProgress,
  cartPending,
  cartRestored,
} from './actions';
import { cartCreateOrdersSuccess, cartCreateOrderSuccess } from './checkout-actions';
import { cartOfflineClear, cartOfflineOrdered } from './offline-actions';
import { cartCreateReorder } from './order-actions';

/** Since the answer of a save was lost; for so long it may still arrive. */
const looks = [3000, 8000, 20_000, 40_000, 60_000];

const undoneLines = stepKind<Undone>('undone-lines');

/** Feeds the products buffer, and ends what was meant for a cart that is gone. */
@Service()
export class ProductsBufferEffects {
  private readonly actions$ = inject(Actions);
  private readonly cartLines = inject(CartLinesService);
  private readonly lateSaves = inject(LateSaves);
  private readonly orderCompletion = inject(OrderCompletion);
  private readonly productsBuffer = inject(ProductsBuffer);
  private readonly purchaseOrders = inject(PurchaseOrderState);
  private readonly steps = inject(UnfinishedSteps);
  private readonly telemetry = inject(AppInsightsService);

  /** Screens shall show what an earlier page has left unsent as soon as they show the cart. */
  readonly cartOpened$ = createEffect(() => defer(() => this.productsBuffer.left()));

  /** Another tab has made them, or this one has found them with the cart. */
  readonly changesLeft$ = createEffect(
    () =>
      merge(changesOfOtherTabs(), this.actions$.pipe(ofType(cartClearChangedItems))).pipe(
        // The browser tells a moment late of what has just been typed in another tab, which has the say about it.
        switchMap(changesAtRest),
        tap(() => this.productsBuffer.adopt()),
      ),
    { dispatch: false },
  );

  readonly saveUndone$ = createEffect(
    () =>
      this.cartLines.undone.pipe(
        mergeMap((undone) => {
          const puttingBack = this.putBack(undone);
          // The page may close before the orders are read, and the next one would take the empty cart as right.
          return undone.isEmptied ? this.steps.during(undoneLines, undone, undone, puttingBack) : puttingBack;
        }),
      ),
    { dispatch: false },
  );

  /** A save that arrives late undoes newer ones, while the screen still shows them. */
  readonly saveLost$ = createEffect(() =>
    defer(() => {
      // Whose page is gone.
      this.lateSaves.lose();
      return this.lateSaves.lost.pipe(startWith(null));
    }).pipe(
      filter(() => this.lateSaves.areDue),
      switchMap(() => merge(...looks.map((pause) => timer(pause)))),
      // What waits at the sign-in page is looked for once its owner is back.
      filter(() => this.lateSaves.areDue && isAppOnline() && isSignedIn()),
      map(() => cartPending(true)),
    ),
  );

  /** Without the network, new quantities change the cart of this device instead. */
  readonly CartAddItem$ = onAction([cartInProgress], ({ payload: change }) => {
    if (isAppOnline()) this.productsBuffer.change(change);
  });

  readonly cartReplaced$ = onAction([cartFetched, cartDataUpdated, cartRestored], ({ payload: latest }) =>
    this.productsBuffer.settle(latest),
  );

  readonly cartEmptied$ = onAction([cartClearWithApiRequest, cartCreateReorder], () =>
    this.productsBuffer.forget(),
  );

  /** How long a change takes to reach the server. */
  readonly changeTimed$ = onAction([cartAddPendingChanges, cartClearProcessChanges], ({ type }) =>
    type === cartAddPendingChanges.type
      ? this.telemetry.startTrackingEvent(TelemetryEventName.CartChangedOnline)
      : this.telemetry.endTrackingEvent(TelemetryEventName.CartChangedOnline),
  );

  readonly signedOut$ = onAction([authUserLogout], () => this.productsBuffer.stop());

  readonly purchaseOrdersDone$ = onAction(
    [
      cartClearWithApiRequest,
      cartCreateReorder,
      cartOfflineClear,
      cartOfflineOrdered,
      cartCreateOrderSuccess,
      cartCreateOrdersSuccess,
      authUserLogout,
    ],
    () => this.purchaseOrders.placed.set([]),
  );

  constructor() {
    this.steps.register(undoneLines, (undone, cart) => this.putBack(undone).pipe(map(() => cart)));
  }

  private putBack(undone: Undone): Observable<boolean> {
    return this.orderCompletion
      .isOrdered(undone)
      .pipe(tap((isOrdered) => !isOrdered && this.productsBuffer.repeat(undone.lines)));
  }
}
