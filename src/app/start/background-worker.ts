import { environment } from '#app/core/config/environment';

/** Installed clients show notifications through the background worker, so the question waits for it. */
export async function askForNotifications(): Promise<void> {
  if (!('serviceWorker' in navigator) || !environment.production || !environment.pwa) return;
  const { scope } = await navigator.serviceWorker.ready;
  console.log('Service Worker registration successful with scope: ', scope);
  if ('Notification' in window) console.log('Permissions', await Notification.requestPermission());
}
