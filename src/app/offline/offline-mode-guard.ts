import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { map } from 'rxjs';
import { pathOf } from '#app/core/routing/path-of';
import { isAppOnline } from '#app/core/settings/app-mode';
import { SettingsService } from '#app/core/settings/settings-service';

/** Everybody else is sent there, so they must open. */
const homes = ['/home', '/ordering'];

/** Keeps users who chose to work offline on the pages that can do without the server. */
export const OfflineModeGuard: CanActivateFn = (_, { url }) => {
  if (isAppOnline() || homes.includes(pathOf(url))) return true;
  const home = inject(Router).parseUrl('/');
  return inject(SettingsService)
    .isUrlAllowedForOfflineMode()
    .pipe(map((isAllowed) => isAllowed || home));
};
