/*
 * Shows the labelled SKU of the tile's product, or nothing when there is none.
 */
import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Tile } from '../tile';

@Component({
  selector: 'kav-product-sku',
  imports: [TranslatePipe],
  template: `
    @if (sku(); as sku) {
      <span class="product__sku">{{
        'ui.labelled' | translate: { label: 'shared.product.sku' | translate, value: sku }
      }}</span>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class ProductSku {
  private readonly tile = inject(Tile);
  /** Also to those who order by name. */
  readonly always = input(false);
  /**
   * `always` reads the record directly; otherwise the tile's facts decide whether there is an SKU
   * to show.
   */
  protected readonly sku = computed(() => (this.always() ? this.tile.record().sku : this.tile.facts.sku()));
}
