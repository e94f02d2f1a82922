import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { combineLatest, first, map, type Observable, of } from 'rxjs';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import type { Order } from '#app/api/orders/types';
import { cartRecommendedProductsClear, selectCartFetched, selectCartHasItems } from '#app/cart/index';
import { CookieName } from '#app/core/config/cookie-name';
import { StorageKey } from '#app/core/config/storage-key';
import { FeaturesService } from '#app/core/features/features-service';
import { CookiesService } from '#app/core/storage/cookies-service';
import { readJson } from '#app/core/storage/storage-service';
import { firstTruthy } from '#app/core/store/operators';
import { StoreService } from '#app/core/store/store-service';
import { CurrentCenter, WarehouseService } from '#app/depots/index';
import {
  ordersLastFetched,
  selectLatestOrder,
  selectLatestOrderIsNew,
  selectLatestOrdersFetchStatus,
} from '#app/order-history/index';

/** Where the last order came from, or the first distributor for an outlet that has never ordered. */
const usualCenter = (centers: readonly FulfillmentCenter[], order?: Order): FulfillmentCenter | undefined =>
  order?.fulfillmentCenterName === undefined
    ? centers[0]
    : centers.find(({ id }) => id === order.fulfillmentCenterId);

/**
 * Recommendations and their prices are those of one distributor, so with an empty cart the home page picks the usual
 * one. Call it before the latest order is asked for: it waits for the answer, unless that has come with the user.
 */
export function chooseDepotForRecommendations(): void {
  if (!inject(FeaturesService).EnableProductRecommendation) return;
  const cookiesService = inject(CookiesService);
  const store = inject(Store);
  const storeService = inject(StoreService);
  const warehouseService = inject(WarehouseService);
  const hasItems$ = store.select(selectCartFetched).pipe(
    firstTruthy(),
    map(() => storeService.getSelector(selectCartHasItems)),
  );
  const hasCome =
    storeService.getSelector(selectLatestOrderIsNew) &&
    storeService.getSelector(selectLatestOrdersFetchStatus);
  const answer$: Observable<unknown> = hasCome
    ? of(null)
    : inject(Actions).pipe(ofType(ordersLastFetched), first());
  const latestOrder$ = answer$.pipe(map(() => storeService.getSelector(selectLatestOrder)[0]));
  combineLatest([hasItems$, latestOrder$, inject(CurrentCenter).centers()])
    .pipe(takeUntilDestroyed())
    .subscribe(([hasItems, order, centers]) => {
      const chosen = readJson<FulfillmentCenter>(StorageKey.fulfillmentCenter);
      const center = (hasItems && chosen) || usualCenter(centers, order);
      const present = cookiesService.getCookie(CookieName.CURRENT_FULFILLMENT_CENTER);
      if (!center || (chosen?.id === center.id && present === center.id)) return;
      store.dispatch(cartRecommendedProductsClear());
      warehouseService.changeTo(center);
    });
}
