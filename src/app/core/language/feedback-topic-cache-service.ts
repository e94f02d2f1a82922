import { inject, Service } from '@angular/core';
import { ClearCacheService } from '#app/api/cache/clear-cache-service';
import { cachedPaths } from '#app/api/paths';

/** The topics of the feedback form come in the user's language and are kept for hours. */
@Service()
export class FeedbackTopicCacheService {
  private readonly clearCacheService = inject(ClearCacheService);

  deleteTopicCache(): Promise<void> {
    return this.clearCacheService.deleteCacheByAPIUrl([
      { dataGroupName: 'performance8h', url: cachedPaths.feedbackTopics },
    ]);
  }
}
