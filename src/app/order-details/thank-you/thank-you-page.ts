import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { AppInsightsService, TelemetryEventName } from '#app/core/analytics/index';
import { BasePage, PageContent } from '#app/layout/index';

/** Confirms what has been ordered, and leads on. */
@Component({
  selector: 'kav-thank-you-page',
  imports: [BasePage, PageContent, RouterLink, TranslatePipe],
  template: `
    <kav-base-page [isMobileBarHidden]="true" [isNoSideBar]="true">
      <kav-content>
        <div class="empty-state">
          <h1 class="empty-state__title">{{ 'order-details.thank-you.title' | translate }}</h1>
          @for (number of numbers(); track number) {
            <p>
              {{ 'order-details.thank-you.order-number' | translate }}
              <b
                ><bdi dir="ltr">{{ number }}</bdi></b
              >
            </p>
          }
          <p>{{ 'order-details.thank-you.text' | translate }}</p>
          <div class="thank-you__ways">
            <a class="button button--rounded button--common" routerLink="/orders">
              <span class="button__caption">{{ 'order-details.thank-you.to-orders' | translate }}</span>
            </a>
            <a class="button button--rounded button--bordered" routerLink="/brands/all">
              <span class="button__caption">{{ 'order-details.thank-you.to-catalogue' | translate }}</span>
            </a>
          </div>
        </div>
      </kav-content>
    </kav-base-page>
  `,
  styles: `
    .thank-you__ways {
      display: flex;
      flex-wrap: wrap;
      justify-content: center;
      gap: var(--space-3);
      margin-block-start: var(--space-4);
    }
  `,
})
export class ThankYouPage {
  private readonly route = inject(ActivatedRoute);
  private readonly parameters = toSignal(this.route.paramMap, { requireSync: true });
  /** Names all orders where one press has made several. */
  private readonly fragment = toSignal(this.route.fragment);

  protected readonly numbers = computed(
    () => this.fragment()?.split(',') ?? [this.parameters().get('orderNumber') ?? ''],
  );

  constructor() {
    inject(AppInsightsService).endTrackingEvent(TelemetryEventName.OrderCreateFullResponseTime);
  }
}
