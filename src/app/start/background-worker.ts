import {
  APP_INITIALIZER,
  createEnvironmentInjector,
  EnvironmentInjector,
  inject,
  runInInjectionContext,
} from '@angular/core';
import { provideServiceWorker, SwUpdate } from '@angular/service-worker';
import { environment } from '#app/core/config/environment';
import { NewClient } from '#app/core/routing/new-client';
import { keepTexts } from './kept-texts';

/** Registers the background worker. Its providers join here, so that the first screen does without them. */
export function startBackgroundWorker(): void {
  const injector = createEnvironmentInjector(
    [provideServiceWorker('sw-main.js', { enabled: environment.production })],
    inject(EnvironmentInjector),
  );
  for (const initialize of injector.get(APP_INITIALIZER)) void runInInjectionContext(injector, initialize);
  const newClient = inject(NewClient);
  injector.get(SwUpdate).versionUpdates.subscribe(({ type }) => {
    if (type === 'VERSION_READY') newClient.note();
  });
  if (environment.production && 'serviceWorker' in navigator) keepTexts();
  void askForNotifications();
}

/** Installed clients show notifications through the background worker, so the question waits for it. */
async function askForNotifications(): Promise<void> {
  if (!('serviceWorker' in navigator) || !environment.production || !environment.pwa) return;
  const { scope } = await navigator.serviceWorker.ready;
  console.log('Service Worker registration successful with scope: ', scope);
  if ('Notification' in window) console.log('Permissions', await Notification.requestPermission());
}
