/*
 * Carries out each change of a line in the same order: the item's location is updated, analytics
 * hears of it, and `ProductService` gets the quantity. Adding and changing share `bring` and
 * differ only in the flag for analytics. A removal is sent as quantity 0.
 */
import { inject, Injectable } from '@angular/core';
import { ProductService } from '#app/catalog/index';
import { AnalyticService, ItemListLocation, ItemLocationService } from '#app/core/analytics/index';
import type { ListedItem } from '#app/products/index';
import { CART_VIEW } from '../checks/cart-checks';

/** What a person does with the lines of a cart. */
@Injectable()
export class LineChanges {
  private readonly view = inject(CART_VIEW);
  private readonly analyticService = inject(AnalyticService);
  private readonly itemLocationService = inject(ItemLocationService);
  private readonly productService = inject(ProductService);
  private readonly location = this.view === 'sidebar' ? ItemListLocation.CART_SIDEBAR : ItemListLocation.CART;

  add(line: ListedItem): void {
    this.bring(line, false);
  }

  change(line: ListedItem): void {
    this.bring(line, true);
  }

  remove(line: ListedItem): void {
    // Only empties removed in the sidebar are remembered; on the cart page, or for ordinary goods,
    // this step is left out.
    if (this.view === 'sidebar' && line.isReturnableEmpty) {
      this.productService.addProductToAutoAddEmptiesRemovedFromCartTracker(line.sku);
    }
    this.itemLocationService.removeItemLocation(line.sku, this.location);
    this.analyticService.sendRemoveCartEventInfo(line, this.location, line.addMethod);
    this.productService.sendProductHandler(line, 0);
  }

  /**
   * The quantity sent is the one on the line, so the caller has to set the new one there
   * beforehand.
   */
  private bring(line: ListedItem, isUpdate: boolean): void {
    this.itemLocationService.addItemLocation(line.sku, this.location);
    this.analyticService.sendAddCartEventInfo([line], this.location, isUpdate, line.addMethod);
    this.productService.sendProductHandler(line, line.quantity);
  }
}
