/*
 * Loads the points balance, the redemption status and the banners, and hands the replies to the
 * reducer as actions. One pending action starts both the balance and the status request, which
 * succeed or fail apart from each other. The balance is also renewed when the user returns to the
 * page, and the banners when a new language has been saved.
 */
import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { catchError, EMPTY, filter, fromEvent, map, switchMap, throttleTime } from 'rxjs';
import { ApiCmsService } from '#app/api/cms/client';
import { ApiLoyaltyService } from '#app/api/loyalty/client';
import { FeaturesService } from '#app/core/features/features-service';
import { Attendance } from '#app/core/inactivity/attendance';
import { settingsLanguageSaved } from '#app/core/settings/actions';
import { isAppOnline } from '#app/core/settings/app-mode';
import { failureTo, payload } from '#app/core/store/operators';
import * as loyalty from './actions';
import { selectLoyaltyStatement } from './selectors';

/** In milliseconds. */
const freshness = 600_000;
/** The balance comes without the operations behind it. */
const onlyBalance = { take: 0, skip: 0, operationType: '' } as const;

@Service()
export class LoyaltyEffects {
  private readonly actions$ = inject(Actions);
  private readonly apiCmsService = inject(ApiCmsService);
  private readonly apiLoyaltyService = inject(ApiLoyaltyService);
  private readonly attendance = inject(Attendance);
  private readonly featuresService = inject(FeaturesService);
  /**
   * Read at the moment the page becomes visible. While it is null no balance has arrived, and
   * lookedAt$ sends nothing. That check stands before the throttle, so a return without a balance
   * does not use up the ten minutes (600,000 ms) in which further returns are ignored.
   */
  private readonly statement = inject(Store).selectSignal(selectLoyaltyStatement);

  /**
   * isUnasked is read anew for each action, because the choice stands inside the switchMap
   * callback. The error is handled in the inner pipe; handled outside, the first failure would end
   * the effect for later actions.
   */
  readonly LoyaltyGet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(loyalty.loyaltyPending),
      switchMap(() =>
        this.apiLoyaltyService.getStatement(onlyBalance).pipe(
          map((statement) => loyalty.loyaltyFetched(statement)),
          // The balance that stands stays, where a page renews itself.
          this.attendance.isUnasked
            ? catchError(() => EMPTY)
            : failureTo(() => loyalty.loyaltyError('error')),
        ),
      ),
    ),
  );

  /**
   * Deliveries bring points overnight, and colleagues spend them. Nobody has asked for this, so a failure leaves the
   * balance that stands.
   */
  readonly lookedAt$ = createEffect(() =>
    fromEvent(document, 'visibilitychange').pipe(
      filter(() => !document.hidden && isAppOnline() && this.statement() !== null),
      throttleTime(freshness),
      switchMap(() => this.apiLoyaltyService.getStatement(onlyBalance).pipe(catchError(() => EMPTY))),
      map((statement) => loyalty.loyaltyFetched(statement)),
    ),
  );

  /**
   * Listens to the same action as LoyaltyGet$ but with its own switchMap. The payload is the depot
   * to ask about and may be null or absent.
   */
  readonly RedemptionAvailabilityGet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(loyalty.loyaltyPending),
      payload(),
      switchMap((depotId) =>
        this.apiLoyaltyService.getStatus(depotId).pipe(
          map((status) => loyalty.loyaltyStatusFetched(status)),
          // The last answer stays; the shop asks again when points are spent.
          catchError(() => EMPTY),
        ),
      ),
    ),
  );

  /**
   * Asks for the banners only; balance and status are not loaded again.
   */
  readonly languageSaved$ = createEffect(() =>
    this.actions$.pipe(
      ofType(settingsLanguageSaved),
      map(() => loyalty.loyaltyBannersPending()),
    ),
  );

  /**
   * The feature switch is read for each action, and without the programme no request goes out. A
   * newer action drops the reply still under way.
   */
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
