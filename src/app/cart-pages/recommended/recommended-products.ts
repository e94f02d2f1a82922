import { Component, effect, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { Product } from '#app/api/catalog/types';
import { cartRecommendedProducts, selectCartHasItems, selectCartRecommendedProducts } from '#app/cart/index';
import { ProductService } from '#app/catalog/index';
import { AnalyticRouteService, AnalyticService, ItemLocationService } from '#app/core/analytics/index';
import { ProductList } from '#app/products/index';
import { Carousel } from '#app/ui/carousel/carousel';

const place = 'recommendations modal';
const listName = 'cart';

/** What goes well with the cart, ready to be added. */
@Component({
  selector: 'kav-recommended-products',
  imports: [Carousel, ProductList, TranslatePipe],
  template: `
    @if (products().length) {
      <section class="recommended">
        <h2>{{ 'shared.nav.recommended-product-title' | translate }}</h2>
        <kav-carousel
          hasButtons
          [hasPoints]="false"
          [label]="'shared.nav.recommended-product-title' | translate"
          (selectedChange)="reportMove()"
        >
          @for (product of products(); track product.id) {
            <kav-product-list
              pageName="Brand"
              [isGridViewActive]="true"
              [products]="[product]"
              (addToCart)="bring($any($event), $index)"
              (sendChangeQuantity)="bring($any($event), $index)"
              (removeFromCart)="remove($any($event))"
            />
          }
        </kav-carousel>
      </section>
    }
  `,
  styles: `
    .recommended {
      --carousel-slide: 11rem;
      display: grid;
      gap: var(--space-3);
      margin-block-end: var(--space-6);
    }
  `,
})
export class RecommendedProducts {
  private readonly analyticRouteService = inject(AnalyticRouteService);
  private readonly analyticService = inject(AnalyticService);
  private readonly itemLocationService = inject(ItemLocationService);
  private readonly productService = inject(ProductService);
  private readonly store = inject(Store);
  private readonly hasItems = this.store.selectSignal(selectCartHasItems);

  protected readonly products = this.store.selectSignal(selectCartRecommendedProducts);

  constructor() {
    effect(() => {
      if (this.hasItems()) this.store.dispatch(cartRecommendedProducts());
    });
  }

  protected bring(product: Product, index: number): void {
    this.itemLocationService.addItemLocation(product.sku, place, listName);
    this.analyticService.sendAddCartCaroucel(product, product, index + 1, listName);
    this.productService.sendProductHandler(product, product.quantity);
  }

  protected remove(product: Product): void {
    this.itemLocationService.removeItemLocation(product.sku, place);
    this.analyticService.sendRemoveCartCarousel(product, place, product.addMethod, listName);
    this.productService.sendProductHandler(product, 0);
  }

  protected reportMove(): void {
    this.analyticRouteService.sendScrollEvent('arrow');
  }
}
