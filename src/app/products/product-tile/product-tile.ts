import { Component, computed, forwardRef, TemplateRef, viewChild } from '@angular/core';
import type { ProductPageName } from '#app/catalog/index';
import { PageName } from '#app/core/config/page-name';
import { Tile } from './tile';
import { ConfirmLine } from './views/confirm-line';
import { DeliveryLine } from './views/delivery-line';
import { DetailsHead } from './views/details-head';
import { DistributorLine } from './views/distributor-line';
import { EmptiesRow } from './views/empties-row';
import { FastOrderLine } from './views/fast-order-line';
import { GridCard } from './views/grid-card';
import { ListRow } from './views/list-row';
import { OrderLine } from './views/order-line';
import { SummaryLine } from './views/summary-line';

const linePages: Partial<Record<ProductPageName, string>> = {
  [PageName.PRODUCTDETAILMODAL]: 'details',
  [PageName.SUMMARY]: 'summary',
  [PageName.ORDERMODAL]: 'order',
  [PageName.DELIVERYDETAILSMODAL]: 'delivery',
  [PageName.FASTORDERMODAL]: 'fast-order',
  ConfirmCustomerOrderModal: 'confirm',
  DistributorNewOrderModal: 'distributor',
  DistributorConfirmedOrderModal: 'distributor',
};
/** A gift depends on what the server says of the order; these show it all the same. */
const knowsGifts = ['details', 'empties', 'fast-order'];

/**
 * One product, cart line or order line, wherever it appears. `pageName` chooses the view. The quantity input stands
 * between the tags; that of a van salesman carries the attribute `quantityVanSalesMan`:
 *
 *     <kav-product pageName="Brand" [product]="product">
 *       <kav-quantity-input [product]="product" [quantity]="product.quantity" ... />
 *     </kav-product>
 */
@Component({
  selector: 'kav-product',
  imports: [
    ConfirmLine,
    DeliveryLine,
    DetailsHead,
    DistributorLine,
    EmptiesRow,
    FastOrderLine,
    GridCard,
    ListRow,
    OrderLine,
    SummaryLine,
  ],
  providers: [{ provide: Tile, useExisting: forwardRef(() => ProductTile) }],
  template: `
    <ng-template #vanSalesQuantity><ng-content select="[quantityVanSalesMan]" /></ng-template>
    <ng-template #quantity>
      <ng-content select="[quantity]" />
      <ng-content select="kav-quantity-input" />
    </ng-template>
    @switch (view()) {
      @case ('row') {
        <kav-product-row />
      }
      @case ('card') {
        <kav-product-card />
      }
      @case ('details') {
        <kav-product-details-head />
      }
      @case ('empties') {
        <kav-product-empties-row />
      }
      @case ('summary') {
        <kav-summary-line />
      }
      @case ('order') {
        <kav-order-line />
      }
      @case ('delivery') {
        <kav-delivery-line />
      }
      @case ('distributor') {
        <kav-distributor-line />
      }
      @case ('fast-order') {
        <kav-fast-order-line />
      }
      @case ('confirm') {
        <kav-confirm-line />
      }
    }
  `,
})
export class ProductTile extends Tile {
  override readonly quantitySlot = viewChild<TemplateRef<unknown>>('quantity');
  override readonly vanSalesQuantitySlot = viewChild<TemplateRef<unknown>>('vanSalesQuantity');

  protected readonly view = computed(() => {
    const view = linePages[this.pageName()] ?? this.listView();
    const isHidden =
      (this.record().isGift && !this.context.isOnline() && !knowsGifts.includes(view)) ||
      (view === 'summary' && !this.stock.canBackOrder());
    return isHidden ? null : view;
  });

  private listView(): string {
    if (this.isEmpties()) return 'empties';
    return this.isGridViewActive() ? 'card' : 'row';
  }
}
