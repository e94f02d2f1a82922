import { Component, computed, inject, model } from '@angular/core';
import type { Product } from '#app/api/catalog/types';
import { ProductDetailsModal } from '#app/products/index';
import { ModalComponent } from '#app/ui/modals/modal/modal';
import { ListingOrders } from './listing-orders';
import { ListingSearch } from './listing-search';

const location = 'pdp';

/** One product of the list in a dialog, with the price and quantity that the list has for it. */
@Component({
  selector: 'kav-listing-product-details',
  imports: [ModalComponent, ProductDetailsModal],
  template: `
    <kav-modal
      id="product-modal"
      [isFullscreen]="true"
      [showModal]="!!shown()"
      (toggleModal)="product.set(null)"
    >
      @if (shown(); as product) {
        <kav-product-details-modal
          [product]="product"
          (addToCart)="orders.add($event, location)"
          (sendChangeQuantity)="orders.change($event, location)"
          (removeFromCart)="orders.remove($event, location)"
        />
      }
    </kav-modal>
  `,
})
export class ListingProductDetails {
  private readonly search = inject(ListingSearch);
  protected readonly orders = inject(ListingOrders);
  protected readonly location = location;

  readonly product = model<Product | null>(null);

  protected readonly shown = computed(() => {
    const product = this.product();
    const listed = this.search.products().find(({ id }) => id === product?.id);
    if (!product || !listed) return product;
    const { listPrice, salePrice, extendedPrice, quantity } = listed;
    return { ...product, listPrice, salePrice, extendedPrice, quantity };
  });
}
