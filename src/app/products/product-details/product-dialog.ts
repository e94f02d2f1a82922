/*
 * Holds the product details in a fullscreen modal for as long as the product model has a value.
 * The product passes through a merge with the cart's lines before it is shown, so the open dialog
 * follows the cart. Closing sets the model to null, which also tells a page that binds it both
 * ways.
 */
import { Component, computed, inject, input, model, output } from '@angular/core';
import { Store } from '@ngrx/store';
import type { Product } from '#app/api/catalog/types';
import { selectCartItems } from '#app/cart/index';
import { mergeCartLinesIntoProducts } from '#app/core/quantity/merge-cart-lines';
import { ModalComponent } from '#app/ui/modals/modal/modal';
import { ProductDetailsModal } from './product-details-modal';

/** The details of a product that a page shows: open while there is a product. */
@Component({
  selector: 'kav-product-dialog',
  imports: [ModalComponent, ProductDetailsModal],
  template: `
    @if (shown(); as record) {
      <kav-modal
        id="product-modal"
        [isFullscreen]="true"
        [showModal]="true"
        (toggleModal)="product.set(null)"
      >
        <kav-product-details-modal
          [isSetPromoProduct]="isSet()"
          [product]="record"
          (addToCart)="ordered.emit({ product: $event, isUpdate: false })"
          (removeFromCart)="removed.emit($event)"
          (sendChangeQuantity)="ordered.emit({ product: $event, isUpdate: true })"
        />
      </kav-modal>
    }
  `,
})
export class ProductDialog {
  readonly product = model<Product | null>(null);
  readonly isSet = input(false);
  /**
   * One event for both ways to order: adding sends isUpdate false, changing a quantity sends true.
   * The page must look at the flag to tell them apart.
   */
  readonly ordered = output<{ product: Product; isUpdate: boolean }>();
  readonly removed = output<Product>();

  private readonly lines = inject(Store).selectSignal(selectCartItems);
  /** With what the cart holds of it by now. */
  protected readonly shown = computed(() => {
    // Null passes straight through and takes the modal out of the page. Reading the lines only
    // after that check means a closed dialog doesn't recompute when the cart changes.
    const product = this.product();
    return product && mergeCartLinesIntoProducts([product], this.lines())[0];
  });
}
