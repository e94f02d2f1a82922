import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { map, switchMap, tap } from 'rxjs';
import { KavApiAccountService } from '#app/api/account/client';
import { authUserEdit } from '#app/core/auth-state/actions';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { TranslateManager } from '#app/core/language/translate-manager';
import { AlertService } from '#app/core/messages/alert-service';
import { tellFailure } from '#app/core/messages/tell-failure';
import { failureTo, firstTruthy, payload } from '#app/core/store/operators';
import { onAction } from '#app/core/store/on-action';
import * as settings from './actions';
import { withReadableNames } from './language-names';
import { OwnSettings } from './own-settings';
import { initialSettingsState } from './state';

/** The signed-in user's own settings: language and notifications. */
@Service()
export class AccountSettingsEffects {
  private readonly actions$ = inject(Actions);
  private readonly alertService = inject(AlertService);
  private readonly kavAccountApi = inject(KavApiAccountService);
  private readonly ownSettings = inject(OwnSettings);
  private readonly user = inject(Store).selectSignal(selectAuthUser);
  private readonly translateManager = inject(TranslateManager);

  /** What the server holds; refused changes fall back to it. */
  private saved: settings.NotificationSwitches = switchesOf(initialSettingsState.data);
  /** Changes without an answer. They travel with the next one, whose request replaces theirs. */
  private unsaved: settings.NotificationSwitches = {};

  readonly SettingsLanguagesGet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(settings.settingsLanguagePending),
      switchMap(() =>
        this.kavAccountApi.getAccountSettings().pipe(
          map((body) => ({ ...body, availableLanguages: withReadableNames(body.availableLanguages) })),
          map((body) => settings.settingsLanguageFetched(body)),
          // The language in use serves as well.
          failureTo(() => settings.settingsLanguageError()),
        ),
      ),
    ),
  );

  readonly SettingsLanguagesSuccess$ = onAction(
    [settings.settingsLanguageFetched],
    ({ payload: account }) => {
      this.saved = switchesOf(account);
      this.translateManager.userLanguage(account.currentLanguage);
    },
  );

  readonly accountSettingsUpdate$ = createEffect(() =>
    this.actions$.pipe(
      ofType(settings.settingsUpdate),
      payload(),
      tap((change) => (this.unsaved = { ...this.unsaved, ...change })),
      switchMap(() => {
        const change = this.unsaved;
        return this.ownSettings.save(change).pipe(
          tap(() => (this.saved = { ...this.saved, ...change })),
          map(() => this.user()),
          firstTruthy(),
          map((user) => authUserEdit({ ...user, ...change })),
          tellFailure(this.alertService),
          failureTo(() => settings.settingsUpdateUndone(this.saved)),
          tap({ complete: () => (this.unsaved = {}) }),
        );
      }),
    ),
  );
}

const switchesOf = ({
  enableEmailOrderNotifications,
  enableSmsOrderNotifications,
}: Required<settings.NotificationSwitches>): settings.NotificationSwitches => ({
  enableEmailOrderNotifications,
  enableSmsOrderNotifications,
});
