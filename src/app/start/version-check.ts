import { inject, Service, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { StorageKey } from '#app/core/config/storage-key';
import { mayReachServer } from '#app/core/settings/app-mode';
import { selectSettingsData } from '#app/core/settings/selectors';
import { SettingsService } from '#app/core/settings/settings-service';

/** Notices new versions of the server and of the client itself. Replies cached before them may no longer fit. */
@Service()
export class VersionCheck {
  private readonly settingsService = inject(SettingsService);
  private readonly settings = inject(Store).selectSignal(selectSettingsData);
  private isPurging = false;

  /** How often the server had another version than at the last look. */
  readonly newVersions = signal(0);

  /** Forgets the cached replies when there is a new version. The answer tells whether it did. */
  async purgeOutdated(): Promise<boolean> {
    // Without a network nothing could take their place.
    if (this.isPurging || !mayReachServer()) return false;
    const { storefrontVersion, themeVersion } = this.settings();
    const seenStorefront = localStorage.getItem(StorageKey.storefrontVersion);
    const seenTheme = localStorage.getItem(StorageKey.themeVersion);
    const hasNewClient = localStorage.getItem(StorageKey.newClient) === 'AVAILABLE';
    const isKnown = isUnchanged(storefrontVersion, seenStorefront) && isUnchanged(themeVersion, seenTheme);
    if (isKnown && !hasNewClient) return false;

    const isFirstVisit = seenStorefront === null && seenTheme === null;
    if (!isFirstVisit) {
      this.isPurging = true;
      await this.settingsService.clearSettingCache().finally(() => (this.isPurging = false));
    }
    // Only now: a reload in the middle would keep the rest of the old replies for good.
    if (storefrontVersion) localStorage.setItem(StorageKey.storefrontVersion, storefrontVersion);
    if (themeVersion) localStorage.setItem(StorageKey.themeVersion, themeVersion);
    if (!isKnown && !isFirstVisit) this.newVersions.update((count) => count + 1);
    if (hasNewClient) localStorage.setItem(StorageKey.newClient, 'UPDATED');
    return !isFirstVisit;
  }
}

/** A server may leave a version out, which then says nothing. */
const isUnchanged = (version: string | null | undefined, seen: string | null): boolean =>
  !version || version === seen;
