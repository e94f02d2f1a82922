import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { filter, map, switchMap, tap } from 'rxjs';
import type { AppSettings, Language } from '#app/api/settings/types';
import { KavApiAccountService } from '#app/api/account/client';
import { TranslateManager } from '#app/core/language/translate-manager';
import { failureTo, payload, retryWithPauses } from '#app/core/store/operators';
import * as settings from './actions';
import { SettingsService } from './settings-service';

@Service()
export class SettingsEffects {
  private readonly actions$ = inject(Actions);
  private readonly kavAccountApi = inject(KavApiAccountService);
  private readonly router = inject(Router);
  private readonly settingsService = inject(SettingsService);
  private readonly translateManager = inject(TranslateManager);

  readonly SettingsGet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(settings.settingsPending),
      switchMap(() =>
        this.settingsService.getSettings().pipe(
          map(withNormalisedLanguages),
          retryWithPauses(3, 500),
          map((body) => settings.settingsFetched(body)),
          failureTo(() => settings.settingsError('error')),
        ),
      ),
    ),
  );

  readonly SettingsGetSuccess$ = createEffect(
    () =>
      this.actions$.pipe(
        ofType(settings.settingsFetched),
        tap(() => this.translateManager.languageWorker()),
      ),
    { dispatch: false },
  );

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

  readonly SettingsLanguagesGet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(settings.settingsLanguagePending),
      switchMap(() =>
        this.kavAccountApi.getAccountSettings().pipe(
          map((body) => settings.settingsLanguageFetched(body)),
          failureTo(() => settings.settingsUserLanguageClear()),
        ),
      ),
    ),
  );
}

/** Throws on a reply without languages or features, which counts as a failed request. */
function withNormalisedLanguages(body: AppSettings): AppSettings {
  if (!body.features) throw new Error('The settings name no features');
  return { ...body, availableLanguages: body.availableLanguages.map(withReadableName) };
}

function withReadableName(language: Language): Language {
  const name = language.name.split('(')[0]?.trim() ?? '';
  return { ...language, name: name.charAt(0).toLocaleUpperCase() + name.slice(1) };
}
