import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { catchError, EMPTY, filter, map, switchMap } from 'rxjs';
import { ApiCmsService } from '#app/api/cms/client';
import { ApiLoyaltyService } from '#app/api/loyalty/client';
import { FeaturesService } from '#app/core/features/features-service';
import { settingsLanguageSaved } from '#app/core/settings/actions';
import { failureTo, payload } from '#app/core/store/operators';
import * as loyalty from './actions';

@Service()
export class LoyaltyEffects {
  private readonly actions$ = inject(Actions);
  private readonly apiCmsService = inject(ApiCmsService);
  private readonly apiLoyaltyService = inject(ApiLoyaltyService);
  private readonly featuresService = inject(FeaturesService);

  readonly LoyaltyGet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(loyalty.loyaltyPending),
      switchMap(() =>
        this.apiLoyaltyService.getStatement({ take: 0, skip: 0, operationType: '' }).pipe(
          map((statement) => loyalty.loyaltyFetched(statement)),
          failureTo(() => loyalty.loyaltyError('error')),
        ),
      ),
    ),
  );

  readonly RedemptionAvailabilityGet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(loyalty.loyaltyPending),
      payload(),
      switchMap((centerId) =>
        this.apiLoyaltyService.getStatus(centerId).pipe(
          map((status) => loyalty.loyaltyStatusFetched(status)),
          // The last answer stays; the shop asks again when points are spent.
          catchError(() => EMPTY),
        ),
      ),
    ),
  );

  readonly languageSaved$ = createEffect(() =>
    this.actions$.pipe(
      ofType(settingsLanguageSaved),
      map(() => loyalty.loyaltyBannersPending()),
    ),
  );

  readonly LoyaltyBannersGet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(loyalty.loyaltyBannersPending),
      filter(() => this.featuresService.LoyaltyProgram),
      switchMap(() =>
        this.apiCmsService.getLoyaltyBanners().pipe(
          map((banners) => loyalty.loyaltyBannersFetched(banners)),
          // The page has tiles of its own.
          catchError(() => EMPTY),
        ),
      ),
    ),
  );
}
