import { NgTemplateOutlet } from '@angular/common';
import { Component, inject } from '@angular/core';
import { GridProductNameFormatPipe } from '#app/ui/pipes/texts';
import { VolumePricing } from '../../price/volume-pricing';
import { ProductAmounts } from '../blocks/amounts';
import { FullPallet } from '../blocks/full-pallet';
import { ProductMeasures } from '../blocks/measures';
import { OtherUnits } from '../blocks/other-units';
import { ProductPromotions } from '../blocks/promotions';
import { ProductStock } from '../blocks/stock-line';
import { TilePrice } from '../blocks/tile-price';
import { ProductUnit } from '../blocks/unit-select';
import { Tile } from '../tile';

/** Name, price and quantity of the product whose details are open. */
@Component({
  selector: 'kav-product-details-head',
  imports: [
    FullPallet,
    GridProductNameFormatPipe,
    NgTemplateOutlet,
    OtherUnits,
    ProductAmounts,
    ProductMeasures,
    ProductPromotions,
    ProductStock,
    ProductUnit,
    TilePrice,
    VolumePricing,
  ],
  template: `
    <h2 class="product__name">{{ tile.record().name | gridProductNameFormat }}</h2>
    <kav-product-price />
    <kav-product-full-pallet />
    <kav-product-measures />
    <kav-product-amounts [show]="['eachPrice']" />
    <kav-product-stock />
    <kav-product-unit />
    <kav-product-other-units />
    <ng-container [ngTemplateOutlet]="tile.quantitySlot() ?? null" />
    @if (tile.context.url().includes('/brands')) {
      <kav-product-promotions />
    }
    @if (tile.context.features.ApplyTierPriceModel) {
      <kav-volume-pricing [product]="tile.record()" />
    }
  `,
  host: { class: 'product product--details' },
})
export class DetailsHead {
  protected readonly tile = inject(Tile);
}
