/*
 * Lays the figures of the list over the product that the parent has set, and passes orders and
 * removals from the dialog on to `ListingOrders`. A `productChange` from the dialog sets the model
 * to null, which a two-way binding hands to the parent.
 */
import { Component, computed, inject, model } from '@angular/core';
import type { Product } from '#app/api/catalog/types';
import { ProductModal } from '#app/products/index';
import { ListingOrders } from './listing-orders';
import { ListingSearch } from './listing-search';

const location = 'pdp';

/** One product of the list in a dialog, with the price and quantity that the list has for it. */
@Component({
  selector: 'kav-listing-product-details',
  imports: [ProductModal],
  template: `
    <kav-product-modal
      [product]="shown()"
      (ordered)="orders.bring($event, location)"
      (productChange)="product.set(null)"
      (removed)="orders.remove($event, location)"
    />
  `,
})
export class ListingProductDetails {
  private readonly search = inject(ListingSearch);
  protected readonly orders = inject(ListingOrders);
  /**
   * Templates reach class members only, hence the constant again as a field.
   */
  protected readonly location = location;

  readonly product = model<Product | null>(null);

  protected readonly shown = computed(() => {
    const product = this.product();
    const listed = this.search.products().find(({ id }) => id === product?.id);
    if (!product || !listed) return product;
    const { listPrice, salePrice, extendedPrice, quantity } = listed;
    // The four fields come last and win: a product with quantity 0 that the list has with 3 is
    // shown with 3.
    return { ...product, listPrice, salePrice, extendedPrice, quantity };
  });
}
