/*
 * Gives each promotion description of the tile's record a line with an icon, passed through the
 * translation. The description itself tracks the line, and a record without descriptions shows
 * nothing.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Icon } from '#app/ui/icon/icon';
import { Tile } from '../tile';

/** What the promotions of a product offer, one line each. */
@Component({
  selector: 'kav-product-promotions',
  imports: [Icon, TranslatePipe],
  template: `
    @for (description of tile.record().promoCatalogDescriptions; track description) {
      <div class="product__promo">
        <kav-icon name="icon-promotions" />
        {{ description | translate }}
      </div>
    }
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class ProductPromotions {
  protected readonly tile = inject(Tile);
}
