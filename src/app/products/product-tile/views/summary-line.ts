/*
 * Prepares the figures for an order line shown for a last look: the count, the excise, the savings
 * and the price. They come from the tile's record, with settings and country rules deciding
 * whether and how some are shown. Nothing here changes the order.
 */
import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { packagesInLoad } from '#app/core/quantity/units';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { injectPercent } from '#app/ui/pipes/percent';
import { writeQuantity } from '#app/ui/pipes/quantity-format';
import { QuantityNotes } from '../../quantity-input/quantity-notes';
import { ProductAmounts } from '../blocks/amounts';
import { FullPallet } from '../blocks/full-pallet';
import { ProductLabels } from '../blocks/labels';
import { ProductMeasures } from '../blocks/measures';
import { ProductPicture } from '../blocks/picture';
import { ProductSku } from '../blocks/sku';
import { ProductStock } from '../blocks/stock-line';
import { TilePrice } from '../blocks/tile-price';
import { ProductTitle } from '../blocks/title';
import { Tile } from '../tile';
import { TileAlerts } from './tile-alerts';

/** A line of the order that is about to be placed. */
@Component({
  selector: 'kav-summary-line',
  imports: [
    CurrencyFormatPipe,
    FullPallet,
    ProductAmounts,
    ProductLabels,
    ProductMeasures,
    ProductPicture,
    ProductSku,
    ProductStock,
    ProductTitle,
    QuantityNotes,
    TileAlerts,
    TilePrice,
    TranslatePipe,
  ],
  templateUrl: './summary-line.html',
  host: { class: 'product product--glance' },
})
export class SummaryLine {
  protected readonly tile = inject(Tile);

  /**
   * The current unit's quantity goes first, even when it is zero; the record's own is used only if
   * there is none.
   */
  protected readonly packages = computed(() => {
    const { quantity, unitCurrent } = this.tile.record();
    return unitCurrent?.quantity ?? quantity;
  });
  /**
   * Turns packages into loads of the chosen unit: 48 packages at 24 to a load give 2. The result
   * can be a fraction.
   */
  protected readonly count = computed(
    () => this.packages() / packagesInLoad(this.tile.record(), this.tile.context.configuration),
  );
  /** The excise of the whole line. */
  protected readonly excise = computed(() =>
    this.tile.facts.excise() === null ? null : this.tile.record().exciseTotal,
  );
  /**
   * Undefined while the settings have not been loaded, as well as when they switch the discount
   * off.
   */
  protected readonly savings = computed(() =>
    this.tile.context.settings()?.showLineItemDiscount ? this.tile.record().discountTotal : undefined,
  );
  private readonly percentText = injectPercent();
  /**
   * A calculated price of zero counts as none, and the placed price takes over: 600 for 8 pieces
   * gives 4800. Without a placed price the result is 0.
   */
  protected readonly price = computed(() => {
    const { placedPrice = 0, quantity } = this.tile.record();
    return this.tile.prices().actualPrice || placedPrice * quantity;
  });

  /**
   * Where the country wants no percent sign, the rate is written like a quantity, in the number
   * format of the settings.
   */
  protected rateOf({ discountRate }: { discountRate: number }): string {
    const { rules, settings } = this.tile.context;
    return rules.writesRatesWithoutPercent
      ? writeQuantity(discountRate, settings()?.currencyFormat)
      : this.percentText(discountRate);
  }
}
