/*
 * Puts the home page together and starts its loading. The template combines banners, the latest
 * order and the widgets, each reading its data from the store. On creation the page sets up the
 * depot choice, asks for the carousels, and loads orders and widgets unless the latest order has
 * only just come in. The same load method serves the first visit, the retry button and the regular
 * refresh.
 */
import { Component, inject } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { FeaturesService } from '#app/core/features/features-service';
import { NewOrderLink } from '#app/layout/index';
import {
  carouselsPending,
  offerReadyOrder,
  selectCarouselBanners,
  selectCarouselsPending,
  selectWidgetSet,
  selectWidgetsPending,
  widgetsPending,
} from '#app/marketing/index';
import {
  ordersLastPending,
  selectLatestOrder,
  selectLatestOrderFailed,
  selectLatestOrderIsNew,
  selectLatestOrdersFetchStatus,
} from '#app/order-history/index';
import { FailedPaymentNotice } from '#app/payments/index';
import { EmptyState } from '#app/ui/empty-state/empty-state';
import { FailedLoad } from '#app/ui/empty-state/failed-load';
import { keepFresh } from '#app/ui/keep-fresh';
import { BannerCarousel } from './banner-carousel';
import { chooseDepotForRecommendations } from './depot-for-recommendations';
import { HeroBanners } from './hero-banners';
import { LastOrder } from './last-order';
import { OrderBanner } from './order-banner';
import { selectInsightBeforeOrder } from './insight-first';
import { HomeWidget, WidgetManager } from './widgets/widget-manager';

/**
 * True only once orders have been fetched and widgets are no longer pending, so the empty notice
 * does not flash up during loading. A missing widget set counts as empty. Banners play no part:
 * with no orders and no widgets the page is empty even while banners show.
 */
const selectIsEmpty = createSelector(
  selectLatestOrdersFetchStatus,
  selectLatestOrder,
  selectWidgetsPending,
  selectWidgetSet,
  (isFetched, orders, isPending, set) => isFetched && !orders.length && !isPending && !set?.widgets.length,
);

/** One that was read before still serves. */
const selectIsOrderMissing = createSelector(
  selectLatestOrderFailed,
  selectLatestOrder,
  (hasFailed, orders) => hasFailed && !orders.length,
);

/** Where a customer's day begins: the last order, the offers, and what the brewer has put on the page. */
@Component({
  selector: 'kav-main-page',
  imports: [
    BannerCarousel,
    EmptyState,
    FailedPaymentNotice,
    HeroBanners,
    HomeWidget,
    LastOrder,
    NewOrderLink,
    FailedLoad,
    OrderBanner,
    TranslatePipe,
    WidgetManager,
  ],
  template: `
    <h1 class="visually-hidden">{{ 'home.title' | translate }}</h1>
    <kav-overlay-carousel-ovaro />
    <pop-retry-payment />
    @if (hasOrderBanner) {
      <kav-order-banner class="main__order-banner" />
    }
    @if (insightBeforeOrder(); as widget) {
      <kav-home-widget [widget]="widget" />
    }
    <div class="main__top">
      @if (isOrderMissing()) {
        <kav-failed-load title="home.last-order.failed" (tryAgain)="load()" />
      } @else {
        <kav-last-order />
      }
      <kav-banner-carousel [banners]="banners()" [isPending]="areBannersPending()" />
    </div>
    <kav-widget-manager class="main__widgets" />
    @if (isEmpty() && !isOrderMissing()) {
      <kav-empty-state image="cart-empty.colored.svg" text="home.no-orders.text" title="home.no-orders.title">
        <kav-new-order-link />
      </kav-empty-state>
    }
  `,
  styleUrl: './main-page.css',
  host: { class: 'page main' },
})
export class MainPage {
  private readonly store = inject(Store);

  /** Neither the outlet nor the brewer has put anything here yet. */
  protected readonly isEmpty = this.store.selectSignal(selectIsEmpty);
  /**
   * Decides between the failure notice and the last order. It also suppresses the empty notice,
   * since after a failure nobody knows whether there are orders.
   */
  protected readonly isOrderMissing = this.store.selectSignal(selectIsOrderMissing);
  protected readonly banners = this.store.selectSignal(selectCarouselBanners);
  protected readonly areBannersPending = this.store.selectSignal(selectCarouselsPending);
  /**
   * The widget to show above the order, or undefined, in which case the order comes first.
   */
  protected readonly insightBeforeOrder = this.store.selectSignal(selectInsightBeforeOrder);
  /**
   * Read once at creation, so a later change of the feature does not add or remove the order
   * banner on an open page.
   */
  protected readonly hasOrderBanner = inject(FeaturesService).EnableHomePageActiveBanner;

  constructor() {
    offerReadyOrder('Home');
    // Must run before load below: it may listen for the action that brings the latest order, and
    // the action stream does not replay what was dispatched before the subscription.
    chooseDepotForRecommendations();
    // Kept out of load, so neither a retry nor a refresh asks for the carousels again.
    this.store.dispatch(carouselsPending());
    // On the first page all of it comes with the user. Later on, prices may have changed since.
    if (!this.store.selectSignal(selectLatestOrderIsNew)()) this.load();
    // Registered whether or not the first load was skipped, so data that came with the user is
    // renewed later as well.
    keepFresh(() => this.load());
  }

  /**
   * Asks for orders and widgets together. The retry button appears for a failed order, yet it
   * renews the widgets too.
   */
  protected load(): void {
    for (const load of [ordersLastPending(), widgetsPending()]) this.store.dispatch(load);
  }
}
