import { StorageKey } from '#app/core/config/storage-key';
import { keptWork } from '#app/core/session/kept-work';
import type { LineChanges } from './line-changes';

interface LeftOrder {
  id: string;
  number: string;
  changes: LineChanges;
  /** The delivery day that a distributor has picked. */
  day?: Date | null;
}

/**
 * The order that somebody was changing when his session ran out, or when its customer changed it too. The page opens it
 * again, and the dialog goes on.
 */
export const leftOrder = keptWork<LeftOrder>(StorageKey.unsavedOrder);
