import { Component, computed, inject } from '@angular/core';
import { OrderItemPrice } from '../../price/order-item-price';
import { ProductAmounts } from '../blocks/amounts';
import { ProductDelete } from '../blocks/delete';
import { ProductLabels } from '../blocks/labels';
import { ProductMeasures } from '../blocks/measures';
import { ProductPicture } from '../blocks/picture';
import { ProductSku } from '../blocks/sku';
import { ProductTitle } from '../blocks/title';
import { columnGroups } from '../columns/columns';
import { QuantityColumns } from '../columns/quantity-columns';
import { Tile } from '../tile';

/** A line of an order that a distributor or a van salesman delivers. */
@Component({
  selector: 'kav-distributor-line',
  imports: [
    OrderItemPrice,
    ProductAmounts,
    ProductDelete,
    ProductLabels,
    ProductMeasures,
    ProductPicture,
    ProductSku,
    ProductTitle,
    QuantityColumns,
  ],
  template: `
    <kav-product-picture />
    <div class="product__info">
      <kav-product-labels />
      <kav-product-title [isLink]="false" />
      <div class="product__meta">
        <kav-product-measures />
        <kav-product-amounts [show]="['deposit', 'excise']" />
        <kav-product-sku [always]="isDelivered()" />
      </div>
    </div>
    @if (hasTools() && !tile.isReadOnly()) {
      <kav-product-delete [isOfCart]="false" />
    }
    <kav-quantity-columns [group]="group()" />
    @if (hasTools()) {
      <kav-distributor-order-item-price
        class="product__price"
        [format]="tile.currencyFormat()"
        [isVansSalesMan]="tile.isVanSalesMan()"
        [item]="tile.record()"
      />
    }
  `,
  host: { class: 'product product--line' },
})
export class DistributorLine {
  protected readonly tile = inject(Tile);

  protected readonly isDelivered = computed(
    () => this.tile.pageName() === 'DistributorConfirmedOrderModal' && this.tile.showDeliveredColumn(),
  );
  /** What was delivered stands; only a van salesman still changes it. */
  protected readonly hasTools = computed(() => !this.isDelivered() || this.tile.isVanSalesMan());
  protected readonly group = computed((): keyof typeof columnGroups => {
    if (this.isDelivered()) {
      return this.tile.record().isReturnableEmpty ? 'confirmedEmpties' : 'confirmedWithInvoice';
    }
    const isInvoiced = this.tile.context.features.SummarizeInvoices && this.tile.showDeliveredColumn();
    return isInvoiced ? 'confirmedWithInvoice' : 'delivered';
  });
}
