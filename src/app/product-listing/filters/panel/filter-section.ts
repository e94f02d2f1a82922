/*
 * Wraps projected filters in a native details element and keeps its open state in step with isOpen
 * in both directions. A click by the user fires toggle, which writes the element's state back to
 * the model.
 */
import { Component, input, model } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Icon } from '#app/ui/icon/icon';

/** One group of filters in the panel, which folds. */
@Component({
  selector: 'kav-filter-section',
  imports: [Icon, TranslatePipe],
  template: `
    <details #section class="accordion__item" [open]="isOpen()" (toggle)="isOpen.set(section.open)">
      <summary class="accordion__title">
        <span class="accordion__text">{{ heading() | translate }}</span>
        @if (!isOpen() && chosen()) {
          <span class="chosen">{{ chosen() | translate }}</span>
        }
        <kav-icon modifier="accordion__icon" name="arrow-down" />
      </summary>
      <div class="filters"><ng-content /></div>
    </details>
  `,
  styles: `
    .chosen {
      color: var(--color-text-quiet);
      font-weight: var(--weight-text);
    }
    .filters {
      padding-block-end: var(--space-4);
    }
  `,
})
export class FilterSection {
  /** A key, like `chosen`. */
  readonly heading = input.required<string>();
  /** A folded section shows it beside its heading. */
  readonly chosen = input('');
  /**
   * Starts unfolded. A parent that binds it can fold the section itself; the toggle event that
   * follows sets the same value again, so no loop arises.
   */
  readonly isOpen = model(true);
}
