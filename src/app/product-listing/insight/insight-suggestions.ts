import { inject, Injectable } from '@angular/core';
import { catchError, Observable, of } from 'rxjs';
import { KavApiMarketingService } from '#app/api/marketing/client';
import type { SuggestedInsight } from '#app/api/marketing/types';
import { StorageKey } from '#app/core/config/storage-key';
import { StorageService } from '#app/core/storage/storage-service';

/** Finds a trend or a promotion that fits a search, and none that the user has closed before. */
@Injectable()
export class InsightSuggestions {
  private readonly kavApiMarketingService = inject(KavApiMarketingService);
  private readonly storageService = inject(StorageService);
  private readonly closed = this.storageService.getItem<SuggestedInsight[]>(StorageKey.suggestedInsights);

  find(keyword: string): Observable<SuggestedInsight> {
    const closed = this.closed.value ?? [];
    const excludeIds = closed.flatMap(({ insight, promotion }) =>
      [insight, promotion].flatMap((item) => item?.id ?? []),
    );
    // Nobody has asked for it.
    return this.kavApiMarketingService
      .searchSuggestedInsight({ keyword, excludeIds })
      .pipe(catchError(() => of({})));
  }

  close(suggested: SuggestedInsight): void {
    this.storageService.setItem(StorageKey.suggestedInsights, [...(this.closed.value ?? []), suggested]);
  }
}
