import { DOCUMENT, inject } from '@angular/core';
import { filter } from 'rxjs';
import {
  AnalyticRouteService,
  AppInsightsService,
  OptimizelyService,
  SignInReports,
  TelemetryService,
} from '#app/core/analytics/index';
import { followPageTranslation } from '#app/core/language/page-translation';
import { followHeadings } from '#app/core/navigation/page-heading';
import { isSignedIn } from '#app/core/session/signed-in';
import { ConnectionService } from '#app/offline/connection-service';
import { fetchIcons } from '#app/ui/icon/icon-sprite';
import { ignoreRepeatedPresses } from '#app/ui/modals/repeated-presses';
import { startBackgroundWorker } from './background-worker';
import { loadFeatureScripts } from './feature-scripts';
import { fetchOrderDialog } from './first-code';
import { followOtherTabs } from './other-tabs';
import { renewReturnedPage } from './returned-page';
import { reportStart } from './start-telemetry';

/** What runs beside the pages. Its code and its requests come after the first screen. */
export function startBackground(): void {
  followHeadings();
  followOtherTabs();
  followPageTranslation();
  // The press that opens the first dialog counts too.
  ignoreRepeatedPresses();
  renewReturnedPage();
  inject(OptimizelyService).createOptimizely();
  inject(SignInReports).follow();
  inject(AppInsightsService).initialize();
  inject(TelemetryService).followSignIns();
  reportStart();
  inject(AnalyticRouteService).loadAnalyticRouteEvent();
  loadFeatureScripts();
  void fetchIcons();
  inject(ConnectionService)
    .monitor()
    .pipe(filter((isOnline) => !isOnline))
    .subscribe(() => console.warn('The application has no internet connection'));
  startBackgroundWorker();
  // Whoever touches the sign-in form will need it next, with the pages before it.
  if (isSignedIn()) void fetchOrderDialog();
  else inject(DOCUMENT).addEventListener('focusin', () => void fetchOrderDialog(), { once: true });
}
