/*
 * Prepares the parts of a combo's description from its promotion: the kind, the conditions, the
 * rewards, the period and the distributors. All but the date pattern and the allocation switch are
 * computed from the `promotion` input, so they follow when it is replaced. Missing conditions or
 * outlet data become empty lists or an empty text.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Promotion } from '#app/api/marketing/types';
import { writeLocal } from '#app/core/dates/date-reading';
import { FeaturesService } from '#app/core/features/features-service';
import { countryDatePattern } from '#app/core/settings/date-pattern';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { isComboDeal, isFlexibleCombo } from './combo';
import { PromotionDescriptionProducts } from './promotion-description-products';

/** Says in words how a combo works: what to buy, and what it brings. */
@Component({
  selector: 'kav-promotion-description',
  imports: [MarkedText, PromotionDescriptionProducts, TranslatePipe],
  templateUrl: './promotion-description.html',
  styles: `
    :host {
      display: grid;
      justify-items: start;
      gap: var(--space-2);
    }
  `,
})
export class PromotionDescription {
  private readonly datePattern = countryDatePattern();

  readonly promotion = input.required<Promotion>();

  protected readonly hasAllocations = inject(FeaturesService).ShowPromotionAllocations;
  protected readonly isDeal = computed(() => isComboDeal(this.promotion()));
  protected readonly isFlexible = computed(() => isFlexibleCombo(this.promotion()));
  protected readonly conditions = computed(() => this.promotion().conditions ?? []);
  /**
   * The products of a promotion hold more than gifts, so only entries with a reward product are
   * kept.
   */
  protected readonly rewards = computed(() =>
    this.promotion().products.filter(({ rewardProduct }) => rewardProduct),
  );
  protected readonly period = computed(() => {
    const { startDate, endDate } = this.promotion().userOutletCondition ?? {};
    // A missing date is passed through unformatted, so that `writeLocal` is called with real dates
    // only. The pattern is read inside the computation, so the period is written again when it
    // changes.
    const [start, end] = [startDate, endDate].map((date) => date && writeLocal(date, this.datePattern()));
    // With both dates it reads `start – end`, with only an end `– end`, and with only a start just
    // that. Without either the result is an empty string.
    return [start, end && `– ${end}`].filter(Boolean).join(' ');
  });
  protected readonly distributors = computed(() =>
    (this.promotion().userOutletCondition?.distributors ?? []).map(({ name }) => name),
  );
}
