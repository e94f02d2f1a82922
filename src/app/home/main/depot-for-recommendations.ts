import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { combineLatest, first, map, type Observable, of } from 'rxjs';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import type { Order } from '#app/api/orders/types';
import { cartRecommendedProductsClear, selectCartFetched } from '#app/cart/index';
import { FeaturesService } from '#app/core/features/features-service';
import { firstTruthy } from '#app/core/store/operators';
import { CurrentDepot, KnownDepots } from '#app/depots/index';
import {
  ordersLastFetched,
  selectLatestOrder,
  selectLatestOrderIsNew,
  selectLatestOrdersFetchStatus,
} from '#app/order-history/index';

/** Where the last order came from, or the first distributor for an outlet that has never ordered. */
const usualDepot = (depots: readonly FulfillmentCenter[], order?: Order): FulfillmentCenter | undefined =>
  order?.fulfillmentCenterName === undefined
    ? depots[0]
    : depots.find(({ id }) => id === order.fulfillmentCenterId);

/**
 * Recommendations and their prices are those of one distributor, so the home page picks the usual one where nobody has
 * chosen. Call it before the latest order is asked for: it waits for the answer, unless that has come with the user.
 */
export function chooseDepotForRecommendations(): void {
  if (!inject(FeaturesService).EnableProductRecommendation) return;
  const currentDepot = inject(CurrentDepot);
  const store = inject(Store);
  const hasCome =
    store.selectSignal(selectLatestOrderIsNew)() && store.selectSignal(selectLatestOrdersFetchStatus)();
  const answer$: Observable<unknown> = hasCome
    ? of(null)
    : inject(Actions).pipe(ofType(ordersLastFetched), first());
  const latestOrder$ = answer$.pipe(map(() => store.selectSignal(selectLatestOrder)()[0]));
  // A cart that holds something chooses its own depot.
  const cart$ = store.select(selectCartFetched).pipe(firstTruthy());
  combineLatest([latestOrder$, inject(KnownDepots).all(), cart$])
    .pipe(takeUntilDestroyed())
    .subscribe(([order, depots]) => {
      const depot = usualDepot(depots, order);
      if (!depot || currentDepot.isChosen) return;
      store.dispatch(cartRecommendedProductsClear());
      currentDepot.choose(depot);
    });
}
