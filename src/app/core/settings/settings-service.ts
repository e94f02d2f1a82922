/*
 * Stands between the settings effects and the server's settings. Both reads keep their latest
 * reply in local storage, each under its own key, and may fall back on it where the server can't
 * be reached.
 */
import { inject, Service } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { Observable, take } from 'rxjs';
import type { AppSettings, StoreSettings } from '#app/api/settings/types';
import { KavApiSettingsService } from '#app/api/settings/client';
import { purgedGroups } from '#app/api/cache/data-groups';
import { deleteCachedReplies } from '#app/api/cache/response-cache';
import { StorageKey } from '#app/core/config/storage-key';
import { withLastReply } from '#app/core/storage/last-reply';
import { isOpenOffline } from './app-mode';
import { routerUrlSelector } from '#app/core/router-state/router-state';

/**
 * Built once for the module, so the page is judged again only when the router's address changes.
 */
const selectIsPageAllowedOffline = createSelector(routerUrlSelector, isOpenOffline);

@Service()
export class SettingsService {
  private readonly kavApiSettingsService = inject(KavApiSettingsService);
  private readonly store = inject(Store);

  getSettings(): Observable<AppSettings> {
    return this.kavApiSettingsService.getSettings().pipe(withLastReply(StorageKey.lastSettings));
  }

  /** Their address names no depot, so the background worker may still hold those of the last one. */
  getStoreSettings(): Observable<StoreSettings> {
    return this.kavApiSettingsService.getStoreSettingsNow().pipe(withLastReply(StorageKey.lastStoreSettings));
  }

  /**
   * Answers once, for the page open at the time of subscribing, and completes; later navigation
   * brings no second answer.
   */
  isUrlAllowedForOfflineMode(): Observable<boolean> {
    return this.store.select(selectIsPageAllowedOffline).pipe(take(1));
  }

  /**
   * Empties only the groups listed in `purgedGroups`; callers can await the end of it.
   */
  clearSettingCache(): Promise<void> {
    return deleteCachedReplies(purgedGroups);
  }
}
