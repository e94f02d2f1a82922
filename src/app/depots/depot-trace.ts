import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { UserType } from '#app/api/security/types';
import { AppInsightsService, TelemetryEventName } from '#app/core/analytics/index';
import { CookieName } from '#app/core/config/cookie-name';
import { StorageKey } from '#app/core/config/storage-key';
import { selectSettingsData } from '#app/core/settings/selectors';
import { CookiesService } from '#app/core/storage/cookies-service';

/** How sub-distributors came to the depot that they order from, for servers that look into it. */
@Service()
export class DepotTrace {
  private readonly cookiesService = inject(CookiesService);
  private readonly insights = inject(AppInsightsService);
  private readonly settings = inject(Store).selectSignal(selectSettingsData);

  /** The names of the steps and their properties are those of the telemetry service's reports. */
  note(pageType: string, properties: { Ffc?: unknown; type?: string } = {}): void {
    const { enableLog } = this.settings();
    if (!enableLog || localStorage.getItem(StorageKey.userType) !== UserType.SubDistributor) return;
    this.insights.trackEvent(TelemetryEventName.CartItem, {
      pageType,
      ...properties,
      cookieFfcId: this.cookiesService.getCookie(CookieName.CURRENT_FULFILLMENT_CENTER),
      cookieStoreId: this.cookiesService.getCookie(CookieName.CURRENT_STORE),
    });
  }
}
