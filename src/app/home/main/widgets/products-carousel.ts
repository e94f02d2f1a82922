import { Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import type { HomePageWidget } from '#app/api/cms/types';
import { cartRecommendedProducts, selectCartRecommendedProducts } from '#app/cart/index';
import { AnalyticRouteService } from '#app/core/analytics/index';
import { FeaturesService } from '#app/core/features/features-service';
import { selectPopularProducts } from '#app/marketing/index';
import { ProductList } from '#app/products/index';
import { Carousel } from '#app/ui/carousel/carousel';
import { OrderingFromPage } from '../../ordering-from-page';

/** Products to order at once: what is popular, or what is recommended to this outlet. */
@Component({
  selector: 'kav-products-carousel',
  imports: [Carousel, ProductList, TranslatePipe],
  template: `
    @if (products().length) {
      <h2>{{ recommends ? ('home.recommended-product-title' | translate) : widgetData().title }}</h2>
      <kav-carousel
        hasButtons
        [hasPoints]="false"
        [label]="widgetData().title ?? ''"
        (selectedChange)="reportMove()"
      >
        @for (product of products(); track product.id) {
          <kav-product-list
            pageName="Brand"
            [isGridViewActive]="true"
            [products]="[product]"
            (addToCart)="ordering.bring($event, location, false)"
            (sendChangeQuantity)="ordering.bring($event, location, true)"
            (removeFromCart)="ordering.remove($event, location)"
          />
        }
      </kav-carousel>
    }
  `,
  styles: `
    :host {
      --carousel-slide: 11.5rem;
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--space-3);
    }
    kav-product-list {
      padding-inline-end: var(--space-3);
    }
  `,
})
export class ProductsCarousel {
  private readonly analyticRouteService = inject(AnalyticRouteService);
  private readonly store = inject(Store);
  private readonly popular = this.store.selectSignal(selectPopularProducts);
  private readonly recommended = this.store.selectSignal(selectCartRecommendedProducts);

  readonly widgetData = input.required<HomePageWidget>();

  protected readonly ordering = inject(OrderingFromPage);
  protected readonly recommends = inject(FeaturesService).EnableProductRecommendation;
  protected readonly location = this.recommends ? 'recommendations modal' : 'popular products page';
  protected readonly products = computed(() =>
    this.recommends ? this.recommended() : (this.popular() ?? []),
  );

  constructor() {
    if (this.recommends) this.store.dispatch(cartRecommendedProducts());
  }

  protected reportMove(): void {
    this.analyticRouteService.sendScrollEvent('drag');
  }
}
