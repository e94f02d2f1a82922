import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { concatMap, map, switchMap } from 'rxjs';
import type { StoreSettings } from '#app/api/settings/types';
import { StorageKey } from '#app/core/config/storage-key';
import { NativeShell } from '#app/core/device/native-shell';
import { failureTo, retryWithPauses } from '#app/core/store/operators';
import * as settings from './actions';
import { SettingsService } from './settings-service';

/** The settings of the current fulfilment centre. */
@Service()
export class StoreSettingsEffects {
  private readonly actions$ = inject(Actions);
  private readonly isBrowser = !inject(NativeShell, { optional: true });
  private readonly settingsService = inject(SettingsService);

  /** A newer request replaces an older one, whose reply may belong to the centre that was left. */
  readonly settingsStoreGet$ = createEffect(() =>
    this.actions$.pipe(
      ofType(settings.settingsStorePending),
      switchMap(() =>
        this.settingsService.getStoreSettings().pipe(
          retryWithPauses(3, 500),
          concatMap(async (body) => {
            if (this.isBrowser && isCacheOutdated(body)) await this.clearCache();
            return body;
          }),
          map((body) => settings.settingsStoreFetched([{ id: '', settings: body }])),
          failureTo(() => settings.settingsStoreError()),
        ),
      ),
    ),
  );

  private async clearCache(): Promise<void> {
    await this.settingsService.clearSettingCache();
    localStorage.setItem(StorageKey.browserCacheClearTime, String(Date.now()));
  }
}

/** The server can ask every browser to forget the replies cached before a certain time. */
function isCacheOutdated({ invalidateBrowserCache, cacheClearanceEffectiveTime }: StoreSettings): boolean {
  const clearedAt = Number(localStorage.getItem(StorageKey.browserCacheClearTime));
  return Boolean(invalidateBrowserCache) && clearedAt < Date.parse(cacheClearanceEffectiveTime ?? '');
}
