import type { CachedFamily } from '#app/api/cache/clear-cache-service';
import { cachedPaths } from '#app/api/paths';

/** Replies of the background worker's cache that bring products, with their stars, as they were when it read them. */
export const cachedProducts: CachedFamily[] = [
  { dataGroupName: 'performance', url: cachedPaths.insights },
  { dataGroupName: 'performance', url: cachedPaths.promotions },
  { dataGroupName: 'performance3', url: cachedPaths.widgets },
];
