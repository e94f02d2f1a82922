/*
 * Shows a product in a fullscreen modal and passes what is done there on to the ordering service.
 * The `product` model is the only switch: a product opens the modal, and closing it writes null
 * back, which a two-way binding carries to the parent. Adding and changing a quantity both go
 * through `bring` and differ in its last argument, while removing has its own call.
 */
import { Component, inject, input, model } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { Product } from '#app/api/catalog/types';
import { ProductDetailsModal } from '#app/products/index';
import { ModalComponent } from '#app/ui/modals/modal/modal';
import { OrderingFromPage } from './ordering-from-page';

/** The details of a product on a page of offers: open while there is a product. */
@Component({
  selector: 'kav-product-dialog',
  imports: [ModalComponent, ProductDetailsModal, TranslatePipe],
  template: `
    @if (product(); as shown) {
      <kav-modal
        id="product-modal"
        [isFullscreen]="true"
        [showModal]="true"
        [title]="'home.product-details' | translate"
        (toggleModal)="product.set(null)"
      >
        <kav-product-details-modal
          [isSetPromoProduct]="isSet()"
          [product]="shown"
          (addToCart)="ordering.bring($event, location, false)"
          (sendChangeQuantity)="ordering.bring($event, location, true)"
          (removeFromCart)="ordering.remove($event, location)"
        />
      </kav-modal>
    }
  `,
})
export class ProductDialog {
  protected readonly location = 'product detail modal';
  protected readonly ordering = inject(OrderingFromPage);
  /**
   * There is no separate flag for being open, so the parent must set null, not just hide the
   * dialog, to close it.
   */
  readonly product = model<Product | null>(null);
  readonly isSet = input(false);
}
