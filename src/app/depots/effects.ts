/*
 * Loads the two lists of depots and keeps this tab in step with the page it shows and with other
 * tabs. A pending action starts a request, whose outcome returns to the store as a fetched or an
 * error action. For the main list an error leads to the next pending action after a wait, and so
 * on until the list is there. The last two effects dispatch nothing themselves and call a service
 * instead.
 */
import { inject, Service } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { debounceTime, filter, map, switchMap, tap } from 'rxjs';
import { StorageKey } from '#app/core/config/storage-key';
import { fromOtherTabs } from '#app/core/storage/other-tabs';
import { failureTo } from '#app/core/store/operators';
import * as warehouses from './actions';
import { CurrentDepot } from './current-depot';
import { selectWarehousesHaveFailed } from './selectors';
import { selectionPage, WarehouseService } from './warehouse-service';

/**
 * Milliseconds, counted from the latest error, since debounceTime starts again with each one.
 */
const retryAfter = 15_000;

@Service()
export class WarehousesEffects {
  private readonly actions$ = inject(Actions);
  private readonly currentDepot = inject(CurrentDepot);
  /**
   * Read when the wait is over, not when the error came: the list may have arrived in between.
   */
  private readonly hasFailed = inject(Store).selectSignal(selectWarehousesHaveFailed);
  private readonly router = inject(Router);
  private readonly warehouseService = inject(WarehouseService);

  /**
   * A new request replaces one that still runs. Failures are handled on the inner stream, because
   * an error that got past switchMap would end the outer one.
   */
  readonly WarehousesGet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(warehouses.warehousesPending),
      switchMap(() =>
        this.warehouseService.getWarehouses().pipe(
          map((depots) => warehouses.warehousesFetched(depots)),
          failureTo((error) => warehouses.warehousesError(error)),
        ),
      ),
    ),
  );

  /** Without the list there is no catalogue, so it is asked for until the server answers. */
  readonly WarehousesRetry$ = createEffect(() =>
    this.actions$.pipe(
      ofType(warehouses.warehousesError),
      debounceTime(retryAfter),
      filter(() => this.hasFailed()),
      map(() => warehouses.warehousesPending()),
    ),
  );

  /**
   * A failure here is not followed by another try, as WarehousesRetry$ listens to warehousesError
   * alone.
   */
  readonly WarehousesRewardsGet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(warehouses.warehousesRewardsPending),
      switchMap(() =>
        this.warehouseService.getWarehouses(true).pipe(
          map((depots) => warehouses.warehousesRewardsFetched(depots)),
          failureTo((error) => warehouses.warehousesRewardsError(error)),
        ),
      ),
    ),
  );

  /**
   * Runs after every navigation that ends on another page, also where no choice was under way. The
   * address after redirects counts, so being sent on to the selection page does not end the
   * choice.
   */
  readonly selectionPageLeft$ = createEffect(
    () =>
      this.router.events.pipe(
        filter(
          (event) => event instanceof NavigationEnd && !event.urlAfterRedirects.startsWith(selectionPage),
        ),
        tap(() => this.warehouseService.endChoice()),
      ),
    { dispatch: false },
  );

  /** The server knows one depot for all tabs. */
  readonly chosenInOtherTab$ = createEffect(
    () =>
      fromOtherTabs(StorageKey.depotsOfOutlets).pipe(
        filter(({ newValue }) => newValue !== null),
        tap(() => this.currentDepot.follow()),
      ),
    { dispatch: false },
  );
}
