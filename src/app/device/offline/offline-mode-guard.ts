import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { map } from 'rxjs';
import { StorageKey } from '#app/core/config/storage-key';
import { SettingsService } from '#app/core/settings/settings-service';
import { readJson } from '#app/core/storage/storage-service';

/** Keeps users who chose to work offline on the pages that can do without the server. */
export const OfflineModeGuard: CanActivateFn = (_, { url }) => {
  const mode = readJson<{ online?: boolean }>(StorageKey.appMode);
  // The home page is where everybody else is sent, so it must open.
  if (!mode || mode.online || url === '/home') return true;
  const home = inject(Router).parseUrl('/');
  return inject(SettingsService)
    .isUrlAllowedForOfflineMode()
    .pipe(map((isAllowed) => isAllowed || home));
};
