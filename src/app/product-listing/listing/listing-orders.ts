import { inject, Service } from '@angular/core';
import type { ProductRecord } from '#app/api/catalog/types';
import { ProductService } from '#app/catalog/index';
import { AnalyticService, ItemListLocation, ItemLocationService } from '#app/core/analytics/index';

const list = ItemListLocation.BRAND_PAGE;

/** Takes what is ordered on the listing to the cart, and tells the analytics where on the page that was. */
@Service()
export class ListingOrders {
  private readonly analyticService = inject(AnalyticService);
  private readonly itemLocationService = inject(ItemLocationService);
  private readonly productService = inject(ProductService);

  add(product: ProductRecord, location: string = list): void {
    this.bring(product, location, false);
  }

  change(product: ProductRecord, location: string = list): void {
    this.bring(product, location, true);
  }

  remove(product: ProductRecord, location: string = list): void {
    this.itemLocationService.removeItemLocation(product.sku, list);
    this.analyticService.sendRemoveCartEventInfo(product, location, product.addMethod);
    this.productService.sendProductHandler(product, 0);
  }

  private bring(product: ProductRecord, location: string, isUpdate: boolean): void {
    this.itemLocationService.addItemLocation(product.sku, location, list);
    this.analyticService.sendAddCartEventInfo([product], location, isUpdate, product.addMethod, list);
    this.productService.sendProductHandler(product, product.quantity);
  }
}
