/*
 * Draws one past quarter from a single input: its name, a coloured result, the volume against the
 * target and the reward. The result is derived from the input in one place and then steers the
 * badge's class, its text and whether the reward is told, so these can't disagree. The currency
 * format is a signal from the store, so an amount on screen follows a changed setting.
 */
import { Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { SdipStatisticsByIncentive } from '#app/api/sales-incentive/types';
import { selectCurrencyFormat } from '#app/core/settings/selectors';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { injectQuantities } from '#app/ui/pipes/quantity-format';
import { injectQuarters } from './incentive-texts';
import { resultOf } from './past-quarters';

/** A past quarter: whether its target was reached, and what that brought. */
@Component({
  selector: 'kav-perf-quarter',
  imports: [CurrencyFormatPipe, TranslatePipe],
  template: `
    @let quarter = quarterData();
    <header class="head">
      <b>
        {{ quarterOf(quarter) }}
      </b>
      <span [class]="'result result--' + result()">{{
        'account.performance.sdip.' + result() | translate
      }}</span>
    </header>
    @if (quarter.target > 0) {
      <p>
        {{ 'account.performance.sdip.total-volume-target' | translate }}
        <b>{{ write(quarter.actual) }}</b> / {{ write(quarter.target) }}
      </p>
    }
    @if (result() !== 'failed') {
      <p>
        {{ 'account.performance.sdip.reward' | translate }}
        <b>{{ quarter.incentive ?? 0 | currencyFormat: format() }}</b>
      </p>
    }
  `,
  styles: `
    :host {
      display: block;
      padding: var(--space-3) var(--space-4);
      border: 1px solid var(--color-line);
      border-radius: var(--radius-l);
    }
    .head {
      display: flex;
      flex-wrap: wrap;
      justify-content: space-between;
      gap: var(--space-1) var(--space-3);
    }
    p {
      margin-block: var(--space-1) 0;
    }
    .result {
      padding-inline: var(--space-2);
      border-radius: var(--radius-s);
      background: var(--color-careful-soft);
    }
    .result--achieved {
      background: var(--color-good-soft);
    }
    .result--failed {
      background: var(--color-wrong-soft);
    }
  `,
})
export class QuarterCard {
  protected readonly format = inject(Store).selectSignal(selectCurrencyFormat);

  protected readonly write = injectQuantities();

  readonly quarterData = input.required<SdipStatisticsByIncentive>();

  /**
   * A target of 100 with a true status gives 'achieved'. A target of 0 gives 'target-not-applied'
   * whatever the status, so the volume line goes but the reward stays. The word becomes part of a
   * class name and of a translation key, so renaming it means changing the styles and the texts
   * too.
   */
  protected readonly result = computed(() => resultOf(this.quarterData()));
  protected readonly quarterOf = injectQuarters();
}
