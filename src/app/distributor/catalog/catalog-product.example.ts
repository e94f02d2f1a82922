/*
 * Shows the same three sample products as rows, as cards and as in the details, without a server.
 * All three places read one signal, so a switch turned in one of them shows in the others too.
 * Only activation and availability are handled; the feature flags come from a fixed object, in
 * which a flag that is not listed is undefined.
 */
import { Component, signal } from '@angular/core';
import type { Product } from '#app/api/catalog/types';
import type { ProductAvailability } from '#app/api/distributor/types';
import { FeaturesService } from '#app/core/features/features-service';
import { AvailabilityChoice, DistributorCatalogProduct } from './catalog-product';

/**
 * The cast hides that only these three fields exist; reading another one gives undefined.
 */
const crate = { unitType: 'Bottle', unitName: '0.5 l', packageName: 'Crate 20' } as unknown as Product;

/**
 * The SKU doubles as the product id, so it has to be unique for tracking and for change. What is
 * passed in more comes last and wins: the third sample is inactive and has no price, but keeps the
 * stock of 120.
 */
const record = (
  productName: string,
  sku: string,
  more: Partial<ProductAvailability>,
): ProductAvailability => ({
  productId: sku,
  productName,
  sku,
  isAvailable: true,
  allowPreorder: false,
  isActive: true,
  inStockQuantity: 120,
  priceForAllCustomers: 42000,
  product: crate,
  ...more,
});

/** A product in each of its places: in rows, on cards and in the details. */
@Component({
  selector: 'kav-catalog-product-example',
  imports: [DistributorCatalogProduct],
  template: `
    @for (place of places; track place) {
      <div [class.product-list--grid]="place === 'cards'">
        @for (product of products(); track product.productId) {
          <distributor-catalog-product
            [isGridViewActive]="place === 'cards'"
            [pageName]="place === 'details' ? 'ProductDetailModal' : undefined"
            [product]="product"
            [showPrices]="place === 'rows'"
            (activateChanged)="change($event, { isActive: !$event.isActive })"
            (selectStatus)="choose($event)"
          />
        }
      </div>
    }
  `,
  providers: [
    {
      provide: FeaturesService,
      useValue: {
        AllowPriceManagementOnDistributorPortal: true,
        ProductActivationFlow: true,
        ShowDistributorLineItemSku: true,
        StockControl: true,
      },
    },
  ],
})
export class CatalogProductExample {
  protected readonly places = ['rows', 'cards', 'details'];
  protected readonly products = signal([
    record('Brevanto Lager 0.5', '101', {
      userGroupPrices: [{ userGroup: 'SubDistributors', price: 39000 }],
    }),
    record('Brevanto Stout 0.5', '102', { isAvailable: false, inStockQuantity: 0 }),
    record('Brevanto Wheat 0.5', '103', { isActive: false, priceForAllCustomers: null }),
  ]);

  protected choose({ product, status }: AvailabilityChoice): void {
    this.change(product, { isAvailable: status });
  }

  /**
   * Puts a new object in place of the matching record and leaves the others as they are.
   */
  protected change({ productId }: ProductAvailability, changes: Partial<ProductAvailability>): void {
    this.products.update((products) =>
      products.map((product) => (product.productId === productId ? { ...product, ...changes } : product)),
    );
  }
}
