import { inject } from '@angular/core';
import { ClearCacheService } from '#app/api/cache/clear-cache-service';
import type { cachedPaths } from '#app/api/paths';
import { keepFresh } from '#app/ui/keep-fresh';

/** Reads what the brewer advertises anew while it is in view. The background worker would repeat it for an hour. */
export function keepMarketingFresh(
  url: (typeof cachedPaths)['insights' | 'promotions'],
  load: () => void,
): void {
  const clearCacheService = inject(ClearCacheService);
  keepFresh(() => {
    void clearCacheService.deleteCacheByAPIUrl([{ dataGroupName: 'performance', url }]).then(load);
  });
}
