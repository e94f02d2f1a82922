import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { map } from 'rxjs';
import { isAppOnline } from '#app/core/settings/app-mode';
import { SettingsService } from '#app/core/settings/settings-service';

/** Keeps users who chose to work offline on the pages that can do without the server. */
export const OfflineModeGuard: CanActivateFn = (_, { url }) => {
  // The home page is where everybody else is sent, so it must open.
  if (isAppOnline() || url === '/home') return true;
  const home = inject(Router).parseUrl('/');
  return inject(SettingsService)
    .isUrlAllowedForOfflineMode()
    .pipe(map((isAllowed) => isAllowed || home));
};
