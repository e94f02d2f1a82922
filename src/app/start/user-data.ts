import { Location } from '@angular/common';
import { inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter } from 'rxjs';
import { StorageKey } from '#app/core/config/storage-key';
import { signInPage, signInPageFromHere } from '#app/core/routing/sign-in-page';
import { hasRunOut } from '#app/core/session/run-out';
import { UserDataLoader } from '#app/core/session/user-data-loader';
import { fromOtherTabs } from '#app/core/storage/other-tabs';
import { BrowserSession } from '../auth/session/browser-session';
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
  const browserSession = inject(BrowserSession);
  const userDataLoader = inject(UserDataLoader);
  const location = inject(Location);
  const router = inject(Router);
  fromOtherTabs(StorageKey.bearerToken)
    .pipe(filter(({ oldValue, newValue }) => !oldValue !== !newValue))
    .subscribe(({ newValue }) => {
      if (newValue) {
        void (router.url.startsWith(signInPage)
          ? userDataLoader.loadAfterSignIn()
          : userDataLoader.loadUser());
        return;
      }
      browserSession.endHere();
      const next = hasRunOut() ? signInPageFromHere(router, location) : signInPage;
      void router.navigateByUrl(next);
    });
}
