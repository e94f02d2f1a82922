/*
 * Fetches the home page widgets and writes the quantities from the cart into them. A pending
 * action starts a request whose reply or failure returns as an action, and choosing a depot starts
 * the same round again.
 */
import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { map, merge, switchMap } from 'rxjs';
import { ApiCmsService } from '#app/api/cms/client';
import { selectChosenLines, selectChosenQuantities } from '#app/cart/index';
import { depotChosen } from '#app/depots/index';
import { failureTo } from '#app/core/store/operators';
import * as widgets from './actions';

@Service()
export class WidgetsEffects {
  private readonly actions$ = inject(Actions);
  private readonly apiCmsService = inject(ApiCmsService);
  private readonly store = inject(Store);
  private readonly chosenLines = this.store.selectSignal(selectChosenLines);

  /**
   * A second pending action drops the request still under way. The failure is turned into an
   * action inside the inner pipe, so that the effect outlives it.
   */
  readonly WidgetsGet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(widgets.widgetsPending),
      switchMap(() =>
        this.apiCmsService.getHomePageWidgets().pipe(
          map((sets) => widgets.widgetsFetched(sets)),
          failureTo((error) => widgets.widgetsError(error)),
        ),
      ),
    ),
  );

  readonly depotChosen$ = createEffect(() =>
    this.actions$.pipe(
      ofType(depotChosen),
      map(() => widgets.widgetsPending()),
    ),
  );

  /**
   * Fetched widgets need the quantities too, even when the cart has not changed.
   */
  readonly PopularProductsSynchronized$ = createEffect(() =>
    merge(this.store.select(selectChosenQuantities), this.actions$.pipe(ofType(widgets.widgetsFetched))).pipe(
      map(() => widgets.popularProductsSynchronizedSuccess(this.chosenLines())),
    ),
  );
}
