/*
 * Derives what the row's template needs to draw a product in a list, a cart or a template. The
 * values build on each other: stock, limit and fixed state give the availability, which gives the
 * host classes and whether details may be opened, which in turn gives the details link. Being a
 * cart line cuts across all this by changing the layout, the amounts and the unit.
 */
import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { PageName } from '#app/core/config/page-name';
import { Countdown } from '#app/marketing/index';
import { trackingData, withModifiers } from '#app/ui/bem';
import { CheckboxComponent } from '#app/ui/checkbox/checkbox';
import { ProductLimitMessage } from '../../price/product-limit-message';
import { type Amount, ProductAmounts } from '../blocks/amounts';
import { ProductDelete } from '../blocks/delete';
import { ProductEmailMe } from '../blocks/email-me';
import { ProductFavourite } from '../blocks/favourite';
import { FullPallet } from '../blocks/full-pallet';
import { ProductLabels } from '../blocks/labels';
import { ProductMeasures } from '../blocks/measures';
import { ProductMinimumNote } from '../blocks/minimum-note';
import { OtherUnits } from '../blocks/other-units';
import { PalletFacts } from '../blocks/pallet-facts';
import { ProductPicture } from '../blocks/picture';
import { ProductPromotions } from '../blocks/promotions';
import { ProductSku } from '../blocks/sku';
import { ProductStock } from '../blocks/stock-line';
import { TilePrice } from '../blocks/tile-price';
import { ProductTitle } from '../blocks/title';
import { ProductUnit } from '../blocks/unit-select';
import { QuantityColumns } from '../columns/quantity-columns';
import { Tile } from '../tile';
import { TileAlerts } from './tile-alerts';

/** A line of the catalogue, the cart or an order template. */
@Component({
  selector: 'kav-product-row',
  imports: [
    CheckboxComponent,
    Countdown,
    FullPallet,
    OtherUnits,
    PalletFacts,
    ProductAmounts,
    ProductDelete,
    ProductEmailMe,
    ProductFavourite,
    ProductLabels,
    ProductLimitMessage,
    ProductMeasures,
    ProductMinimumNote,
    ProductPicture,
    ProductPromotions,
    ProductSku,
    ProductStock,
    ProductTitle,
    ProductUnit,
    QuantityColumns,
    TileAlerts,
    TilePrice,
    TranslatePipe,
  ],
  templateUrl: './list-row.html',
  host: { '[class]': 'classes()' },
})
export class ListRow {
  protected readonly tile = inject(Tile);

  /**
   * This is the tile's own signal under a shorter name, not a copy of its value, so it stays
   * current. The tile field has to be initialised above it.
   */
  protected readonly isCartLine = this.tile.isCartSidebarItem;
  protected readonly isCatalogue = computed(() => this.tile.pageName() === PageName.BRAND);
  protected readonly isFixed = computed(() => this.tile.record().isGift || this.tile.context.isSelling);
  /**
   * Differs from the opposite of isUnavailable in one case: an inactive product can have canOrder
   * true and still count as unavailable. A fixed line needs no stock, but the limit holds for it
   * too.
   */
  protected readonly canOrder = computed(
    () => (this.tile.stock.isOrderable() || this.isFixed()) && !this.tile.isAtLimit(),
  );
  protected readonly isUnavailable = computed(
    () =>
      (!this.tile.stock.isOrderable() && !this.isFixed()) || this.tile.isInactive() || this.tile.isAtLimit(),
  );
  protected readonly classes = computed(() =>
    withModifiers('product', this.isCartLine() ? 'line' : 'row', { unavailable: this.isUnavailable() }),
  );

  /** Some countries leave them to the details. */
  protected readonly amounts = computed((): readonly Amount[] => {
    // A cart line keeps only the price. Elsewhere the country's list replaces deposit and excise,
    // and an empty list counts as an answer: with pricesBottles and an empty amountsInLists the
    // result is just 'singlePrice'.
    const { rules } = this.tile.context;
    const price = rules.pricesBottles ? 'singlePrice' : 'eachPrice';
    const others: readonly Amount[] = rules.amountsInLists ?? ['deposit', 'excise'];
    return this.isCartLine() ? [price] : [price, ...others];
  });

  /** The lines of a cart or a template open nothing. */
  protected readonly opensDetails = computed(
    () => !this.isCartLine() && !this.tile.record().isGift && !this.isUnavailable(),
  );
  /**
   * In a cart line the unit appears only if the url is exactly '/cart'; a longer path or a query
   * string hides it.
   */
  protected readonly hasUnit = computed(() => !this.isCartLine() || this.tile.context.url() === '/cart');
  /**
   * Narrower than opensDetails: the link can go on promotion pages while opensDetails stays true.
   */
  protected readonly hasDetailsLink = computed(() => {
    const { rules, url } = this.tile.context;
    return this.opensDetails() && !(rules.hidesDetailsInPromotions && url().includes('/promotions'));
  });
  /**
   * All three must hold: the country's rule, the cart sidebar as page, and a url within
   * '/brands/all' behind it.
   */
  protected readonly hasSpecialNote = computed(
    () =>
      this.tile.context.rules.fixesCartBesideCatalogue &&
      this.tile.pageName() === PageName.CARTSIDEBAR &&
      this.tile.context.url().includes('/brands/all'),
  );
  protected readonly detailsTracking = computed(() =>
    trackingData('link_click', 'See details', this.tile.pageName()),
  );
}
