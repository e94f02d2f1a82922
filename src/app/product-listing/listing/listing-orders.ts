import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import type { ProductRecord } from '#app/api/catalog/types';
import { ProductService } from '#app/catalog/index';
import { AnalyticService, ItemListLocation, ItemLocationService } from '#app/core/analytics/index';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { orderSimulationReset } from '#app/order-history/index';

const list = ItemListLocation.BRAND_PAGE;

/** Takes what is ordered on the listing to the cart, and tells the analytics where on the page that was. */
@Service()
export class ListingOrders {
  private readonly analyticService = inject(AnalyticService);
  private readonly itemLocationService = inject(ItemLocationService);
  private readonly productService = inject(ProductService);
  private readonly store = inject(Store);
  private readonly configuration = inject(ConfigurationService).getCurrentConfiguration();

  add(product: ProductRecord, location: string = list): void {
    this.bring(product, location, false);
  }

  change(product: ProductRecord, location: string = list): void {
    this.bring(product, location, true);
  }

  remove(product: ProductRecord, location: string = list): void {
    this.forgetTaxes();
    this.itemLocationService.removeItemLocation(product.sku, list);
    this.analyticService.sendRemoveCartEventInfo(product, location, product.addMethod);
    this.productService.sendProductHandler(product, 0);
  }

  private bring(product: ProductRecord, location: string, isUpdate: boolean): void {
    this.forgetTaxes();
    this.itemLocationService.addItemLocation(product.sku, location, list);
    this.analyticService.sendAddCartEventInfo([product], location, isUpdate, product.addMethod, list);
    this.productService.sendProductHandler(product, product.quantity);
  }

  /** Simulated taxes were those of the cart before. */
  private forgetTaxes(): void {
    if (this.configuration === 'RE') this.store.dispatch(orderSimulationReset());
  }
}
