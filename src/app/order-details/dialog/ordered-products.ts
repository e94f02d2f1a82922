/*
 * Decides how the product list of an order is counted, labelled and equipped with actions, from
 * the order and the surroundings in OpenOrder. The component keeps no lines of its own. Changed
 * quantities, and removals announced by ProductService, are handed to open.edit, while the
 * computed values read open.shown() again whenever it changes. Export passes the order on to a
 * modal.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { filter } from 'rxjs';
import type { ProductRecord } from '#app/api/catalog/types';
import { OrderStatus } from '#app/api/orders/types';
import { countLines } from '#app/cart/index';
import { ProductService } from '#app/catalog/index';
import { hasDeliveredQuantities } from '#app/order-history/index';
import { ProductList } from '#app/products/index';
import { ButtonComponent } from '#app/ui/button/button';
import { DividerComponent } from '#app/ui/divider/divider';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { writeQuantity } from '#app/ui/pipes/quantity-format';
import { AddProduct } from '../edit/add-product';
import { OrderDeliveries } from '../tracking/order-deliveries';
import { OpenOrder } from './open-order';

/** The products of an order, and what can be done with the list: get its papers, change it, report a problem. */
@Component({
  selector: 'kav-ordered-products',
  imports: [AddProduct, ButtonComponent, DividerComponent, OrderDeliveries, ProductList, TranslatePipe],
  templateUrl: './ordered-products.html',
  styleUrl: './ordered-products.css',
})
export class OrderedProducts {
  private readonly modalService = inject(ModalService);
  protected readonly open = inject(OpenOrder);

  protected readonly writeQuantity = writeQuantity;
  protected readonly count = computed(() => {
    const { isOnline, settings } = this.open.surroundings();
    const { items } = this.open.shown();
    // Gifts count while isOnline is set and are left out otherwise: of three items with one gift,
    // countLines gets three or two.
    return countLines(isOnline ? items : items.filter(({ isGift }) => !isGift), settings);
  });
  protected readonly kind = computed(() => {
    const { listsCreditNotes, settings } = this.open.surroundings();
    // A missing documentType is treated as a standard order, so such an order is never taken for a
    // note.
    const { documentType = 'standard order', isOfflineOrder } = this.open.shown();
    if (!settings.showOfflineOrdersFilter) return null;
    const isNote = listsCreditNotes && documentType !== 'standard order';
    // A note gets a kind of its own if it is an offline order, and none otherwise: 'credit note'
    // would become 'credit-note'.
    if (isNote) return isOfflineOrder ? documentType.replace(' ', '-') : null;
    return isOfflineOrder ? 'offline-order' : 'online-order';
  });
  protected readonly hasDocuments = computed(() => {
    const { appSettings, isExternal } = this.open.surroundings();
    const { deliveries = [], orderRelatedDocuments = [] } = this.open.shown();
    if (isExternal || !this.open.maySeePrices()) return false;
    // This has to agree with papersOf, which adds the list of a delivery when there is exactly
    // one. Without related documents, one delivery gives true here and two give false.
    return this.open.rules.listsDeliveryPapers
      ? orderRelatedDocuments.length > 0 || deliveries.length === 1
      : Boolean(appSettings.allowToDownloadInvoicesDocument) && orderRelatedDocuments.length > 0;
  });
  protected readonly canExport = computed(() => {
    const { isExternal, isOnline, settings } = this.open.surroundings();
    return Boolean(settings.exportSingleOrder) && isOnline && !isExternal && this.open.maySeePrices();
  });
  /** The carrier's page tells nothing more of a single delivery whose truck itself can be followed. */
  protected readonly canTrack = computed(() => {
    const { deliveries = [] } = this.open.shown();
    const isListed = Boolean(this.open.surroundings().appSettings.enableTrackAndTraceOrderView);
    // With a tracking page, one delivery is not enough (1 > 1 fails) but two are. Without it, a
    // single delivery will do.
    return isListed && deliveries.length > (this.open.trackingPage() ? 1 : 0);
  });
  protected readonly showsDeliveries = signal(false);
  protected readonly columns = computed(() => {
    const order = this.open.shown();
    const { items, status } = order;
    return {
      hasDelivered: hasDeliveredQuantities(order),
      hasConfirmed:
        status === OrderStatus.Confirmed && items.some(({ originalQuantity }) => originalQuantity),
    };
  });
  protected readonly empties = computed(() =>
    this.open.shown().items.filter(({ isReturnableEmpty }) => isReturnableEmpty),
  );
  /** The last product stays: an order of nothing is a cancelled one. */
  protected readonly canRemove = computed(
    () => this.open.shown().items.filter(({ isGift, quantity }) => !isGift && quantity).length !== 1,
  );

  constructor() {
    // takeUntilDestroyed() without an argument needs an injection context, so this has to stay in
    // the constructor. The filter drops empty values, so removeLine gets a real line.
    inject(ProductService)
      .removedProduct.pipe(filter(Boolean), takeUntilDestroyed())
      .subscribe((line) => this.open.edit.removeLine(line));
  }

  protected change(line: ProductRecord): void {
    // The line must already carry its new quantity, since that is what gets passed on.
    this.open.edit.changeLine(line, line.quantity);
  }

  protected export(): void {
    this.modalService.toggleModal(ModalId.orderExport, true, { order: this.open.shown() });
  }
}
