/*
 * Shows past quarters as cards, with a checkbox for each result. The ticked results go through
 * `filterQuarters`, and only then is the list cut, so the short view holds the first quarters that
 * match.
 */
import { Component, computed, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { SdipStatisticsByIncentive } from '#app/api/sales-incentive/types';
import { CheckboxComponent } from '#app/ui/checkbox/checkbox';
import { filterQuarters, type QuarterResult, results } from './past-quarters';
import { QuarterCard } from './quarter-card';

/**
 * Three quarters show no button; from the fourth on there is one.
 */
const shownAtFirst = 3;

/** The past quarters, to be narrowed by their result. */
@Component({
  selector: 'kav-incentive-history',
  imports: [CheckboxComponent, QuarterCard, TranslatePipe],
  template: `
    <fieldset class="stack stack--close">
      <legend>{{ 'account.performance.sdip.result' | translate }}</legend>
      @for (result of results; track result) {
        <kav-checkbox
          [isChecked]="chosen().includes(result)"
          (statusChanged)="filterResult($event, result)"
          >{{ 'account.performance.sdip.' + result | translate }}</kav-checkbox
        >
      }
    </fieldset>
    <div class="stack stack--close">
      @for (quarter of isExpanded() ? shown() : shown().slice(0, shownAtFirst); track $index) {
        <kav-perf-quarter [quarterData]="quarter" />
      }
    </div>
    @if (shown().length > shownAtFirst) {
      <button class="button button--link" type="button" (click)="isExpanded.set(!isExpanded())">
        {{ 'account.performance.sdip.' + (isExpanded() ? 'see-less' : 'see-more') | translate }}
      </button>
    }
  `,
  styles: `
    fieldset {
      margin: 0 0 var(--space-4);
      padding: 0;
      border: 0;
    }
  `,
})
export class IncentiveHistory {
  readonly quarters = input.required<readonly SdipStatisticsByIncentive[]>();

  /**
   * All results are ticked at first. The signal starts with the shared `results` array itself, so
   * it must be replaced and never changed in place.
   */
  protected readonly chosen = signal<readonly QuarterResult[]>(results);
  /**
   * Untouched by the filter: an expanded list stays so when other results are ticked.
   */
  protected readonly isExpanded = signal(false);
  protected readonly shown = computed(() => filterQuarters(this.quarters(), this.chosen()));
  protected readonly results = results;
  protected readonly shownAtFirst = shownAtFirst;

  protected filterResult(isChosen: boolean, result: QuarterResult): void {
    // Filtering the full list keeps its order and allows no duplicates, whatever the order of the
    // clicks: the clicked result follows its checkbox, the others stay as they were.
    this.chosen.update((chosen) =>
      results.filter((one) => (one === result ? isChosen : chosen.includes(one))),
    );
  }
}
