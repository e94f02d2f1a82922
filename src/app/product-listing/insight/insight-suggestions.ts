import { inject, Injectable } from '@angular/core';
import { catchError, Observable, of } from 'rxjs';
import { KavApiMarketingService } from '#app/api/marketing/client';
import type { SuggestedInsight } from '#app/api/marketing/types';
import { StorageKey } from '#app/core/config/storage-key';
import { storedSignal } from '#app/core/storage/stored-signal';

/** Finds a trend or a promotion that fits a search, and none that the user has closed before. */
@Injectable()
export class InsightSuggestions {
  private readonly kavApiMarketingService = inject(KavApiMarketingService);
  private readonly closed = storedSignal<SuggestedInsight[]>(StorageKey.suggestedInsights, []);

  find(keyword: string): Observable<SuggestedInsight> {
    const excludeIds = this.closed().flatMap(({ insight, promotion }) =>
      [insight, promotion].flatMap((item) => item?.id ?? []),
    );
    // Nobody has asked for it.
    return this.kavApiMarketingService
      .searchSuggestedInsight({ keyword, excludeIds })
      .pipe(catchError(() => of({})));
  }

  close(suggested: SuggestedInsight): void {
    this.closed.set([...this.closed.now(), suggested]);
  }
}
