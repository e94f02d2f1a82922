import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { ProductAmounts } from '../blocks/amounts';
import { ProductDelete } from '../blocks/delete';
import { ProductLabels } from '../blocks/labels';
import { ProductPicture } from '../blocks/picture';
import { ProductSku } from '../blocks/sku';
import { TilePrice } from '../blocks/tile-price';
import { ProductTitle } from '../blocks/title';
import { QuantityColumns } from '../columns/quantity-columns';
import { Tile } from '../tile';

/** A line of one delivery. */
@Component({
  selector: 'kav-delivery-line',
  imports: [
    ProductAmounts,
    ProductDelete,
    ProductLabels,
    ProductPicture,
    ProductSku,
    ProductTitle,
    QuantityColumns,
    TilePrice,
    TranslatePipe,
  ],
  template: `
    @let record = tile.record();
    <kav-product-picture />
    <div class="product__info">
      <kav-product-labels />
      <kav-product-title [isLink]="false" />
      <div class="product__meta">
        <kav-product-sku [always]="true" />
        <span class="product__measures">
          <b>{{ 'shared.product.package-types.crate' | translate }}</b> {{ record.unitName }} &nbsp;&nbsp;
          {{ record.packageName }}
        </span>
        <kav-product-amounts [show]="['orderedEachPrice']" />
      </div>
    </div>
    @if (!record.isGift && tile.canDelete() && !tile.isReadOnly()) {
      <kav-product-delete [isOfCart]="false" />
    }
    <kav-quantity-columns [group]="group()" />
    <kav-product-price modifier="catalog" [actualPrice]="tile.orderPrice()" />
  `,
  host: { class: 'product product--line' },
})
export class DeliveryLine {
  private readonly screen = inject(ScreenDimensionService);
  protected readonly tile = inject(Tile);

  protected readonly group = computed(() => {
    if (!this.tile.showDeliveredColumn()) return 'slot';
    return this.screen.upLg() ? 'confirmed' : 'confirmedWithoutAmounts';
  });
}
