/*
 * Shows the product details in a fullscreen modal while the product model has a value, and hands
 * the product on just as the page gave it. Closing writes null to the model, so a page that binds
 * it both ways sees the dialog close.
 */
import { Component, model, output } from '@angular/core';
import type { Product } from '#app/api/catalog/types';
import { ModalComponent } from '#app/ui/modals/modal/modal';
import { ProductDetails } from './product-details';

/** The details of a product that a page shows: open while there is a product. */
@Component({
  selector: 'kav-product-modal',
  imports: [ModalComponent, ProductDetails],
  template: `
    @if (product(); as shown) {
      <kav-modal
        id="product-modal"
        [isFullscreen]="true"
        [showModal]="true"
        (toggleModal)="product.set(null)"
      >
        <kav-product-details-modal
          [product]="shown"
          (addToCart)="ordered.emit($event)"
          (removeFromCart)="removed.emit($event)"
          (sendChangeQuantity)="ordered.emit($event)"
        />
      </kav-modal>
    }
  `,
})
export class ProductModal {
  readonly product = model<Product | null>(null);
  /**
   * Adding to the cart and changing a quantity both arrive here, with nothing to tell them apart.
   */
  readonly ordered = output<Product>();
  readonly removed = output<Product>();
}
