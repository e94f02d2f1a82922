import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { map, switchMap } from 'rxjs';
import { ApiCmsService } from '#app/api/cms/client';
import { selectCartItems } from '#app/cart/index';
import { failureTo } from '#app/core/store/operators';
import { StoreService } from '#app/core/store/store-service';
import * as widgets from './actions';

@Service()
export class WidgetsEffects {
  private readonly actions$ = inject(Actions);
  private readonly apiCmsService = inject(ApiCmsService);
  private readonly storeService = inject(StoreService);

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

  readonly PopularProductsSynchronized$ = createEffect(() =>
    this.actions$.pipe(
      ofType(widgets.popularProductsSynchronized, widgets.widgetsFetched),
      map(() => widgets.popularProductsSynchronizedSuccess(this.storeService.getSelector(selectCartItems))),
    ),
  );
}
