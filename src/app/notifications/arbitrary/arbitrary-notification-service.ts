import { inject, Service } from '@angular/core';
import type { ArbitraryNotification } from '#app/api/notifications/types';
import { ArbitraryNotificationClient } from '#app/api/notifications/client';
import { StorageKey } from '#app/core/config/storage-key';
import { HubLink } from '#app/core/hub/hub-link';
import { signedOut } from '#app/core/session/signed-in';

const remembered = 100;
/** A link that comes up this soon after the messages were asked for has missed none. */
const stillNew = 5000;

/** Shows the brewer's free messages as notifications of the system, each of them once on this device. */
@Service()
export class ArbitraryNotificationService {
  private readonly arbitraryNotificationClient = inject(ArbitraryNotificationClient);
  private readonly link = new HubLink('/hubs/arbitrary-notifications', {
    messages: {
      PushNewArbitraryNotifications: (notifications: ArbitraryNotification[]) =>
        void this.show(notifications),
    },
    // Also after an interruption, in which some may have been missed.
    onStart: () => Date.now() - this.askedAt > stillNew && this.showActive(),
  });

  private askedAt = 0;

  constructor() {
    signedOut().subscribe(() => this.link.stop());
  }

  subscribeToArbitraryNotificationPush(): void {
    this.link.start();
    // Some networks let no link through.
    this.showActive();
  }

  private showActive(): void {
    this.askedAt = Date.now();
    this.arbitraryNotificationClient.getActiveNotifications().subscribe({
      next: (notifications) => void this.show(notifications),
      error: () => console.warn('The current messages come with the next connection'),
    });
  }

  private async show(notifications: ArbitraryNotification[]): Promise<void> {
    if (!('Notification' in window) || Notification.permission !== 'granted') return;
    const worker = await navigator.serviceWorker?.getRegistration();
    for (const notification of notifications) {
      const watched = (localStorage.getItem(StorageKey.watchedArbitraryNotificationIds) ?? '').split(';');
      if (!worker || watched.includes(String(notification.id))) continue;
      // Remembered first: the same one may come from the list and from the hub.
      const latest = [...watched.filter(Boolean), notification.id].slice(-remembered);
      localStorage.setItem(StorageKey.watchedArbitraryNotificationIds, latest.join(';'));
      await worker.showNotification(notification.title, {
        body: notification.body,
        icon: '/favicon.svg',
        requireInteraction: true,
        data: notification,
      });
    }
  }
}
