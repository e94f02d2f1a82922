/*
 * Loads insights for a depot, loads products by id, and keeps the quantities of those products in
 * step with the cart. Choosing a depot, or taking one over from the cart, leads to a load for that
 * depot. Loaded products are followed by a synchronization, which passes the cart's lines on to
 * the reducer.
 */
import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { map, merge, switchMap } from 'rxjs';
import { KavApiCatalogService } from '#app/api/catalog/client';
import { selectChosenLines, selectChosenQuantities } from '#app/cart/index';
import { depotChosen, depotTakenFromCart } from '#app/depots/index';
import { failureTo, payload } from '#app/core/store/operators';
import { MarketingService } from '../marketing-service';
import * as insights from './actions';

@Service()
export class InsightsEffects {
  private readonly actions$ = inject(Actions);
  private readonly kavApiCatalogService = inject(KavApiCatalogService);
  private readonly marketingService = inject(MarketingService);
  private readonly store = inject(Store);
  /**
   * Read only when a synchronization is due, so the action carries the lines as they stand at that
   * moment.
   */
  private readonly chosenLines = this.store.selectSignal(selectChosenLines);

  /** One handler for both loads: a late reply for the depot of before must not replace the newer one. */
  readonly InsightsGet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(insights.insightsPending, insights.insightsPendingFromDepot),
      switchMap((action) =>
        this.marketingService.getInsightsFromDepot('payload' in action ? action.payload : undefined).pipe(
          map((slot) =>
            action.type === insights.insightsPending.type
              ? insights.insightsFetched([slot])
              : insights.insightsFetchedFromDepot(slot),
          ),
          failureTo((error) => insights.insightsError(error)),
        ),
      ),
    ),
  );

  /**
   * Both actions carry the depot's id as payload. The load itself is left to InsightsGet$, where
   * it replaces one still under way.
   */
  readonly depotChanged$ = createEffect(() =>
    this.actions$.pipe(
      ofType(depotChosen, depotTakenFromCart),
      map(({ payload: id }) => insights.insightsPendingFromDepot(id)),
    ),
  );

  /**
   * Has its own switchMap, so loading products and loading slots do not cancel each other. A newer
   * list of ids drops the request for the former one.
   */
  readonly InsightsGetProducts$ = createEffect(() =>
    this.actions$.pipe(
      ofType(insights.insightsGetProducts),
      payload(),
      switchMap((ids) =>
        this.kavApiCatalogService.getProductsByIds(ids).pipe(
          map((products) => insights.insightsGetProductsSuccess(products)),
          failureTo((error) => insights.insightsError(error)),
        ),
      ),
    ),
  );

  /**
   * Runs on two occasions: when the chosen quantities change, and when products have just arrived
   * and need the quantities already in the cart. Effects see an action after the reducers, so the
   * new products are in the state before the merge. The store also emits on subscription, which
   * brings one synchronization at the start.
   */
  readonly InsightsSynchronizedProducts$ = createEffect(() =>
    merge(
      this.store.select(selectChosenQuantities),
      this.actions$.pipe(ofType(insights.insightsGetProductsSuccess)),
    ).pipe(map(() => insights.insightsSyncronizedSuccess(this.chosenLines()))),
  );
}
