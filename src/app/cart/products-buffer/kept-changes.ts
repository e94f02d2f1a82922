import { first, map, type Observable, pairwise, timer } from 'rxjs';
import { StorageKey } from '#app/core/config/storage-key';
import { fromOtherTabs } from '#app/core/storage/other-tabs';
import { parseKept } from '#app/core/storage/storage-service';
import type { CartChangesBuffer } from '../store/state';
import { emptyBuffer } from './buffered-changes';

/** By then the tab in which a change was made has sent it, or is gone. */
const pauseOfOthers = 2000;

const readText = () => localStorage.getItem(StorageKey.productsBuffer);

/** What waits for the server. All tabs share it, so that none sends what another one has replaced. */
export const readChanges = (): CartChangesBuffer => ({
  ...emptyBuffer,
  ...parseKept<CartChangesBuffer>(readText()),
});

export const keepChanges = (changes: CartChangesBuffer): void =>
  localStorage.setItem(StorageKey.productsBuffer, JSON.stringify(changes));

export const changesOfOtherTabs = (): Observable<unknown> => fromOtherTabs(StorageKey.productsBuffer);

/** Speaks once no tab is at them any more. */
export const changesAtRest = (): Observable<unknown> =>
  timer(0, pauseOfOthers).pipe(
    map(readText),
    pairwise(),
    first(([before, now]) => before === now),
  );
