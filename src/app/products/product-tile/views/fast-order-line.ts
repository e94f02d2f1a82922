/*
 * Draws a suggested product as a compact line with labels, stock, quantity and price, all read
 * from the injected Tile. The record's limit flag drives three things together: the stock text,
 * the unavailable class and the inert attribute. Inert makes the browser ignore clicks and focus
 * in the whole line, so at the limit neither the quantity nor the delete button can be used.
 */
import { Component, inject } from '@angular/core';
import { ProductLimitMessage } from '../../price/product-limit-message';
import { ProductDelete } from '../blocks/delete';
import { ProductLabels } from '../blocks/labels';
import { ProductMeasures } from '../blocks/measures';
import { ProductPicture } from '../blocks/picture';
import { ProductStock } from '../blocks/stock-line';
import { TilePrice } from '../blocks/tile-price';
import { ProductTitle } from '../blocks/title';
import { QuantityColumns } from '../columns/quantity-columns';
import { Tile } from '../tile';

/** A product that the client suggests for the next order. */
@Component({
  selector: 'kav-fast-order-line',
  imports: [
    ProductDelete,
    ProductLabels,
    ProductLimitMessage,
    ProductMeasures,
    ProductPicture,
    ProductStock,
    ProductTitle,
    QuantityColumns,
    TilePrice,
  ],
  template: `
    @let record = tile.record();
    <kav-product-picture />
    <div class="product__info">
      <kav-product-labels recommends />
      <kav-product-title [isLink]="false" />
      <div class="product__meta">
        <kav-product-measures />
        <kav-product-stock isOfOrder [isLimitReached]="!!record.hasReachedLimitedQuantity" />
      </div>
      @if (tile.context.features.ValidateProductLimitOrderQuantity) {
        <kav-product-limit-message [product]="record" />
      }
    </div>
    <kav-product-delete />
    <kav-quantity-columns group="slot" />
    <kav-product-price modifier="catalog" />
  `,
  host: {
    class: 'product product--line',
    '[class.product--unavailable]': 'tile.record().hasReachedLimitedQuantity',
    '[inert]': 'tile.record().hasReachedLimitedQuantity',
  },
})
export class FastOrderLine {
  /**
   * Protected, not private, because the template and the host bindings read it. The host bindings
   * call record() again, since the template's own record variable doesn't reach them.
   */
  protected readonly tile = inject(Tile);
}
