import { inject, Service } from '@angular/core';
import type { ProductRecord } from '#app/api/catalog/types';
import { ProductService } from '#app/catalog/index';
import { AnalyticService, ItemLocationService } from '#app/core/analytics/index';

/** Brings what is chosen on a page into the cart, and reports from where it came. */
@Service()
export class OrderingFromPage {
  private readonly analyticService = inject(AnalyticService);
  private readonly itemLocationService = inject(ItemLocationService);
  private readonly productService = inject(ProductService);

  bring(product: ProductRecord, location: string, listName?: string): void {
    const { addMethod, isCartUpdate } = product;
    this.itemLocationService.addItemLocation(product.sku, location, listName);
    this.analyticService.sendAddCartEventInfo([product], location, isCartUpdate, addMethod, listName);
    this.productService.setQuantity(product, product.quantity);
  }

  /** The page, also when it happens in a dialog above it. */
  remove(product: ProductRecord, location: string, page = location): void {
    this.itemLocationService.removeItemLocation(product.sku, page);
    const removed = this.productService.withQuantityInCart(product);
    this.analyticService.sendRemoveCartEventInfo(removed, location, product.addMethod);
    this.productService.setQuantity(product, 0);
  }
}
