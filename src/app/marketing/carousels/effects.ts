/*
 * Answers a pending action with a request for the carousel banners and reports the list or the
 * error as a new action for the reducer.
 */
import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { map, switchMap } from 'rxjs';
import { KavApiMarketingService } from '#app/api/marketing/client';
import { failureTo } from '#app/core/store/operators';
import * as carousels from './actions';

@Service()
export class CarouselsEffects {
  private readonly actions$ = inject(Actions);
  private readonly kavApiMarketingService = inject(KavApiMarketingService);

  /**
   * The failure is handled in the inner pipe, so a later pending action can try again.
   */
  readonly carouselGet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(carousels.carouselsPending),
      switchMap(() =>
        this.kavApiMarketingService.getCarouselBanners().pipe(
          map((banners) => carousels.carouselsFetched(banners)),
          failureTo((error) => carousels.carouselsError(error)),
        ),
      ),
    ),
  );
}
