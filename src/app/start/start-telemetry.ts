import { effect, inject } from '@angular/core';
import { Router } from '@angular/router';
import { AppInsightsService, TelemetryEventName } from '#app/core/analytics/index';
import { signInPage } from '#app/core/routing/sign-in-page';
import { firstPageMark } from './first-page';
import { VersionCheck } from './version-check';

/** Tells the telemetry service of the start, which is over before its client has arrived. */
export function reportStart(): void {
  const insights = inject(AppInsightsService);
  const versionCheck = inject(VersionCheck);
  const { url } = inject(Router);
  const report = effect(() => {
    if (!insights.isReady()) return;
    report.destroy();
    const [shown] = performance.getEntriesByName(firstPageMark);
    if (!shown || !url.startsWith(signInPage)) return;
    insights.trackPage(signInPage, TelemetryEventName.LoginPageLoadingTime, shown.startTime);
  });
  effect(() => {
    if (insights.isReady() && versionCheck.newVersions()) {
      insights.trackEvent(TelemetryEventName.ThemeVersionChanged);
    }
  });
}
