/*
 * Keeps the user and his home page under `lastUser` whenever a sign-in succeeds or the user is
 * edited.
 */
import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { authUserEdit, authUserLoginSuccess } from '#app/core/auth-state/actions';
import { selectAuthData } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { keepReply } from '#app/core/storage/last-reply';
import { onAction } from '#app/core/store/on-action';

@Service()
export class SessionEffects {
  private readonly authData = inject(Store).selectSignal(selectAuthData);

  readonly UserChanged$ = onAction([authUserLoginSuccess, authUserEdit], () => {
    // Taken from the store and not from the action, so both actions leave the same pair under the
    // key.
    const { user, homePageUrl } = this.authData();
    keepReply(StorageKey.lastUser, { user, homePageUrl });
  });
}
