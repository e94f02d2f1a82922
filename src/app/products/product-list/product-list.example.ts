import { Component, signal } from '@angular/core';
import { type ListedItem } from './line-quantity';
import { ProductList } from './product-list';

const beer = {
  packageType: 'Case',
  packageSize: 20,
  unitName: 'Bottle',
  isInStock: true,
  listPrice: 42000,
  salePrice: 42000,
  quantity: 0,
};

/** Products in rows and on cards. */
@Component({
  selector: 'kav-product-list-example',
  imports: [ProductList],
  template: `
    @for (isGrid of [false, true]; track isGrid) {
      <kav-product-list
        [isGridViewActive]="isGrid"
        [products]="products()"
        (addToCart)="change($event)"
        (removeFromCart)="change($event)"
        (sendChangeQuantity)="change($event)"
      />
    }
  `,
})
export class ProductListExample {
  protected readonly products = signal<readonly ListedItem[]>([
    { ...beer, id: 'lager', sku: '101', name: 'Brevanto Lager 0.5', quantity: 2 },
    { ...beer, id: 'stout', sku: '102', name: 'Brevanto Stout 0.5', salePrice: 39000 },
    { ...beer, id: 'wheat', sku: '103', name: 'Brevanto Wheat 0.5', isInStock: false },
  ]);

  /** The list counts crates, and tells bottles. */
  protected change({ id, quantity: bottles }: ListedItem): void {
    const quantity = bottles / beer.packageSize;
    this.products.update((products) => products.map((one) => (one.id === id ? { ...one, quantity } : one)));
  }
}
