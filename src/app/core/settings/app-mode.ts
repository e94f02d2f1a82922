import type { ConfigurationName } from '#app/core/config/configuration-names';
import { StorageKey } from '#app/core/config/storage-key';
import { rulesIn } from '#app/core/country/country-rules';
import { readJson } from '#app/core/storage/storage-service';

export interface AppMode {
  online: boolean;
  /** When the user left the network, in milliseconds; null while online. */
  lastActivity: number | null;
  modalAvailable: boolean;
}

export const onlineMode: AppMode = { online: true, lastActivity: null, modalAvailable: false };

export const offlineSince = (lastActivity: number): AppMode => ({
  online: false,
  lastActivity,
  modalAvailable: true,
});

/** Whether the user works with the server. Who has never chosen does. */
export function isAppOnline(): boolean {
  const mode = readJson<Partial<AppMode>>(StorageKey.appMode);
  return !mode || Boolean(mode.online);
}

/** False also while the user works without the one that there is. */
export const mayReachServer = (): boolean => isAppOnline() && navigator.onLine;

/**
 * Elsewhere nobody could find the way back. Without a background worker, as in some web views, the device keeps too little
 * to browse and order.
 */
export const hasModeSwitch = (isInstallable: boolean, country: ConfigurationName): boolean =>
  isInstallable && !rulesIn(country).staysOnline && 'serviceWorker' in navigator;

const pagesOpenOffline = [
  '/warehouses',
  '/brands',
  '/orders',
  '/promotions',
  '/trends',
  '/profile',
  '/cart',
  '/checkout',
  '/distributor',
];

/** Whether a page can do without the server. */
export const isOpenOffline = (url: string): boolean =>
  url === '/' || pagesOpenOffline.some((page) => url.includes(page));
