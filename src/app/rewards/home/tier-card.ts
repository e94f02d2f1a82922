/*
 * Has tierProgress work out the outlet's standing once and derives picture, progress bar and
 * message from that one computed value. Where it is null the template draws nothing. The message
 * is chosen by the first case that fits: no higher tier, next tier already reached, no date known,
 * and last the full text with points and date.
 */
import { Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import type { LoyaltyStatement } from '#app/api/loyalty/types';
import { writeDay } from '#app/core/dates/date-reading';
import { selectLoyaltyCurrencyFormat } from '#app/core/settings/selectors';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { ImagePipe } from '#app/ui/pipes/asset-paths';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { Progress } from '#app/ui/progress/progress';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { injectTierNames } from '../badges/tier-names';
import { tierProgress } from './tier-progress';

/**
 * The tiers with a picture of their own, written as tierProgress capitalises them. Silver gives
 * tier-silver.svg, while a name outside this list falls back to tier-platinum.svg.
 */
const pictured = ['Bronze', 'Silver', 'Gold'];

/** The outlet's tier, and what it takes to reach the next one. */
@Component({
  selector: 'kav-tier-card',
  imports: [ImagePipe, MarkedText, Progress],
  template: `
    @if (tier(); as tier) {
      <section class="tier-card panel--sunken panel">
        <img alt="" [src]="picture() | image" />
        <div>
          <h2 class="tier-card__name">{{ nameOf(tier.name) }}</h2>
          <kav-progress
            [from]="tier.next && tier.name !== 'Bronze' ? nameOf(tier.name) : ''"
            [label]="nameOf(tier.next || tier.name)"
            [target]="tier.target"
            [to]="nameOf(tier.next || tier.name)"
            [value]="tier.earned"
          >
            <kav-marked-text [text]="message().key" [values]="message().values" />
          </kav-progress>
        </div>
      </section>
    }
  `,
  styles: `
    .tier-card {
      display: grid;
      grid-template-columns: min(5rem, 20vw) minmax(0, 1fr);
      align-items: center;
      gap: var(--space-4);
      margin-block-end: var(--space-4);
    }
    .tier-card__name {
      margin-block-end: var(--space-1);
      overflow-wrap: anywhere;
      text-transform: uppercase;
    }
  `,
})
export class TierCard {
  /**
   * The pipe is called from code here, so it is injected like a service. The component does not
   * provide it itself, and listing it under imports would only make it usable in the template.
   */
  private readonly currencyFormat = inject(CurrencyFormatPipe);
  private readonly isWide = inject(ScreenDimensionService).upLg;
  private readonly format = inject(Store).selectSignal(selectLoyaltyCurrencyFormat);

  protected readonly nameOf = injectTierNames();

  readonly statement = input.required<LoyaltyStatement>();

  protected readonly tier = computed(() => tierProgress(this.statement()));
  protected readonly picture = computed(() => {
    const name = this.tier()?.name ?? '';
    return `tier-${pictured.includes(name) ? name.toLowerCase() : 'platinum'}.svg`;
  });
  /**
   * The defaults keep this working while there is no tier. An outlet in Silver with 1200 points,
   * whose next tier Gold begins at 2500, has 1300 missing and gets one of the texts with points.
   */
  protected readonly message = computed(() => {
    const { isNextReached, missing = 0, name = '', next } = this.tier() ?? {};
    // Despite its name this holds the next tier where there is one, and the outlet's own tier only
    // at the top.
    const currentTier = this.nameOf(next || name);
    if (!next) return { key: 'rewards.balanced-reached-text', values: { currentTier } };
    if (isNextReached) return { key: 'rewards.balanced-reached-next-tier-text' };
    // The same number twice: count stays a bare number for the translation, balance is written in
    // the format of the loyalty currency.
    const points = { count: missing, balance: this.currencyFormat.transform(missing, this.format(), true) };
    const date = writeDay(this.statement().nextTierChangeDate, 'd MMMM yyyy');
    if (!date) return { key: 'rewards.balance-undated-text', values: { ...points, currentTier } };
    // Both keys take the same values, and since isWide is a signal the text changes along with the
    // screen width.
    return {
      key: this.isWide() ? 'rewards.balance-description-text' : 'rewards.balance-description-text-mobile',
      values: { ...points, currentTier, date },
    };
  });
}
