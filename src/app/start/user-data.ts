import { inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { filter } from 'rxjs';
import { authUserLogout } from '#app/core/auth-state/actions';
import { StorageKey } from '#app/core/config/storage-key';
import { signInPage, signInPageFromHere } from '#app/core/routing/sign-in-page';
import { hasRunOut } from '#app/core/session/run-out';
import { UserDataLoader } from '#app/core/session/user-data-loader';
import { fromOtherTabs } from '#app/core/storage/other-tabs';
import { UserData } from '../auth/session/user-data';
import { VersionCheck } from './version-check';

/** Loads the signed-in user's data, and again in place when a new version has made the cached replies stale. */
export function loadUserData(): void {
  const userDataLoader = inject(UserDataLoader);
  const versionCheck = inject(VersionCheck);
  const hasPurged = () =>
    versionCheck.purgeOutdated().catch((error: unknown) => {
      console.error('version error', error);
      return false;
    });

  followSession();
  void hasPurged().then(() => userDataLoader.loadUser());
  inject(Router)
    .events.pipe(filter((event) => event instanceof NavigationEnd))
    .subscribe(async () => {
      if (await hasPurged()) await userDataLoader.loadUser();
    });
}

/**
 * A browser has one session for all tabs. Heard from the start on: the first page of a user who has signed out
 * elsewhere would wait for his data for ever.
 */
function followSession(): void {
  const userDataLoader = inject(UserDataLoader);
  const router = inject(Router);
  const store = inject(Store);
  const userData = inject(UserData);
  fromOtherTabs(StorageKey.bearerToken)
    .pipe(filter(({ oldValue, newValue }) => !oldValue !== !newValue))
    .subscribe(({ newValue }) => {
      if (newValue) {
        void (router.url.startsWith(signInPage)
          ? userDataLoader.loadAfterSignIn()
          : userDataLoader.loadUser());
        return;
      }
      userData.forgetTab();
      store.dispatch(authUserLogout());
      const next = hasRunOut() ? signInPageFromHere(router) : signInPage;
      void router.navigateByUrl(next);
    });
}
