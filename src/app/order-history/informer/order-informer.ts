/*
 * Shows the number of an order and, beside it, a coloured rating. Without a number nothing is
 * rendered, not even the rating. One computed word drives both the CSS class and the icon name,
 * and null leaves the rating out.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FeaturesService } from '#app/core/features/features-service';
import { Icon } from '#app/ui/icon/icon';

/** Names the order whose details are open, and tells how the customer has rated it. */
@Component({
  selector: 'kav-order-informer',
  imports: [Icon, TranslatePipe],
  template: `
    @if (orderNumber(); as number) {
      <span>{{ 'shared.order-list.order-number-title' | translate }} {{ number }}</span>
      @if (look(); as look) {
        <span [class]="'rating rating--' + look">
          <kav-icon modifier="icon--s" [name]="'icon-rewards-' + look" />
          <span class="visually-hidden">{{ 'order-history.rating' | translate }}</span>
          {{ ratingValue() }}
        </span>
      }
    }
  `,
  styles: `
    :host {
      display: inline-flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 0 var(--space-3);
    }
    .rating {
      display: inline-flex;
      align-items: center;
      gap: var(--space-1);
    }
    .rating--green {
      color: var(--color-good);
    }
    .rating--red {
      color: var(--color-wrong);
    }
  `,
})
export class OrderInformer {
  private readonly showsRating = inject(FeaturesService).EnableRating;

  readonly orderNumber = input<string>();
  /** 1 to 5; 0 or nothing where nobody has rated it. */
  readonly ratingValue = input<number>();

  /**
   * The result becomes part of a class and of an icon name, so a new word here needs an icon to
   * match.
   */
  protected readonly look = computed(() => {
    const rating = this.ratingValue() ?? 0;
    if (!this.showsRating || rating <= 0) return null;
    // In whole numbers, 5 is green, 3 and 4 are amber, 1 and 2 are red. The order of the checks
    // matters, since a 5 would also pass the one for amber.
    if (rating > 4) return 'green';
    return rating > 2 ? 'amber' : 'red';
  });
}
