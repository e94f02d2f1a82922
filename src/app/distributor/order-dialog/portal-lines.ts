/*
 * Lists the lines of the handled order, products first and returned empties below a divider. Rows
 * come from a running edit if there is one, and from the order otherwise. Changes made in a list
 * go to that same edit, counted in packages, and the lists are computed anew from its rows. While
 * an answer is awaited, the lists and the field for adding products are inert.
 */
import { Component, computed, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { filter } from 'rxjs';
import type { ProductRecord } from '#app/api/catalog/types';
import { OrderStatus } from '#app/api/orders/types';
import { countLines } from '#app/cart/index';
import { ProductService } from '#app/catalog/index';
import { FeaturesService } from '#app/core/features/features-service';
import { asScreensCount } from '#app/core/quantity/units';
import { AddProduct } from '#app/order-details/index';
import { ProductList } from '#app/products/index';
import { DividerComponent } from '#app/ui/divider/divider';
import { HandledOrder } from './handled-order';
import { OrderFiles } from './order-files';

/**
 * Statuses that bring up the delivered column without an invoice, though not in distributor mode.
 */
const delivered: readonly OrderStatus[] = [OrderStatus.Delivered, OrderStatus.Confirmed];

/** The products and empties of an order, to read or to change. */
@Component({
  selector: 'kav-portal-lines',
  imports: [AddProduct, DividerComponent, OrderFiles, ProductList, TranslatePipe],
  template: `
    @let shown = handled.order();
    <div class="head">
      @if (count(); as count) {
        <b>{{ 'distributor.distributor-order-modal.items-in-order' | translate: { count } }}</b>
      }
      <kav-order-files />
    </div>
    @for (list of lists(); track list.isEmpties) {
      @if (list.isEmpties) {
        <kav-divider modifier="empties" [caption]="'shared.totals.empties-returned' | translate" />
      }
      <kav-product-list
        [isDistributor]="true"
        [isEmpties]="list.isEmpties"
        [isOfflineOrder]="shown.isOfflineOrder ?? false"
        [isPointsCurrency]="isInPoints()"
        [isVanSalesMan]="handled.isVanSales()"
        [pageName]="pageName()"
        [products]="list.lines"
        [attr.inert]="handled.isWaiting() ? '' : null"
        [readonly]="!handled.rights().canEdit"
        [showDeliveredColumn]="showsDelivered()"
        (addToCart)="changeQuantity($event)"
        (removeFromCart)="handled.edit.changeLine($event, 0)"
        (sendChangeQuantity)="changeQuantity($event)"
      />
    }
    @if (handled.rights().canEdit) {
      <h3>{{ 'distributor.distributor-order-modal.add-products-to-order' | translate }}</h3>
      <kav-add-product [depotId]="shown.fulfillmentCenterId" [inert]="handled.isWaiting()" />
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .head {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: space-between;
      gap: 0 var(--space-3);
      min-block-size: 2.75rem;
    }
    h3 {
      margin-block-start: var(--space-4);
    }
  `,
})
export class PortalLines {
  private readonly features = inject(FeaturesService);
  protected readonly handled = inject(HandledOrder);

  /**
   * Counts the items of the order itself and not the rows of the edit, unlike the lists below it.
   */
  protected readonly count = computed(() => countLines(this.handled.order().items, this.handled.settings()));
  protected readonly pageName = computed(() => {
    const isAsNew =
      this.handled.opened().useNewOrders || this.handled.order().status === OrderStatus.Cancelled;
    return isAsNew ? 'DistributorNewOrderModal' : 'DistributorConfirmedOrderModal';
  });
  /**
   * Either reason is enough: in distributor mode, orders that are not paid with bonus points are
   * shown in points too.
   */
  protected readonly isInPoints = computed(() =>
    Boolean(this.handled.opened().isOpcoDistributorMode || this.handled.order().isBonusPointsOrder),
  );
  protected readonly showsDelivered = computed(() => {
    const { hasInvoice, items, status } = this.handled.order();
    // A single line with an original quantity is enough. Zero and undefined do not count as one.
    const isReduced =
      this.features.SummarizeInvoices && items.some(({ originalQuantity }) => originalQuantity);
    // An invoice shows the column in every mode and status. Distributor mode rules out only the
    // reason that lies in the status.
    return (
      Boolean(hasInvoice) ||
      (delivered.includes(status) && !this.handled.opened().isOpcoDistributorMode) ||
      isReduced
    );
  });
  protected readonly lists = computed(() => {
    // Falls back on the order only when there are no rows at all. An edit that has emptied its
    // list gives [], and the removed lines must not come back.
    const items = this.handled.edit.rows() ?? this.handled.order().items;
    const empties = items.filter(({ isReturnableEmpty }) => isReturnableEmpty);
    // Empties never mix with the products: without the feature they are left out altogether. Lists
    // without lines are dropped, so no divider stands above nothing.
    return [
      { isEmpties: false, lines: items.filter((line) => !empties.includes(line)) },
      { isEmpties: true, lines: this.features.ReturnEmpties ? empties : [] },
    ].filter(({ lines }) => lines.length);
  });

  /**
   * The removed line arrives through a service and not from the list's own events.
   * takeUntilDestroyed() finds the component by the injection context, so it has to be called in
   * here.
   */
  constructor() {
    inject(ProductService)
      .removedProduct.pipe(filter(Boolean), takeUntilDestroyed())
      .subscribe((line) => this.handled.edit.removeLine(line));
  }

  /** The list tells pieces, as carts count them. Orders of the portals count packages. */
  protected changeQuantity(line: ProductRecord): void {
    // A van sales man changes what he hands over, anybody else what is ordered. A missing number
    // counts as zero and so removes the line.
    const quantity = (this.handled.isVanSales() ? line.deliveredQuantity : line.quantity) ?? 0;
    const { UsePackagesWithCartsAndOrders } = this.features;
    const packages = asScreensCount(quantity, line.packageSize, UsePackagesWithCartsAndOrders);
    // Tested on the pieces, before any conversion. Zero takes the line out by removeLine(),
    // whereas the list's removeFromCart event keeps to changeLine() with a quantity of 0.
    if (quantity) this.handled.edit.changeLine(line, packages);
    // The bin of a van sales man.
    else this.handled.edit.removeLine(line);
  }
}
