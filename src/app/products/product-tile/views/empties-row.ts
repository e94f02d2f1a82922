/*
 * Shows one returnable empty with picture, title, measures, price and a quantity column. The
 * injected Tile decides between two layouts: an item of the cart sidebar is drawn as a line,
 * anything else as a row. Only the sidebar item can be deleted, and only while the tile is not
 * read-only.
 */
import { Component, computed, inject } from '@angular/core';
import { PageName } from '#app/core/config/page-name';
import { ProductDelete } from '../blocks/delete';
import { ProductMeasures } from '../blocks/measures';
import { ProductPicture } from '../blocks/picture';
import { TilePrice } from '../blocks/tile-price';
import { ProductTitle } from '../blocks/title';
import { ProductUnit } from '../blocks/unit-select';
import { QuantityColumns } from '../columns/quantity-columns';
import { Tile } from '../tile';

/** Crates and kegs that go back. */
@Component({
  selector: 'kav-product-empties-row',
  imports: [
    ProductDelete,
    ProductMeasures,
    ProductPicture,
    ProductTitle,
    ProductUnit,
    QuantityColumns,
    TilePrice,
  ],
  template: `
    <kav-product-picture />
    <div class="product__info">
      <kav-product-title [isLink]="false" />
      <kav-product-measures />
    </div>
    @if (hasUnit()) {
      <kav-product-unit />
    }
    <div class="product__figures">
      <kav-product-price modifier="catalog" />
      <kav-quantity-columns group="slot" />
    </div>
    @if (tile.isCartSidebarItem() && !tile.isReadOnly()) {
      <kav-product-delete />
    }
  `,
  host: {
    class: 'product',
    '[class.product--line]': 'tile.isCartSidebarItem()',
    '[class.product--row]': '!tile.isCartSidebarItem()',
  },
})
export class EmptiesRow {
  protected readonly tile = inject(Tile);
  /**
   * The unit is left out in two places, the cart sidebar and the order modal. The host classes
   * look at the sidebar alone, so in the order modal the tile is still a row, just without its
   * unit.
   */
  protected readonly hasUnit = computed(
    () => !this.tile.isCartSidebarItem() && this.tile.pageName() !== PageName.ORDERMODAL,
  );
}
