import { Service } from '@angular/core';
import { deleteCachedReplies } from './response-cache';

/** The background worker's groups of cached replies; its configuration names them too. */
export type DataGroup =
  | 'freshness'
  | 'freshness1'
  | 'performance'
  | 'performance2'
  | 'performance2d'
  | 'performance3'
  | 'performance8h';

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
      families.map(({ dataGroupName, url = '' }) =>
        deleteCachedReplies(
          (name) => isCacheOf(dataGroupName, name),
          (address) => address.includes(url),
        ),
      ),
    );
  }
}

/** The worker names its caches "ngsw:/:…:data:dynamic:<group>:cache" and keeps the ages beside them. */
const isCacheOf = (group: DataGroup, name: string): boolean =>
  name.startsWith('ngsw:') && name.includes(`:${group}:`);
