import { Component, computed, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { KavApiOrdersService } from '#app/api/orders/client';
import { type Order, OrderStatus } from '#app/api/orders/types';
import { AnalyticService } from '#app/core/analytics/index';
import { FeaturesService } from '#app/core/features/features-service';
import { selectSettingsData } from '#app/core/settings/selectors';
import { selectLatestOrder } from '#app/order-history/index';
import { Icon } from '#app/ui/icon/icon';

/** Tells that the latest order is on its way, until the customer has closed it for good. */
@Component({
  selector: 'kav-order-banner',
  imports: [Icon, RouterLink, TranslatePipe],
  template: `
    @if (order(); as order) {
      <div class="order-notification-tile">
        <kav-icon name="truck" />
        <span class="order-notification-tile__text">
          {{ 'home.order-banner.on-its-way' | translate: { number: order.number } }}
        </span>
        @if (canTrack()) {
          <a [routerLink]="['/orders', order.number, 'track-order']">
            {{ 'home.order-banner.track' | translate }}
          </a>
        } @else {
          <a [routerLink]="['/orders', order.number]" (click)="reportDetails()">
            {{ 'home.order-banner.details' | translate }}
          </a>
        }
        <button
          class="button button--no-border button--icon-only"
          type="button"
          [attr.aria-label]="'home.order-banner.close' | translate"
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
  private readonly analyticService = inject(AnalyticService);
  private readonly features = inject(FeaturesService);
  private readonly kavApiOrdersService = inject(KavApiOrdersService);
  private readonly latestOrder = inject(Store).selectSignal(selectLatestOrder);
  private readonly settings = inject(Store).selectSignal(selectSettingsData);
  private readonly isClosed = signal(false);

  protected readonly order = computed(() => {
    const [order] = this.latestOrder();
    const isShown =
      !this.isClosed() && order?.status === OrderStatus.OnTheWay && order.isInformationBannerClosed === false;
    return isShown ? order : null;
  });
  protected readonly canTrack = computed(
    () =>
      this.features.EnableGPSTracking &&
      Boolean(this.settings().enableTrackAndTraceOnOrderInformationBanner) &&
      Boolean(this.order()?.deliveryTrackingLink),
  );

  protected reportDetails(): void {
    this.analyticService.selectingActiveBannerSeeDetails();
  }

  protected close({ number, status }: Order): void {
    this.analyticService.closingActiveBannerSeeDetails();
    this.isClosed.set(true);
    this.kavApiOrdersService
      .closeInformationBanner({ orderNumber: number, orderStatus: status })
      .subscribe({ error: () => undefined });
  }
}
