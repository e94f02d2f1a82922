/*
 * Works out which quantities, amount and dates a placed order's line shows. The country's rules
 * and the tile pick a group of columns; if the group comes down to one column, count gets its
 * number and the line takes the glance layout, otherwise count is null and the layout is the full
 * line. Sent and open quantities and the back-order date are derived from the record separately.
 */
import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { DateFormatPipe } from '#app/ui/pipes/date-format';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';
import { ProductAmounts } from '../blocks/amounts';
import { ProductDelete } from '../blocks/delete';
import { ProductLabels } from '../blocks/labels';
import { ProductPicture } from '../blocks/picture';
import { ProductSku } from '../blocks/sku';
import { TilePrice } from '../blocks/tile-price';
import { columnGroups, onlyColumn } from '../columns/columns';
import { QuantityColumns } from '../columns/quantity-columns';
import { Tile } from '../tile';
import { ReportIssue } from './report-issue';

/** A line of an order that was placed. */
@Component({
  selector: 'kav-order-line',
  imports: [
    CurrencyFormatPipe,
    DateFormatPipe,
    ProductAmounts,
    ProductDelete,
    ProductLabels,
    ProductPicture,
    ProductSku,
    QuantityColumns,
    ReportIssue,
    TilePrice,
    TranslatePipe,
  ],
  templateUrl: './order-line.html',
  host: {
    class: 'product',
    '[class.product--glance]': 'count() !== null',
    '[class.product--line]': 'count() === null',
  },
})
export class OrderLine {
  private readonly screen = inject(ScreenDimensionService);
  protected readonly tile = inject(Tile);

  protected readonly rules = this.tile.context.rules;
  /**
   * Read once when the line is created, unlike the computed values, so a later change of the rules
   * would not reach it.
   */
  protected readonly hasPrice = !this.rules.hidesPricesOfLines;

  protected readonly quantities = computed(() => {
    if (!this.rules.tellsSentAndOpen) return [];
    const { openQuantity, originalQuantity, quantity, sentQuantity } = this.tile.record();
    // Followed as soon as either number is known, and zero counts as known. With 8 ordered, 5 sent
    // and no open quantity, the list is 8, 5 and 0; with neither known it is only the 8.
    const isFollowed = (openQuantity ?? sentQuantity ?? null) !== null;
    return [
      { key: 'Myordered', value: originalQuantity || quantity },
      ...(isFollowed
        ? [
            { key: 'Sent', value: sentQuantity ?? 0 },
            { key: 'Open', value: openQuantity ?? 0 },
          ]
        : []),
    ];
  });
  protected readonly backOrderDate = computed(() => {
    const { kavDeliveryComment, kavEstimateDeliveryDate } = this.tile.record();
    // The date can arrive as the text 'undefined', in whatever case, and is then treated as none.
    // A delivery comment also suppresses the date.
    const date = kavEstimateDeliveryDate?.value;
    return kavDeliveryComment || date?.toLowerCase() === 'undefined' ? null : date;
  });

  /** The one group of quantities that fits the order, its country and the screen. */
  protected readonly group = computed((): keyof typeof columnGroups => {
    // The order of the checks matters, as the first match wins. Hidden prices on a large screen
    // come before the delivered column, except for a van salesman. Empties skip the delivered
    // group where the country compares with the confirmed quantity, and fall through to the last
    // choice.
    const tile = this.tile;
    if (!this.hasPrice && this.screen.upLg() && !tile.isVanSalesMan()) {
      return tile.record().isReturnableEmpty ? 'confirmedEmpties' : 'confirmedWithInvoice';
    }
    if (tile.showDeliveredColumn() && !(tile.isEmpties() && this.rules.comparesWithConfirmed)) {
      return 'confirmedWithoutAmounts';
    }
    return this.rules.comparesWithConfirmed && tile.isReadOnly() ? 'orderedAndConfirmed' : 'slot';
  });
  private readonly onlyColumn = computed(() => onlyColumn(this.tile, this.group()));
  /**
   * A column marked 'slot' has no number of its own, so the quantity of the current unit is taken,
   * or else that of the record. A zero in the current unit is kept.
   */
  protected readonly count = computed(() => {
    const column = this.onlyColumn();
    if (!column) return null;
    const { quantity, unitCurrent } = this.tile.record();
    return column.quantity === 'slot' ? (unitCurrent?.quantity ?? quantity) : column.quantity;
  });
  /** What the quantity comes to, where no price stands beside it. */
  protected readonly amount = computed(() => (this.hasPrice ? undefined : this.onlyColumn()?.amount));
}
