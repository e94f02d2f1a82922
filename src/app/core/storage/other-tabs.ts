import { filter, fromEvent, type Observable } from 'rxjs';
import type { StorageKey } from '#app/core/config/storage-key';

/** What other tabs write under these keys, or take away; without any, under all. This tab's own changes are no news. */
export const fromOtherTabs = (...keys: StorageKey[]): Observable<StorageEvent> =>
  fromEvent<StorageEvent>(window, 'storage').pipe(
    filter(({ key }) => !keys.length || keys.some((one) => one === key)),
  );
