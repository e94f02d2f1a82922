/*
 * Fills the place of the popular products on the home page. With the recommendation feature on it
 * hands over to `Recommendations`, which does not get the widget; otherwise it shows the popular
 * products from the store and passes what happens in the strip on to ordering and analytics.
 */
import { Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import type { HomePageWidget } from '#app/api/cms/types';
import { AnalyticRouteService } from '#app/core/analytics/index';
import { FeaturesService } from '#app/core/features/features-service';
import { selectPopularProducts } from '#app/marketing/index';
import { OrderingFromPage, ProductStrip } from '#app/products/index';
import { Recommendations } from './recommendations';

/** Products to order at once: what is popular, or what is recommended to this outlet. */
@Component({
  selector: 'kav-products-carousel',
  imports: [ProductStrip, Recommendations],
  template: `
    @if (recommends) {
      <kav-home-recommendations />
    } @else if (popular().length) {
      <kav-product-strip
        [heading]="widgetData().title ?? ''"
        [products]="popular()"
        (moved)="analyticRouteService.sendScrollEvent($event)"
        (ordered)="ordering.bring($event.product, location)"
        (removed)="ordering.remove($event, location)"
      />
    }
  `,
})
export class ProductsCarousel {
  private readonly products = inject(Store).selectSignal(selectPopularProducts);

  readonly widgetData = input.required<HomePageWidget>();

  protected readonly analyticRouteService = inject(AnalyticRouteService);
  /**
   * Goes along with both adding and removing, so the two name the same origin.
   */
  protected readonly location = 'popular products page';
  protected readonly ordering = inject(OrderingFromPage);
  /**
   * Read once, at creation, so an instance stays with one of the two contents.
   */
  protected readonly recommends = inject(FeaturesService).EnableProductRecommendation;
  /**
   * Until the store has products the list is empty, and the strip with its heading stays away.
   */
  protected readonly popular = computed(() => this.products() ?? []);
}
