import { inject, Service } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { filter, first, forkJoin, map, switchMap, takeUntil, tap } from 'rxjs';
import {
  authUserLoginSuccess,
  signInAccepted,
  signInBegun,
  signInRefused,
} from '#app/core/auth-state/actions';
import { selectLoadedPage } from '#app/core/auth-state/selectors';
import { signedOut } from '#app/core/session/signed-in';
import { AppInsightsService } from './app-insights-service';
import { TelemetryEventName } from './telemetry';

/** Counts the sign-ins that fail, and times the others: until the tokens come, and until the home page has loaded. */
@Service()
export class TelemetryService {
  private readonly actions$ = inject(Actions);
  private readonly signedOut$ = signedOut();
  private readonly appInsightsService = inject(AppInsightsService);
  private readonly router = inject(Router);
  private readonly store = inject(Store);

  followSignIns(): void {
    const insights = this.appInsightsService;
    this.actions$.pipe(ofType(signInBegun)).subscribe(() => {
      insights.startTrackingEvent(TelemetryEventName.LoginEventResponseTime);
      insights.startTrackingEvent(TelemetryEventName.LoginFullResponseTime);
    });
    this.actions$
      .pipe(ofType(signInRefused))
      .subscribe(() => insights.trackEvent(TelemetryEventName.LoginFailedAttempt));
    this.actions$
      .pipe(
        ofType(signInAccepted),
        tap(() => insights.endTrackingEvent(TelemetryEventName.LoginEventResponseTime)),
        switchMap(() => this.firstPage()),
      )
      .subscribe((page) => {
        insights.endTrackingPage(page, TelemetryEventName.HomePageLoadingTime);
        insights.endTrackingEvent(TelemetryEventName.LoginFullResponseTime);
      });
  }

  /** Yields the home page once it has loaded, and nothing for those whom a link leads elsewhere. */
  private firstPage() {
    const { url } = this.router;
    // Whoever hears of the user first leads him there, before the others have heard of him.
    const isLedThere$ = this.router.events.pipe(
      first((event) => event instanceof NavigationStart),
      tap(() => this.appInsightsService.startTrackingPage(TelemetryEventName.HomePageLoadingTime)),
    );
    return forkJoin([this.actions$.pipe(ofType(authUserLoginSuccess), first()), isLedThere$]).pipe(
      switchMap(([{ payload }]) =>
        this.store.select(selectLoadedPage).pipe(
          first((page) => page !== '' && page !== url),
          filter((page) => inRecord(page) === payload.homePageUrl),
        ),
      ),
      map(inRecord),
      takeUntil(this.signedOut$),
    );
  }
}

/** The user's record knows the home page by its other address. */
const inRecord = (page: string): string => (page === '/home' ? '/' : page);
