import { inject, Injectable } from '@angular/core';
import { Store } from '@ngrx/store';
import { ProductService } from '#app/catalog/index';
import { AnalyticService, ItemListLocation, ItemLocationService } from '#app/core/analytics/index';
import { ConfigurationService } from '#app/core/config/configuration-service';
import type { ListedItem } from '#app/products/index';
import { CART_VIEW } from '../checks/cart-checks';
import { orderSimulationReset } from '#app/order-history/index';

/** What a person does with the lines of a cart. */
@Injectable()
export class LineChanges {
  private readonly view = inject(CART_VIEW);
  private readonly analyticService = inject(AnalyticService);
  private readonly itemLocationService = inject(ItemLocationService);
  private readonly productService = inject(ProductService);
  private readonly store = inject(Store);
  private readonly configuration = inject(ConfigurationService).getCurrentConfiguration();
  private readonly location = this.view === 'sidebar' ? ItemListLocation.CART_SIDEBAR : ItemListLocation.CART;

  add(line: ListedItem): void {
    this.forgetTaxes('RE');
    this.bring(line, false);
  }

  change(line: ListedItem): void {
    this.forgetTaxes('RE', 'GR');
    this.bring(line, true);
  }

  remove(line: ListedItem): void {
    this.forgetTaxes('RE', 'GR');
    if (this.view === 'sidebar' && line.isReturnableEmpty) {
      this.productService.addProductToAutoAddEmptiesRemovedFromCartTracker(line.sku);
    }
    this.itemLocationService.removeItemLocation(line.sku, this.location);
    this.analyticService.sendRemoveCartEventInfo(line, this.location, line.addMethod);
    this.productService.sendProductHandler(line, 0);
  }

  private bring(line: ListedItem, isUpdate: boolean): void {
    this.itemLocationService.addItemLocation(line.sku, this.location);
    this.analyticService.sendAddCartEventInfo([line], this.location, isUpdate, line.addMethod);
    this.productService.sendProductHandler(line, line.quantity);
  }

  /** Simulated taxes were those of the cart before. */
  private forgetTaxes(...countries: string[]): void {
    if (this.view === 'page' && countries.includes(this.configuration)) {
      this.store.dispatch(orderSimulationReset());
    }
  }
}
