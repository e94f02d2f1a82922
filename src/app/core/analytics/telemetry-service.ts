import { inject, Service } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { filter, first, map, switchMap, takeUntil, tap } from 'rxjs';
import { authUserLoginSuccess, authUserLogout } from '#app/core/auth-state/actions';
import { selectLoadedPage } from '#app/core/auth-state/selectors';
import { signInPage } from '#app/core/routing/sign-in-page';
import { AppInsightsService } from './app-insights-service';
import { TelemetryEventName } from './telemetry';

/** Times how long a sign-in takes, until the home page has loaded. */
@Service()
export class TelemetryService {
  private readonly actions$ = inject(Actions);
  private readonly appInsightsService = inject(AppInsightsService);
  private readonly router = inject(Router);
  private readonly store = inject(Store);

  followSignIns(): void {
    this.actions$
      .pipe(
        ofType(authUserLoginSuccess),
        filter(() => this.router.url.startsWith(signInPage)),
        tap(() => this.appInsightsService.startTrackingEvent(TelemetryEventName.LoginFullResponseTime)),
        switchMap(({ payload }) =>
          this.router.events.pipe(
            first((event) => event instanceof NavigationStart),
            tap(() => this.appInsightsService.startTrackingPage(TelemetryEventName.HomePageLoadingTime)),
            switchMap(() => this.store.select(selectLoadedPage)),
            map((page) => (page === '/home' ? '/' : page)),
            first((page) => page === payload.homePageUrl),
            takeUntil(this.actions$.pipe(ofType(authUserLogout))),
          ),
        ),
      )
      .subscribe((page) => {
        this.appInsightsService.endTrackingPage(page, TelemetryEventName.HomePageLoadingTime);
        this.appInsightsService.endTrackingEvent(TelemetryEventName.LoginFullResponseTime);
      });
  }
}
