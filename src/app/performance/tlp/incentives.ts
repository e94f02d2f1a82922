/*
 * Shows the total and the payment state of a programme, then its incentives group by group. The
 * template walks the list that is built from the input, in which every group has the same shape.
 * The brand focus group only marks its position there: its figures go straight from the input to
 * BrandFocusList, which draws its own heading and total. Months and amounts are written by the
 * injected view.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { TlpIncentive } from '#app/api/tlp/types';
import { TranslateFallbackPipe } from '#app/core/language/translate-fallback';
import { BrandFocusList } from './brand-focus-list';
import { TlpView } from './tlp-view';

/** What the outlet has earned in the programme, for what, and whether it is paid. */
@Component({
  selector: 'kav-tlp-incentives',
  imports: [BrandFocusList, TranslateFallbackPipe, TranslatePipe],
  template: `
    @if (view.progress() !== undefined) {
      <p>{{ 'account.tlp.tracking-progress' | translate: { percent: view.progress() } }}</p>
    }
    @if (incentive().tracking; as tracking) {
      <dl class="total">
        <dt>{{ 'account.tlp.total-incentive' | translate }}</dt>
        <dd>{{ view.money(tracking.totalIncentive) }}</dd>
        <dt>{{ 'account.tlp.payment-progress' | translate }}</dt>
        <dd>
          {{
            'account.tlp.payment-progress-status.' + ('type-' + (tracking.paymentStatus || 0))
              | translateFallback: ''
              | translate
          }}
        </dd>
      </dl>
    }
    @for (group of groups(); track group.title) {
      @if (group.isFocus) {
        <kav-tlp-brand-focus-list
          title="account.tlp.brand-focus-incentive"
          [data]="incentive().brandFocusIncentive?.items ?? []"
          [total]="incentive().brandFocusIncentive?.totalBrandFocusIncentive"
        />
      } @else {
        <h3 class="head">
          {{ group.title | translate }} <span>{{ view.money(group.total) }}</span>
        </h3>
        @for (entry of group.items; track $index) {
          <p class="entry">
            <b>{{ view.month(entry.date) }}</b>
            <span class="result" [class.result--achieved]="entry.isAchieved">{{
              (entry.isAchieved ? 'account.tlp.achieved' : 'account.tlp.failed') | translate
            }}</span>
            <span>
              {{ 'account.tlp.incentive' | translate }}
              @if (entry.incentive) {
                <b>{{ view.money(entry.incentive) }}</b>
              }
            </span>
          </p>
        }
      }
    }
  `,
  styles: `
    .total {
      display: grid;
      grid-template-columns: 1fr auto;
      gap: var(--space-2) var(--space-4);
      margin: 0;
      padding: var(--space-4);
      border-radius: var(--radius-l);
      background: var(--color-sunken);
    }
    dd {
      margin: 0;
      font-weight: var(--weight-heavy);
      text-align: end;
    }
    .head,
    .entry {
      display: flex;
      flex-wrap: wrap;
      justify-content: space-between;
      gap: var(--space-1) var(--space-3);
      margin-block: var(--space-4) var(--space-2);
    }
    .entry {
      margin: 0;
      padding-block: var(--space-2);
      border-block-end: 1px solid var(--color-line);
    }
    .result {
      padding-inline: var(--space-2);
      border-radius: var(--radius-s);
      background: var(--color-wrong-soft);
    }
    .result--achieved {
      background: var(--color-good-soft);
    }
  `,
})
export class Incentives {
  /**
   * Shared with the other tabs through TlpContent, which provides it and fills it with the phase
   * on show.
   */
  protected readonly view = inject(TlpView);

  /**
   * The tracking and each kind of incentive may be missing, and the part for it is then left out.
   * A payment status that is missing or 0 is looked up as 'type-0'.
   */
  readonly incentive = input.required<TlpIncentive>();

  /** Only what the programme has. */
  protected readonly groups = computed(() => {
    // The order of this array is the order on the page. A missing incentive leaves a falsy value
    // in it, which the filter takes out before the rest is spread. The defaults stand first so
    // that a group's own values win: brand focus keeps its isFocus of true and gets a total of 0,
    // while sales keeps its total and gets an isFocus of false. The titles are the track keys in
    // the template, so no two groups may share one.
    const { brandFocusIncentive, displayIncentive, salesIncentive } = this.incentive();
    return [
      salesIncentive && {
        title: 'account.tlp.total-sales-incentive',
        total: salesIncentive.totalSalesIncentive,
        items: salesIncentive.items ?? [],
      },
      brandFocusIncentive && { title: 'account.tlp.brand-focus-incentive', isFocus: true, items: [] },
      displayIncentive && {
        title: 'account.tlp.display-incentive',
        total: displayIncentive.totalDisplayIncentive,
        items: displayIncentive.items ?? [],
      },
    ]
      .filter((group) => !!group)
      .map((group) => ({ isFocus: false, total: 0, ...group }));
  });
}
