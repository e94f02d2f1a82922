import { StorageKey } from '#app/core/config/storage-key';
import type { PriceFileType } from './price-files';

/** A job of the server that the page waits for, also after a reload. */
export interface PriceJob {
  kind: 'download' | 'upload';
  id: string;
  /** Then the page no longer waits. */
  endsAt: Date;
  /** Of what is downloaded. */
  fileType: PriceFileType;
}

const keysOf = {
  upload: { id: StorageKey.pricelistUploadingJobId, end: StorageKey.pricelistUploadingEndDateTime },
  download: { id: StorageKey.pricelistDownloadingJobId, end: StorageKey.pricelistDownloadingEndDateTime },
} as const;

export function storeJob({ kind, id, endsAt, fileType }: PriceJob): void {
  const keys = keysOf[kind];
  try {
    localStorage.setItem(keys.id, id);
    localStorage.setItem(keys.end, endsAt.toISOString());
    localStorage.setItem(StorageKey.pricelistFileType, fileType);
  } catch {
    // The browser is full. The page still waits, as long as it is open.
    forgetJob();
  }
}

export function storedJob(): PriceJob | null {
  for (const kind of ['upload', 'download'] as const) {
    const keys = keysOf[kind];
    const id = localStorage.getItem(keys.id);
    if (!id) continue;
    const endsAt = new Date(localStorage.getItem(keys.end) ?? '');
    const fileType = localStorage.getItem(StorageKey.pricelistFileType) === 'latest' ? 'latest' : 'template';
    return { kind, id, endsAt, fileType };
  }
  return null;
}

export function forgetJob(): void {
  const keys = Object.values(keysOf).flatMap(({ id, end }) => [id, end]);
  for (const key of [...keys, StorageKey.pricelistFileType]) localStorage.removeItem(key);
}
