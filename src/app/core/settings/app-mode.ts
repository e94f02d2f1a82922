import { StorageKey } from '#app/core/config/storage-key';
import { readJson } from '#app/core/storage/storage-service';

/** Whether the user works with the server. Who has never chosen does. */
export function isAppOnline(): boolean {
  const mode = readJson<{ online?: boolean }>(StorageKey.appMode);
  return !mode || Boolean(mode.online);
}
