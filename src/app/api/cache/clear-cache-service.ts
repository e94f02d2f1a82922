import { Service } from '@angular/core';
import type { DataGroup } from './data-groups';
import { deleteCachedReplies } from './response-cache';

export interface CachedFamily {
  dataGroupName: DataGroup;
  /** Part of the address of every reply to forget; without one, the whole group is forgotten. */
  url?: string;
}

/** Forgets cached replies of the background worker. Never fails: a browser without a cache holds none. */
@Service()
export class ClearCacheService {
  async deleteCacheByAPIUrl(families: readonly CachedFamily[]): Promise<void> {
    await Promise.all(
      families.map(({ dataGroupName, url }) => deleteCachedReplies([dataGroupName], url ? [url] : undefined)),
    );
  }
}
