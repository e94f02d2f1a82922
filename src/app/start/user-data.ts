import { inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter } from 'rxjs';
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
}
