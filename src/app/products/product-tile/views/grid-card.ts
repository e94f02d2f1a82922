/*
 * Draws a product as a card and opens its details on a click. Page, stock and limit come from the
 * injected Tile and are boiled down to a few flags. The main one, isUnavailable, removes the
 * links, the quantity columns and the click action together. An unavailable card offers an e-mail
 * notice instead, unless the limit is the reason.
 */
import { Component, computed, inject } from '@angular/core';
import { isCatalogue } from '#app/catalog/index';
import { PageName } from '#app/core/config/page-name';
import { Countdown } from '#app/marketing/index';
import { ProductLimitMessage } from '../../price/product-limit-message';
import { ProductAmounts } from '../blocks/amounts';
import { ProductEmailMe } from '../blocks/email-me';
import { ProductFavourite } from '../blocks/favourite';
import { FullPallet } from '../blocks/full-pallet';
import { ProductLabels } from '../blocks/labels';
import { ProductMeasures } from '../blocks/measures';
import { OtherUnits } from '../blocks/other-units';
import { ProductPicture } from '../blocks/picture';
import { ProductPromotions } from '../blocks/promotions';
import { ProductStock } from '../blocks/stock-line';
import { TilePrice } from '../blocks/tile-price';
import { ProductTitle } from '../blocks/title';
import { QuantityColumns } from '../columns/quantity-columns';
import { Tile } from '../tile';

/** The catalogue's card. All of it opens the details, except what has a purpose of its own. */
@Component({
  selector: 'kav-product-card',
  imports: [
    Countdown,
    FullPallet,
    OtherUnits,
    ProductAmounts,
    ProductEmailMe,
    ProductFavourite,
    ProductLabels,
    ProductLimitMessage,
    ProductMeasures,
    ProductPicture,
    ProductPromotions,
    ProductStock,
    ProductTitle,
    QuantityColumns,
    TilePrice,
  ],
  template: `
    @let features = tile.context.features;
    <kav-product-picture namesImport [isLink]="!isUnavailable()" />
    <kav-product-labels recommends />
    @if (isCatalogue() && features.ManageFavoriteProducts) {
      <kav-product-favourite />
    }
    @if (isCatalogue() && tile.promotion(); as offer) {
      <kav-countdown [isGridViewActive]="true" [promoItem]="offer.promotion" />
    }
    <kav-product-title [isLink]="!isUnavailable()" />
    <kav-product-measures />
    <kav-product-other-units />
    @if (isOnHome()) {
      <kav-product-full-pallet />
    }
    <kav-product-amounts [show]="['singlePrice']" />
    <kav-product-stock [isLimitReached]="isAtLimit()" />
    @if (isCatalogue()) {
      <kav-product-promotions />
    }
    <kav-product-price modifier="grid" />
    <div class="product__bottom">
      @if (!isUnavailable()) {
        <kav-quantity-columns />
      } @else if (!isAtLimit()) {
        <kav-product-email-me />
      }
    </div>
    @if (features.ValidateProductLimitOrderQuantity) {
      <kav-product-limit-message [product]="tile.record()" />
    }
  `,
  host: {
    class: 'product product--grid',
    '[class.product--unavailable]': 'isUnavailable()',
    '(click)': 'open()',
  },
})
export class GridCard {
  protected readonly tile = inject(Tile);

  /**
   * Inside the arrow the bare name is the imported function; the field of the same name is reached
   * only through this.
   */
  protected readonly isCatalogue = computed(() => isCatalogue(this.tile.pageName()));
  /**
   * Only the home page's products get the full-pallet block.
   */
  protected readonly isOnHome = computed(() => this.tile.pageName() === PageName.HOMEPRODUCTS);
  /** A card stands for the product itself, so only its own limit counts. */
  protected readonly isAtLimit = computed(() => Boolean(this.tile.record().hasReachedLimitedQuantity));
  /**
   * A gift, or a tile in a selling context, stays available without stock, but the limit overrides
   * even that. An out-of-stock gift can thus be opened, while a gift at its limit cannot.
   */
  protected readonly isUnavailable = computed(() => {
    const isFixed = this.tile.record().isGift || this.tile.context.isSelling;
    return (!this.tile.stock.isOrderable() && !isFixed) || this.isAtLimit();
  });

  /**
   * The click is bound to the host, so clicks on child elements bubble up to here unless those
   * stop them. The host stays bound for an unavailable card too, which is why the check is made
   * here and not left to the missing links.
   */
  protected open(): void {
    if (!this.isUnavailable()) this.tile.openDetails();
  }
}
