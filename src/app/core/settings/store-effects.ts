import { inject, Service } from '@angular/core';
import { Actions, createEffect, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { concatMap, map, switchMap, take, takeUntil } from 'rxjs';
import type { StoreSettings } from '#app/api/settings/types';
import { authUserLogout } from '#app/core/auth-state/actions';
import { StorageKey } from '#app/core/config/storage-key';
import { onOwnClock } from '#app/core/dates/server-clock';
import { NativeShell } from '#app/core/device/native-shell';
import { LoadFailureService } from '#app/core/load-failure/load-failure-service';
import { clearServerErrorApi } from '#app/core/server-error/actions';
import { signedOut } from '#app/core/session/signed-in';
import { failureTo, retryWithPauses } from '#app/core/store/operators';
import { onAction } from '#app/core/store/on-action';
import * as settings from './actions';
import { SettingsService } from './settings-service';

/** The settings of the current depot. */
@Service()
export class StoreSettingsEffects {
  private readonly actions$ = inject(Actions);
  private readonly isBrowser = !inject(NativeShell, { optional: true });
  private readonly loadFailure = inject(LoadFailureService);
  private readonly settingsService = inject(SettingsService);
  private readonly signedOut$ = signedOut();
  private readonly store = inject(Store);

  private readonly retry = () => this.store.dispatch(settings.settingsStorePending());

  /** A newer request replaces an older one, whose reply may belong to the depot that was left. */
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
          takeUntil(this.signedOut$),
        ),
      ),
    ),
  );

  /** Prices, payment and order rules follow from them. Those of another depot must not stay in force unnoticed. */
  readonly settingsStoreFailed$ = onAction([settings.settingsStoreError], () =>
    this.loadFailure.offerRetry(this.retry),
  );

  readonly settingsStoreRetried$ = onAction([settings.settingsStorePending, authUserLogout], () =>
    this.loadFailure.withdraw(this.retry),
  );

  /** Else the notice would go on standing over pages that work again, even over an order's thanks. */
  readonly settingsStoreRegained$ = createEffect(() =>
    this.actions$.pipe(
      ofType(settings.settingsStoreError),
      switchMap(() =>
        this.actions$.pipe(
          ofType(clearServerErrorApi),
          take(1),
          map(() => settings.settingsStorePending()),
          takeUntil(this.actions$.pipe(ofType(settings.settingsStorePending, authUserLogout))),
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
  return Boolean(invalidateBrowserCache) && clearedAt < onOwnClock(cacheClearanceEffectiveTime);
}
