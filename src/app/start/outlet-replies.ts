import type { CachedFamily } from '#app/api/cache/clear-cache-service';
import { cachedPaths } from '#app/api/paths';

/** Cached replies that differ from outlet to outlet. */
export const outletReplies: CachedFamily[] = [
  { dataGroupName: 'performance', url: cachedPaths.currentUser },
  { dataGroupName: 'performance8h', url: cachedPaths.depots },
  { dataGroupName: 'performance8h', url: cachedPaths.orderSuggestion },
  { dataGroupName: 'performance2', url: cachedPaths.orderTemplates },
  { dataGroupName: 'performance3', url: cachedPaths.widgets },
  { dataGroupName: 'performance', url: cachedPaths.promotions },
  { dataGroupName: 'performance', url: cachedPaths.insights },
  { dataGroupName: 'performance8h', url: cachedPaths.carouselBanners },
  // Without the network they would stand for those of the next outlet.
  { dataGroupName: 'freshness' },
];
