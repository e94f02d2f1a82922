/*
 * Lists products by name, or gifts with their quantity, and keeps a long list short until it is
 * opened. The entries without a usable name are removed first, and both the visible part and the
 * number on the button are derived from what is left.
 */
import { Component, computed, input, signal } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { PromotionProduct } from '#app/api/marketing/types';

/**
 * All fields are optional, so that conditions and gifts can be passed in the same input.
 */
type NamedProduct = Partial<Pick<PromotionProduct, 'name' | 'rewardProductName' | 'rewardProductQuantity'>>;

/** The products of one condition, or the gifts. Of a long list it shows the beginning first. */
@Component({
  selector: 'kav-promotion-description-products',
  imports: [TranslatePipe],
  template: `
    <ul>
      @for (product of shown(); track $index) {
        <li>
          @if (productType() === 'Promotion') {
            {{
              'marketing.promotions.promotion.of'
                | translate: { number: product.rewardProductQuantity, product: product.rewardProductName }
            }}
          } @else {
            {{ product.name }}
          }
        </li>
      }
    </ul>
    @if (more() > 0) {
      <button
        class="button button--link"
        type="button"
        [attr.aria-expanded]="isOpen()"
        (click)="isOpen.set(!isOpen())"
      >
        {{
          (isOpen() ? 'marketing.promotions.promotion.view-less' : 'marketing.promotions.promotion.view-more')
            | translate: { number: more() }
        }}
      </button>
    }
  `,
  styles: `
    ul {
      padding-inline-start: var(--space-5);
      list-style: disc;
    }
  `,
})
export class PromotionDescriptionProducts {
  readonly products = input.required<readonly NamedProduct[]>();
  readonly productType = input<'Default' | 'Promotion'>('Default');
  readonly productLimit = input(3);

  protected readonly isOpen = signal(false);
  /**
   * The name that is checked is the one the template prints for this product type, so no line
   * stays blank and none is counted as hidden.
   */
  private readonly named = computed(() =>
    this.products().filter(({ name, rewardProductName }) =>
      this.productType() === 'Promotion' ? rewardProductName : name,
    ),
  );
  /**
   * With 5 names and a limit of 3 this is 2, and the button appears. With 2 names it is -1, and
   * there is none. It doesn't depend on `isOpen`, so the button stays to close the list again.
   */
  protected readonly more = computed(() => this.named().length - this.productLimit());
  protected readonly shown = computed(() =>
    this.isOpen() ? this.named() : this.named().slice(0, this.productLimit()),
  );
}
