import { inject, Service } from '@angular/core';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { defer, filter, finalize, map, Observable, of, take, takeUntil } from 'rxjs';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { authUserLogout } from '#app/core/auth-state/actions';
import { PageLoader } from '#app/core/loader/loader-service';
import { selectWarehousesHaveFailed, selectWarehousesState } from './selectors';

/**
 * For who presses a button that needs the centres: pages don't wait for them. The answer comes at once where they are
 * there, else under the waiting glass, and is null when they can't be read.
 */
@Service()
export class KnownCenters {
  private readonly actions$ = inject(Actions);
  private readonly pageLoader = inject(PageLoader);
  private readonly store = inject(Store);
  private readonly state = this.store.selectSignal(selectWarehousesState);
  private readonly hasFailed = this.store.selectSignal(selectWarehousesHaveFailed);

  read(): Observable<FulfillmentCenter[] | null> {
    const { fetched, data } = this.state();
    if (fetched) return of(data.warehouses);
    return defer(() => {
      this.pageLoader.show();
      return this.store.select(selectWarehousesState);
    }).pipe(
      filter((state) => state.fetched || this.hasFailed()),
      take(1),
      map((state) => (state.fetched ? state.data.warehouses : null)),
      takeUntil(this.actions$.pipe(ofType(authUserLogout))),
      finalize(() => this.pageLoader.hide()),
    );
  }
}
