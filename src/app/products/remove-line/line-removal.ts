import { inject, Service } from '@angular/core';
import type { ProductRecord } from '#app/api/catalog/types';
import { type ProductPageName, ProductService } from '#app/catalog/index';
import { ItemListLocation } from '#app/core/analytics/index';
import { PageName } from '#app/core/config/page-name';
import { OrderingFromPage } from '../ordering-from-page';

export interface RemovableLine {
  product: ProductRecord;
  /** The cart has a page of its own, where its lines else look like those beside the catalogue. */
  pageName: ProductPageName | typeof ItemListLocation.CART;
  /** The line leaves a template or a ready-made order, and the cart keeps its own. */
  staysInCart: boolean;
}

/** Takes a line out of the cart, or tells the list that it stands in. */
@Service()
export class LineRemoval {
  private readonly ordering = inject(OrderingFromPage);
  private readonly productService = inject(ProductService);

  remove({ pageName, product, staysInCart }: RemovableLine): void {
    if (staysInCart) {
      this.productService.removedProduct.next(product);
      return;
    }
    const isSidebar = pageName === PageName.CARTSIDEBAR;
    this.ordering.remove(product, isSidebar ? ItemListLocation.CART_SIDEBAR : pageName);
    if (product.isReturnableEmpty) {
      this.productService.addUnwantedEmpty(product.sku);
    }
  }
}
