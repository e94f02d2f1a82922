/*
 * Announces the latest order while it is on its way, with a link to tracking or to the order's
 * details. What is shown derives from the latest order in the store and a local note of what has
 * been closed. Closing hides the banner at once through that note and then informs the server, so
 * the display does not wait for the answer.
 */
import { Component, computed, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { AnalyticService } from '#app/core/analytics/index';
import { FeaturesService } from '#app/core/features/features-service';
import { selectSettingsData } from '#app/core/settings/selectors';
import { selectLatestOrder } from '#app/order-history/index';
import { Icon } from '#app/ui/icon/icon';
import { HomeOrders } from './home-orders';
import { OrderLink } from './order-link';

/** Tells that the latest order is on its way, until the customer has closed it for good. */
@Component({
  selector: 'kav-order-banner',
  imports: [Icon, OrderLink, RouterLink, TranslatePipe],
  template: `
    @if (order(); as order) {
      <div class="order-notification-tile">
        <kav-icon name="truck" />
        <span class="order-notification-tile__text">
          {{ 'home.order-banner.on-its-way' | translate: { number: order.number } }}
        </span>
        @if (canTrack()) {
          <a class="order-notification-tile__link" [routerLink]="['/orders', order.number, 'track-order']">
            {{ 'home.order-banner.track' | translate }}
          </a>
        } @else {
          <a
            class="order-notification-tile__link"
            [kavOrder]="order"
            (followed)="analyticService.selectingActiveBannerSeeDetails()"
          >
            {{ 'home.order-banner.details' | translate }}
          </a>
        }
        <button
          class="button button--no-border button--icon-only"
          type="button"
          [attr.aria-label]="'home.close' | translate"
          (click)="close(order)"
        >
          <kav-icon name="close" />
        </button>
      </div>
    }
  `,
  styleUrl: './order-banner.css',
})
export class OrderBanner {
  private readonly features = inject(FeaturesService);
  private readonly homeOrders = inject(HomeOrders);
  private readonly latestOrder = inject(Store).selectSignal(selectLatestOrder);
  private readonly settings = inject(Store).selectSignal(selectSettingsData);
  /**
   * The number of the order closed last in this component. It lives only as long as the component
   * does; beyond that, the flag on the order itself decides.
   */
  private readonly closed = signal('');
  protected readonly analyticService = inject(AnalyticService);

  protected readonly order = computed(() => {
    // Only the newest order counts; with an empty list this is undefined and no banner appears.
    const [order] = this.latestOrder();
    // Compares strictly with false: an order that lacks the flag gets no banner.
    const isNews = order?.status === OrderStatus.OnTheWay && order.isInformationBannerClosed === false;
    // Compares numbers instead of keeping a plain closed flag: after CO1 is closed, a newer CO2 on
    // its way still gets its banner, and CO1 stays hidden even if it is fetched again with the old
    // flag.
    return isNews && order.number !== this.closed() ? order : null;
  });
  /**
   * Needs the feature, the store setting and a tracking link on the order; if one is absent, the
   * banner links to the details instead. The tracking link is only a condition here, as the
   * template leads to the app's own tracking page.
   */
  protected readonly canTrack = computed(
    () =>
      this.features.EnableGPSTracking &&
      Boolean(this.settings().enableTrackAndTraceOnOrderInformationBanner) &&
      Boolean(this.order()?.deliveryTrackingLink),
  );

  protected close(order: Order): void {
    this.analyticService.closingActiveBannerSeeDetails();
    // Set before the request, whose failure HomeOrders ignores: the banner stays hidden here
    // either way, but can return with a new component if the server never recorded the closing.
    this.closed.set(order.number);
    this.homeOrders.closeBanner(order);
  }
}
