import type { Store } from '@ngrx/store';
import { StorageKey } from '#app/core/config/storage-key';
import type { StorageService } from '#app/core/storage/storage-service';
import { settingsToggleOnline } from './actions';
import { onlineMode } from './app-mode';

/** The record comes first: whoever hears of the return may read it. */
export function workOnline(storageService: StorageService, store: Store): void {
  storageService.setItem(StorageKey.appMode, onlineMode);
  store.dispatch(settingsToggleOnline(true));
}
