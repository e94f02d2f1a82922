import { inject, Service } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { first, map, merge, Observable, switchMap, throwError } from 'rxjs';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { CookieName } from '#app/core/config/cookie-name';
import { StorageKey } from '#app/core/config/storage-key';
import { CookiesService } from '#app/core/storage/cookies-service';
import { readJson } from '#app/core/storage/storage-service';
import { firstTruthy } from '#app/core/store/operators';
import { selectWarehousesHaveFailed, selectWarehousesState } from './selectors';

const selectFetchedWarehouses = createSelector(selectWarehousesState, ({ fetched, data }) =>
  fetched ? data.warehouses : null,
);

/** Tells loads for which fulfilment centre to ask, as soon as the outlet's centres are known. */
@Service()
export class CurrentCenter {
  private readonly cookiesService = inject(CookiesService);
  private readonly store = inject(Store);

  centers(): Observable<FulfillmentCenter[]> {
    return this.store.select(selectFetchedWarehouses).pipe(firstTruthy());
  }

  /** Fails where they cannot be read: without a network that would take for ever. */
  centersAtHand(): Observable<FulfillmentCenter[]> {
    const failure = this.store.select(selectWarehousesHaveFailed).pipe(
      firstTruthy(),
      switchMap(() => throwError(() => new Error('The centres of the outlet are not known'))),
    );
    return merge(this.centers(), failure).pipe(first());
  }

  /** The chosen centre, else the one that the server works with, else the first. None for an outlet without. */
  center(): Observable<FulfillmentCenter | undefined> {
    return this.centers().pipe(
      map((centers) => {
        const ids = [
          readJson<FulfillmentCenter>(StorageKey.fulfillmentCenter)?.id,
          this.cookiesService.getCookie(CookieName.CURRENT_FULFILLMENT_CENTER),
        ];
        const chosen = ids.flatMap((wanted) => centers.filter(({ id }) => id === wanted));
        return chosen[0] ?? centers[0];
      }),
    );
  }
}
