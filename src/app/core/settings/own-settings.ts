/*
 * Sends a change of account settings and gives `settleAsDone` what it needs to tell whether the
 * change took hold: a fresh read of the account and a comparison with it.
 */
import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import { KavApiAccountService } from '#app/api/account/client';
import type { AccountSettingsChange } from '#app/api/account/types';
import { settleAsDone } from '#app/api/lost-answer';
import type { AccountSettings } from '#app/api/settings/types';

/** Saves what users set for their own account. */
@Service()
export class OwnSettings {
  private readonly accountApi = inject(KavApiAccountService);

  save(change: AccountSettingsChange): Observable<unknown> {
    return settleAsDone(
      this.accountApi.updateAccountSettings(change),
      this.accountApi.getAccountSettingsNow(),
      (account) => holds(account, change),
    );
  }
}

/**
 * Without a language code the language is not compared. Every other member of the change must be
 * strictly equal to the account's, so an empty change holds for any account.
 */
const holds = (
  account: AccountSettings,
  { currentLanguageCode, ...switches }: AccountSettingsChange,
): boolean =>
  (!currentLanguageCode || account.currentLanguage?.code === currentLanguageCode) &&
  Object.entries(switches).every(([name, isOn]) => account[name as keyof typeof switches] === isOn);
