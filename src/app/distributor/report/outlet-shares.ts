/*
 * Turns the order totals it is given into two fractions of the whole quantity and shows them as
 * one progress bar with two labelled percentages. The fractions are computed again when the totals
 * change. The bar shows the online part, and the text below names both.
 */
import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { OrderChannelTotals } from '#app/api/distributor/types';
import { Progress } from '#app/ui/progress/progress';
import { injectPercent } from '#app/ui/pipes/percent';
import { shareOf } from './outlet-report';

/** How much was ordered on this platform and how much elsewhere, over one bar. */
@Component({
  selector: 'kav-outlet-shares',
  imports: [Progress, TranslatePipe],
  template: `
    @let texts = 'distributor.performance.';
    @let online = texts + 'b2b' | translate;
    <kav-progress [label]="online" [value]="100 * shares().online">
      <span class="shares">
        <span>{{ 'ui.labelled' | translate: { label: online, value: percent(shares().online) } }}</span>
        <span>{{
          'ui.labelled'
            | translate: { label: texts + 'non-b2b' | translate, value: percent(shares().offline) }
        }}</span>
      </span>
    </kav-progress>
  `,
  styles: `
    .shares {
      display: flex;
      flex-wrap: wrap;
      justify-content: space-between;
      gap: 0 var(--space-4);
    }
  `,
})
export class OutletShares {
  readonly totals = input.required<OrderChannelTotals>();

  private readonly percentText = injectPercent();
  /**
   * With 30 online and 10 offline out of 40 these are 0.75 and 0.25, so the bar stands at 75. A
   * whole of 0 gives 0 for both.
   */
  protected readonly shares = computed(() => {
    const { offlineOrderStatistics, onlineOrderStatistics, totalOrderStatistics } = this.totals();
    const whole = totalOrderStatistics.totalQuantity;
    return {
      online: shareOf(whole, onlineOrderStatistics.totalQuantity),
      offline: shareOf(whole, offlineOrderStatistics.totalQuantity),
    };
  });

  /**
   * Takes a fraction and rounds it to whole percent for the text, so 0.754 becomes 75; the bar
   * gets the unrounded value.
   */
  protected percent(share: number): string {
    return this.percentText(Math.round(100 * share));
  }
}
