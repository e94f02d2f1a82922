import { booleanAttribute, Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Icon } from '#app/ui/icon/icon';
import { Tile } from '../tile';

/** What marks a product out among others; a view may add to it. */
@Component({
  selector: 'kav-product-labels',
  imports: [Icon, TranslatePipe],
  template: `
    @if (tile.record().isGift) {
      <span class="tag tag--gift">{{ 'shared.product.free' | translate }}</span>
    }
    @if (tile.facts.hasPromoLabel()) {
      <span class="tag">{{ 'shared.product.promo' | translate }}</span>
    }
    @if (recommends()) {
      @if (tile.facts.isFeatured()) {
        <span class="tag tag--featured">
          <kav-icon name="choice" />
          <span>{{ 'shared.product.buyers-choice' | translate }}</span>
        </span>
      }
      @if (tile.record().isHighProfitMargin) {
        <span class="tag tag--margin">{{ 'shared.product.high-profit-margin' | translate }}</span>
      }
    }
    <ng-content />
  `,
  host: { class: 'product__labels' },
})
export class ProductLabels {
  protected readonly tile = inject(Tile);
  /** Also what speaks for the product, to whoever may still order it. */
  readonly recommends = input(false, { transform: booleanAttribute });
}
