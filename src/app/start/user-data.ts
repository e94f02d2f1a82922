import { inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter, fromEvent } from 'rxjs';
import { StorageKey } from '#app/core/config/storage-key';
import { InitDataManagerService } from '#app/core/session/init-data-manager';
import { VersionCheck } from './version-check';

/** Loads the signed-in user's data, and again in place when a new version has made the cached replies stale. */
export function loadUserData(): void {
  const dataManager = inject(InitDataManagerService);
  const versionCheck = inject(VersionCheck);
  const hasPurged = () =>
    versionCheck.purgeOutdated().catch((error: unknown) => {
      console.error('version error', error);
      return false;
    });

  void hasPurged().then(() => dataManager.initWorker());
  inject(Router)
    .events.pipe(filter((event) => event instanceof NavigationEnd))
    .subscribe(async () => {
      if (await hasPurged()) await dataManager.initWorker();
    });

  // After a sign-in in another tab the guards open the pages of this one too, which then need their data.
  fromEvent<StorageEvent>(window, 'storage')
    .pipe(filter(({ key, oldValue, newValue }) => key === StorageKey.bearerToken && !oldValue && !!newValue))
    .subscribe(() => void dataManager.initWorker());
}
