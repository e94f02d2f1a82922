import { Component, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { FeaturesService } from '#app/core/features/features-service';
import { carouselsPending } from '#app/marketing/index';
import { ordersLastPending } from '#app/order-history/index';
import { offerOrderSuggestion } from '../ready-order/offer-order-suggestion';
import { BannerCarousel } from './banner-carousel';
import { chooseDepotForRecommendations } from './depot-for-recommendations';
import { HeroBanners } from './hero-banners';
import { LastOrder } from './last-order';
import { OrderBanner } from './order-banner';
import { RetryPayment } from './retry-payment';
import { WidgetManager } from './widgets/widget-manager';

/** Where a customer's day begins: the last order, the offers, and what the brewer has put on the page. */
@Component({
  selector: 'kav-main-page',
  imports: [BannerCarousel, HeroBanners, LastOrder, OrderBanner, RetryPayment, TranslatePipe, WidgetManager],
  template: `
    <h1 class="visually-hidden">{{ 'home.title' | translate }}</h1>
    <kav-overlay-carousel-ovaro />
    <pop-retry-payment />
    @if (hasOrderBanner) {
      <kav-order-banner class="main__order-banner" />
    }
    <div class="main__top">
      <kav-last-order />
      <kav-banner-carousel />
    </div>
    <kav-widget-manager class="main__widgets" />
  `,
  styleUrl: './main-page.css',
  host: { class: 'page main' },
})
export class MainPage {
  protected readonly hasOrderBanner = inject(FeaturesService).EnableHomePageActiveBanner;

  constructor() {
    offerOrderSuggestion();
    chooseDepotForRecommendations();
    const store = inject(Store);
    store.dispatch(ordersLastPending());
    store.dispatch(carouselsPending());
  }
}
