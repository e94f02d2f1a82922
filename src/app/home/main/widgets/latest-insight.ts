/*
 * Finds the insight that the widget names by id among those in the store, and shows it as a card
 * under the title of the widget. Nothing is rendered while the feature is off or the id has no
 * match; once the store gets the article, the card appears.
 */
import { Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { HomePageWidget } from '#app/api/cms/types';
import { OPCO_CONFIGURATION } from '#app/core/config/opco-configuration';
import { FeaturesService } from '#app/core/features/features-service';
import { InsightCard } from '../../trends/insight-card';
import { selectInsights } from '#app/marketing/index';

/** The article that the server has chosen for the home page. The latest order stands at its top already. */
@Component({
  selector: 'kav-theme-nx-trends-last-orders-widget',
  imports: [InsightCard, TranslatePipe],
  template: `
    @if (insight(); as insight) {
      <h2>{{ widgetData().insightTitle }}</h2>
      @if (isMarked) {
        <b>{{ 'main.main-page.latest' | translate }}</b>
      }
      <kav-insight-card
        tracking='{"data_interaction":"link_click","button_text":"Insight","name":"Home"}'
        [insight]="insight"
      />
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--space-3);
    }
  `,
})
export class LatestInsight {
  /**
   * Read once, at creation: a later change of the feature does not reach this instance.
   */
  private readonly isOn = inject(FeaturesService).Insights;
  private readonly insights = inject(Store).selectSignal(selectInsights);

  /** Some countries say that it is new. */
  protected readonly isMarked = inject(OPCO_CONFIGURATION).layoutSpecific;

  readonly widgetData = input.required<HomePageWidget>();

  /**
   * Gives `false` with the feature off and `undefined` without a match; the template treats both
   * as nothing to show.
   */
  protected readonly insight = computed(
    () => this.isOn && this.insights().find(({ id }) => id === this.widgetData().insightId),
  );
}
