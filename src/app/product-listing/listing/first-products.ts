import { effect, inject, Signal, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { AppInsightsService, TelemetryEventName } from '#app/core/analytics/index';

/** Times how long somebody waits for the first products of the page. Tells whether they are there. */
export function timeFirstProducts(areShown: () => boolean): Signal<boolean> {
  const appInsightsService = inject(AppInsightsService);
  const route = inject(ActivatedRoute);
  const haveBeenShown = signal(false);
  appInsightsService.startTrackingPage(TelemetryEventName.CatalogPageLoadingTime);
  const waiting = effect(() => {
    if (!areShown()) return;
    waiting.destroy();
    haveBeenShown.set(true);
    const [segment] = route.snapshot.url;
    appInsightsService.endTrackingPage(segment?.path ?? '', TelemetryEventName.CatalogPageLoadingTime);
  });
  return haveBeenShown;
}
