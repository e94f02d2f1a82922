/*
 * Passes changes of cart lines on to `OrderingFromPage`, with the location that fits the view they
 * are made in.
 */
import { inject, Injectable } from '@angular/core';
import { ProductService } from '#app/catalog/index';
import { ItemListLocation } from '#app/core/analytics/index';
import { type ListedItem, OrderingFromPage } from '#app/products/index';
import { CART_VIEW } from '../checks/cart-checks';

/** What a person does with the lines of a cart. */
@Injectable()
export class CartOrdering {
  private readonly view = inject(CART_VIEW);
  private readonly ordering = inject(OrderingFromPage);
  private readonly productService = inject(ProductService);
  private readonly location = this.view === 'sidebar' ? ItemListLocation.CART_SIDEBAR : ItemListLocation.CART;

  change(line: ListedItem): void {
    this.ordering.bring(line, this.location);
  }

  remove(line: ListedItem): void {
    // The empties page shows this sidebar and can add empties by itself. Noting the SKU first
    // keeps it from bringing back what was just removed.
    if (this.view === 'sidebar' && line.isReturnableEmpty) {
      this.productService.addUnwantedEmpty(line.sku);
    }
    this.ordering.remove(line, this.location);
  }
}
