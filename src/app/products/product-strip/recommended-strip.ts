/*
 * Shows the recommended products of the store in a strip and renders nothing, heading included,
 * while there are none. What the strip emits is turned into reports and then into a cart quantity:
 * an order is noted with its location, reported and set, a removal is reported and set to 0.
 */
import { Component, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { selectCartRecommendedProducts } from '#app/cart/index';
import { ProductService } from '#app/catalog/index';
import { AnalyticRouteService, AnalyticService, ItemLocationService } from '#app/core/analytics/index';
import { ListedItem } from '../product-list/line-quantity';
import { ProductStrip, StripChange } from './product-strip';

/**
 * Used by both handlers, so that a removal names the same location as the order before it.
 */
const location = 'recommendations modal';

/** What is recommended to the outlet, or goes with its cart. The page around it asks for the recommendations. */
@Component({
  selector: 'kav-recommended-strip',
  imports: [ProductStrip],
  template: `
    @if (products().length) {
      <kav-product-strip
        [heading]="heading()"
        [products]="products()"
        (moved)="analyticRouteService.sendScrollEvent($event)"
        (ordered)="bring($event)"
        (removed)="remove($event)"
      >
        <ng-content />
      </kav-product-strip>
    }
  `,
})
export class RecommendedStrip {
  private readonly analyticService = inject(AnalyticService);
  private readonly itemLocationService = inject(ItemLocationService);
  private readonly productService = inject(ProductService);

  readonly heading = input.required<string>();
  /** Names the page in reports. */
  readonly listName = input.required<string>();

  protected readonly analyticRouteService = inject(AnalyticRouteService);
  protected readonly products = inject(Store).selectSignal(selectCartRecommendedProducts);

  /**
   * The strip counts places from 0 and the report from 1: the first tile arrives as place 0 and is
   * sent as 1.
   */
  protected bring({ product, place }: StripChange): void {
    this.itemLocationService.addItemLocation(product.sku, location, this.listName());
    this.analyticService.sendAddCartCaroucel(product, product, place + 1, this.listName());
    this.productService.setQuantity(product, product.quantity);
  }

  protected remove(product: ListedItem): void {
    this.itemLocationService.removeItemLocation(product.sku, location);
    // Has to come before the quantity is set to 0 below; afterwards the cart could no longer tell
    // how much went.
    const removed = this.productService.withQuantityInCart(product);
    this.analyticService.sendRemoveCartCarousel(removed, location, product.addMethod, this.listName());
    this.productService.setQuantity(product, 0);
  }
}
