import { DOCUMENT, inject, Service } from '@angular/core';
import { CanActivateFn, RedirectCommand, Router } from '@angular/router';
import { StorageKey } from '#app/core/config/storage-key';

/** The background worker has a newer client ready than the one of this page. The next page load opens it. */
@Service()
export class NewClient {
  private isReady = false;

  note(): void {
    this.isReady = true;
    localStorage.setItem(StorageKey.newClient, 'AVAILABLE');
  }

  isNewerThanPage(): boolean {
    return this.isReady;
  }
}

interface State {
  /** What the last page has said about the way to this one, which no page load would keep. */
  handedOver?: object;
}

/**
 * Opens pages that lead to payments with the newest client: only its headers let through a payment provider that has
 * been added since.
 */
export const withNewestClient: CanActivateFn = (_, { url }) => {
  const router = inject(Router);
  const { info, replaceUrl, state } = router.currentNavigation()?.extras ?? {};
  const { handedOver, ...kept }: State = state ?? {};
  // It serves once, and would stay in the browser's history.
  if (handedOver) {
    return new RedirectCommand(router.parseUrl(url), { info: handedOver, replaceUrl: true, state: kept });
  }
  // A card's token is never written down, and the fields that it comes from have just reached its provider.
  const hasCard = typeof info === 'object' && info !== null && 'token' in info;
  if (!inject(NewClient).isNewerThanPage() || hasCard) return true;
  const { history, location } = inject(DOCUMENT).defaultView ?? window;
  const carried = { ...kept, ...(info ? { handedOver: info } : {}) };
  if (replaceUrl) history.replaceState(carried, '', url);
  else history.pushState(carried, '', url);
  location.reload();
  // This page ends here.
  return new Promise<never>(() => undefined);
};
