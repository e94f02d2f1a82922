import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { first, startWith, switchMap } from 'rxjs';
import { Deployment } from '#app/core/config/deployment';
import { FeatureName } from '#app/core/config/feature-name';
import { selectFeatures } from '#app/core/settings/selectors';
import {
  DynamicScriptLoaderService,
  PageScript,
} from '#app/device/page-scripts/dynamic-script-loader-service';

const scripts: [FeatureName, PageScript][] = [
  [FeatureName.VisualWebsiteOptimizer, 'visualWebsite'],
  [FeatureName.Hotjar, 'hotJar'],
  [FeatureName.GoogleAnalytics, 'googleAnalytics'],
  [FeatureName.EMulaCheckoutScript, 'emula'],
  [FeatureName.ChatbotClientScript, 'chatbot'],
];

/**
 * Adds the page scripts of the features that are on. A list with a single feature is not a country's list yet.
 * They wait for the first page, which takes a token that came with a link out of the address.
 */
export function loadFeatureScripts(): void {
  const deployment = inject(Deployment);
  const loader = inject(DynamicScriptLoaderService);
  const features$ = inject(Store).select(selectFeatures);
  const router = inject(Router);
  router.events
    .pipe(
      startWith(null),
      first(() => router.lastSuccessfulNavigation() !== null),
      switchMap(() => features$),
      first((features) => features.length > 1),
    )
    .subscribe(async (features) => {
      const { outsideScripts } = await deployment.read();
      Object.assign(globalThis, { outsideScripts });
      const isOn = (name: FeatureName) =>
        features.some((feature) => feature.name === name && feature.isActive);
      for (const [name, script] of scripts) if (isOn(name)) void loader.load(script);
    });
}
