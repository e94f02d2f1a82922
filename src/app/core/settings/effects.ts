/*
 * Loads the country's settings on request and lets routing, language and the page shown follow
 * from them. A `settingsPending` ends in `settingsFetched` or `settingsError`, and the fetched
 * action in turn starts the language work. The switch to offline working takes a path of its own,
 * which dispatches nothing.
 */
import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { filter, map, switchMap, tap } from 'rxjs';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { FeatureName } from '#app/core/config/feature-name';
import { TranslateManager } from '#app/core/language/translate-manager';
import { MainRouting } from '#app/core/routing/main-routing';
import { failureTo, payload, retryWithPauses } from '#app/core/store/operators';
import { onAction } from '#app/core/store/on-action';
import * as settings from './actions';
import { withReadableNames } from './language-names';
import { SettingsService } from './settings-service';

/** The settings of the country business, and what follows from them. */
@Service()
export class SettingsEffects {
  private readonly actions$ = inject(Actions);
  private readonly mainRouting = inject(MainRouting, { optional: true });
  private readonly router = inject(Router);
  private readonly settingsService = inject(SettingsService);
  private readonly translateManager = inject(TranslateManager);

  /**
   * The failure is caught inside `switchMap`, so the outer stream goes on and a later
   * `settingsPending` can ask again. A newer request drops the one still under way.
   */
  readonly SettingsGet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(settings.settingsPending),
      switchMap(() =>
        this.settingsService.getSettings().pipe(
          retryWithPauses(3, 500),
          tap(({ features }) => {
            const isDashboardHome = features.some(
              ({ name, isActive }) => name === FeatureName.DashboardHomePage && isActive,
            );
            // Runs before `settingsFetched` goes out, so the routing has been told by the time
            // others hear of the settings.
            if (isDashboardHome) this.mainRouting?.beginWithDashboard();
          }),
          map((body) =>
            settings.settingsFetched({
              ...body,
              availableLanguages: withReadableNames(body.availableLanguages),
            }),
          ),
          failureTo(() => settings.settingsError('error')),
        ),
      ),
    ),
  );

  readonly SettingsGetSuccess$ = onAction([settings.settingsFetched, authUserLoginSuccess], () =>
    this.translateManager.languageWorker(),
  );

  /**
   * Only a switch to offline passes the first filter. The page is checked at that moment, and one
   * that needs the server gives way to the home page.
   */
  readonly SettingsToggleOnline$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(settings.settingsToggleOnline),
        payload(),
        filter((online) => !online),
        switchMap(() => this.settingsService.isUrlAllowedForOfflineMode()),
        filter((isAllowed) => !isAllowed),
        tap(() => void this.router.navigateByUrl('/')),
      ),
    { dispatch: false },
  );
}
