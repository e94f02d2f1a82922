/*
 * Lists the insights as cards, and in their place shows a skeleton, a failed load or an empty
 * state. Visiting the page dispatches a load, whose outcome comes back through the store signals
 * that the template reads. Offline, the template puts an empty list in place of the stored one, so
 * the cards give way to the notice.
 */
import { Component, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { cachedPaths } from '#app/api/paths';
import { FeaturesService } from '#app/core/features/features-service';
import { selectOnline } from '#app/core/settings/selectors';
import { OfflineNotice } from '#app/offline/index';
import { BasePage, NewOrderLink, PageContent } from '#app/layout/index';
import {
  insightsPending,
  keepMarketingFresh,
  selectInsights,
  selectInsightsHaveFailed,
  selectInsightsPending,
} from '#app/marketing/index';
import { BackButton } from '#app/ui/back-button/back-button';
import { EmptyState } from '#app/ui/empty-state/empty-state';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { InsightCard } from './insight-card';

/** The news of the brewer for this outlet. */
@Component({
  selector: 'app-insights',
  imports: [
    EmptyState,
    NewOrderLink,
    BackButton,
    BasePage,
    InsightCard,
    FailedLoad,
    OfflineNotice,
    PageContent,
    TranslatePipe,
  ],
  template: `
    <kav-base-page [isNoSideBar]="true">
      <kav-back-button />
      <kav-content>
        <h1>{{ 'marketing.insights.title' | translate }}</h1>
        @if (!isOnline()) {
          <kav-offline />
        }
        <div class="insights">
          @for (insight of isOnline() ? insights() : []; track insight.id) {
            <kav-insight-card [insight]="insight" />
          } @empty {
            @if (isPending()) {
              <div class="skeleton"></div>
            } @else if (isOnline() && hasFailed()) {
              <kav-failed-load (tryAgain)="load()" />
            } @else if (isOnline()) {
              <kav-empty-state title="marketing.insights.empty"><kav-new-order-link /></kav-empty-state>
            }
          }
        </div>
      </kav-content>
    </kav-base-page>
  `,
  styles: `
    .insights {
      display: grid;
      gap: var(--space-4);
      margin-block-start: var(--space-4);
    }
    .skeleton {
      block-size: 9rem;
    }
  `,
})
export class InsightsPage {
  private readonly store = inject(Store);
  /**
   * Looked at only when there are no cards to show: a refresh that fails leaves the cards of an
   * earlier load on the page.
   */
  protected readonly hasFailed = this.store.selectSignal(selectInsightsHaveFailed);
  protected readonly isOnline = this.store.selectSignal(selectOnline);
  protected readonly insights = this.store.selectSignal(selectInsights);
  /**
   * Tested before the failure, so a new try shows the skeleton again. It does not depend on being
   * online.
   */
  protected readonly isPending = this.store.selectSignal(selectInsightsPending);

  constructor() {
    // Without the feature there is neither a request nor a refresh, and the template shows what
    // the store already holds.
    if (!inject(FeaturesService).Insights) return;
    this.load();
    keepMarketingFresh(cachedPaths.insights, () => this.load());
  }

  /**
   * Serves the first load, the refresh and the retry button alike. It returns at once; the result
   * arrives through the selectors.
   */
  protected load(): void {
    this.store.dispatch(insightsPending());
  }
}
