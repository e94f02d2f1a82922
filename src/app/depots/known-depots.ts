import { inject, Service } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { filter, first, map, merge, Observable, of, switchMap, take, takeUntil, throwError } from 'rxjs';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { type CoverOptions, LoaderService } from '#app/core/loader/loader-service';
import { signedOut } from '#app/core/session/signed-in';
import { firstTruthy } from '#app/core/store/operators';
import { selectDepotId, selectWarehousesHaveFailed, selectWarehousesState } from './selectors';

const selectFetched = createSelector(selectWarehousesState, ({ fetched, data }) =>
  fetched ? data.warehouses : null,
);

/** The depots that deliver to the outlet, as soon as they are known. */
@Service()
export class KnownDepots {
  private readonly signedOut$ = signedOut();
  private readonly loaderService = inject(LoaderService);
  private readonly store = inject(Store);
  private readonly currentId = this.store.selectSignal(selectDepotId);
  private readonly state = this.store.selectSignal(selectWarehousesState);
  private readonly hasFailed = this.store.selectSignal(selectWarehousesHaveFailed);

  all(): Observable<FulfillmentCenter[]> {
    return this.store.select(selectFetched).pipe(firstTruthy());
  }

  /** An error says that they cannot be read: without a network the wait would take for ever. */
  allAtHand(): Observable<FulfillmentCenter[]> {
    const failure = this.store.select(selectWarehousesHaveFailed).pipe(
      firstTruthy(),
      switchMap(() => throwError(() => new Error('The depots of the outlet are not known'))),
    );
    return merge(this.all(), failure).pipe(first());
  }

  /** For loads that name a depot: the one in force, else the first. None for an outlet without. */
  forLoads(): Observable<FulfillmentCenter | undefined> {
    return this.all().pipe(map((depots) => depots.find(({ id }) => id === this.currentId()) ?? depots[0]));
  }

  /**
   * For buttons that need the depots, since pages don't wait for them. The answer comes at once where they are known,
   * else under the waiting glass, and is null when they can't be read.
   */
  read(options?: CoverOptions): Observable<FulfillmentCenter[] | null> {
    const { fetched, data } = this.state();
    if (fetched) return of(data.warehouses);
    return this.loaderService.covered(this.store.select(selectWarehousesState), options).pipe(
      filter((state) => state.fetched || this.hasFailed()),
      take(1),
      map((state) => (state.fetched ? state.data.warehouses : null)),
      takeUntil(this.signedOut$),
    );
  }
}
