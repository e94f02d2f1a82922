/*
 * Renders one order line for a distributor or van salesman and decides from the page, the delivery
 * state and the role which parts of it appear. The injected Tile is the only source: its signals
 * feed the computed values that the template and host classes read. The main switch is count: a
 * number gives the glance layout with the quantity in front, null gives the line layout with
 * quantity columns. Without tools the line has no delete button, no unit price and no line price.
 */
import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CurrencyFormatPipe } from '#app/ui/pipes/currency-format';
import { OrderItemPrice } from '../../price/order-item-price';
import { ProductAmounts } from '../blocks/amounts';
import { ProductDelete } from '../blocks/delete';
import { ProductLabels } from '../blocks/labels';
import { ProductMeasures } from '../blocks/measures';
import { ProductPicture } from '../blocks/picture';
import { ProductSku } from '../blocks/sku';
import { ProductTitle } from '../blocks/title';
import { columnGroups, onlyColumn } from '../columns/columns';
import { QuantityColumns } from '../columns/quantity-columns';
import { Tile } from '../tile';

/** A line of an order that a distributor or a van salesman delivers. */
@Component({
  selector: 'kav-distributor-line',
  imports: [
    CurrencyFormatPipe,
    OrderItemPrice,
    ProductAmounts,
    ProductDelete,
    ProductLabels,
    ProductMeasures,
    ProductPicture,
    ProductSku,
    ProductTitle,
    QuantityColumns,
    TranslatePipe,
  ],
  template: `
    <kav-product-picture />
    @if (count() !== null) {
      <span class="product__count">{{ tile.writeQuantity(count() ?? 0) }} ×</span>
    }
    <div class="product__info">
      <kav-product-labels />
      <kav-product-title [isLink]="false" />
      <div class="product__meta">
        @if (unitPrice(); as unit) {
          <span class="product__measures">
            @if (unit.before) {
              <s>{{ unit.before | currencyFormat: tile.currencyFormat() }}</s>
            }
            @let price = unit.now | currencyFormat: tile.currencyFormat();
            @if (tile.facts.package(); as packageName) {
              {{ 'shared.product.each' | translate: { price, packageName } }}
            } @else {
              {{ price }}
            }
          </span>
        }
        <kav-product-measures />
        <kav-product-amounts [show]="['deposit', 'excise']" />
        <kav-product-sku [always]="isDelivered()" />
      </div>
      @if (isMissing()) {
        <span class="stock stock--none">
          <span class="stock__level"><i></i></span>
          {{ 'shared.product.out-of-stock' | translate }}
        </span>
      }
    </div>
    @if (hasTools() && !tile.isReadOnly()) {
      <kav-product-delete [isOfCart]="false" />
    }
    @if (count() === null) {
      <kav-quantity-columns [group]="group()" />
    }
    @if (hasTools()) {
      <kav-distributor-order-item-price
        class="product__price"
        [format]="tile.currencyFormat()"
        [isVansSalesMan]="tile.isVanSalesMan()"
        [item]="tile.record()"
      />
    }
  `,
  host: {
    class: 'product',
    '[class.product--glance]': 'count() !== null',
    '[class.product--line]': 'count() === null',
  },
})
export class DistributorLine {
  protected readonly tile = inject(Tile);

  /**
   * Needs both the confirmed-order page and the delivered column. On another page the column alone
   * does not lock the line.
   */
  protected readonly isDelivered = computed(
    () => this.tile.pageName() === 'DistributorConfirmedOrderModal' && this.tile.showDeliveredColumn(),
  );
  private readonly isOfNewOrder = computed(() => this.tile.pageName() === 'DistributorNewOrderModal');
  /** Whoever confirms the order has to know what he can't bring. */
  protected readonly isMissing = computed(() => {
    // Compared with false on purpose: a record that doesn't tell its stock is not reported as
    // missing. Returnable empties are left out even when their stock is false.
    const { isInStock, isReturnableEmpty } = this.tile.record();
    return this.isOfNewOrder() && isInStock === false && !isReturnableEmpty;
  });
  /** What was delivered stands; only a van salesman still changes it. */
  protected readonly hasTools = computed(() => !this.isDelivered() || this.tile.isVanSalesMan());
  /**
   * A delivered line is decided first, by whether it is an empty. Before that, invoice columns
   * need both the SummarizeInvoices feature and the delivered column; otherwise the group is
   * 'delivered'.
   */
  protected readonly group = computed((): keyof typeof columnGroups => {
    if (this.isDelivered()) {
      return this.tile.record().isReturnableEmpty ? 'confirmedEmpties' : 'confirmedWithInvoice';
    }
    const isInvoiced = this.tile.context.features.SummarizeInvoices && this.tile.showDeliveredColumn();
    return isInvoiced ? 'confirmedWithInvoice' : 'delivered';
  });
  /**
   * Null means that the quantity columns take over. A van salesman gets a number only when
   * read-only, and then it is what was delivered: with 8 ordered and 6 delivered he sees 6. Others
   * see the ordered quantity, and only if their group comes down to a single column.
   */
  protected readonly count = computed(() => {
    const { deliveredQuantity = 0, quantity } = this.tile.record();
    if (this.tile.isVanSalesMan()) return this.tile.isReadOnly() ? deliveredQuantity : null;
    return onlyColumn(this.tile, this.group()) ? quantity : null;
  });
  /**
   * What the line was counted with. The list of new orders tells what they come to, and news may open any other order
   * above it.
   */
  protected readonly unitPrice = computed(() => {
    // Null hides the price for gifts, for a price that is missing or zero, and for lines without
    // tools. The old price is added only where it differs: list 650 and placed 600 give now 600,
    // before 650, while 600 and 600 give before null. Empties use their return price and have no
    // old one.
    const { emptiesReturn, isGift, isReturnableEmpty, listPrice, placedPrice } = this.tile.record();
    const isNew = this.isOfNewOrder() && this.tile.context.url().includes('/distributor/new-orders');
    const now = isReturnableEmpty ? emptiesReturn : placedPrice;
    if (isNew || isGift || !now || !this.hasTools()) return null;
    return { now, before: !isReturnableEmpty && listPrice !== placedPrice ? listPrice : null };
  });
}
