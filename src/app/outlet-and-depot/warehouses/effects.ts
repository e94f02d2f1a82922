/*
 * Turns the two pending actions into requests for distributors, and the answers into fetched or
 * error actions. Both effects call the same service method, and the rewards one passes true.
 */
import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { map, switchMap } from 'rxjs';
import { failureTo } from '#app/core/store/operators';
import * as warehouses from './actions';
import { WarehouseService } from './warehouse-service';

@Service()
export class WarehousesEffects {
  private readonly actions$ = inject(Actions);
  private readonly warehouseService = inject(WarehouseService);

  /**
   * A newer pending action drops the request that is still running, so an old answer cannot
   * overwrite a later one. Failures are handled on the inner request, which keeps the outer stream
   * listening.
   */
  readonly WarehousesGet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(warehouses.warehousesPending),
      switchMap(() =>
        this.warehouseService.getWarehouses().pipe(
          map((centers) => warehouses.warehousesFetched(centers)),
          failureTo((error) => warehouses.warehousesError(error)),
        ),
      ),
    ),
  );

  /**
   * Being a stream of its own, a rewards load does not cancel an ordinary one, nor the other way
   * round.
   */
  readonly WarehousesRewardsGet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(warehouses.warehousesRewardsPending),
      switchMap(() =>
        this.warehouseService.getWarehouses(true).pipe(
          map((centers) => warehouses.warehousesRewardsFetched(centers)),
          failureTo((error) => warehouses.warehousesError(error)),
        ),
      ),
    ),
  );
}
