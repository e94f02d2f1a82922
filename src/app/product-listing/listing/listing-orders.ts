import { inject, Service } from '@angular/core';
import type { ProductRecord } from '#app/api/catalog/types';
import { ItemListLocation } from '#app/core/analytics/index';
import { OrderingFromPage } from '#app/products/index';

const list = ItemListLocation.BRAND_PAGE;

/** What is ordered on the listing, in its list or in the details of a product. */
@Service()
export class ListingOrders {
  private readonly ordering = inject(OrderingFromPage);

  bring(product: ProductRecord, location: string = list): void {
    this.ordering.bring(product, location, list);
  }

  remove(product: ProductRecord, location: string = list): void {
    this.ordering.remove(product, location, list);
  }
}
