/*
 * Compares the build of the surrounding phone app with the least one named in the server's
 * settings, and opens the store page. `getAppVersion` has to finish first, for it fills the fields
 * that the other methods read. Until then, and whenever a piece is missing, the answer is that no
 * upgrade is needed.
 */
import { inject, Service } from '@angular/core';
import type { AppSettings, MinimumBuilds } from '#app/api/settings/types';
import { Deployment } from '#app/core/config/deployment';
import { StorageKey } from '#app/core/config/storage-key';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { appEditions } from '#app/core/device/app-editions';
import { MobileAppEdition } from '#app/core/device/native-app-state';
import { NativeShell } from '#app/core/device/native-shell';

const androidStore = 'https://play.google.com/store/apps/details?id=';

const settingsKeys = {
  [MobileAppEdition.ZUB]: 'zub',
  [MobileAppEdition.QUORIN]: 'quorin',
  [MobileAppEdition.TESSALY]: 'tessaly',
  [MobileAppEdition.VELMORS]: 'velmor',
} as const;

/**
 * An Android app in 'PROD' is measured by `prodAndroidMinimumVersion`, an iOS app in 'ACC' by
 * `devIosMinimumVersion`.
 */
const minimumBuilds: Record<NativeShell['platform'], Record<'dev' | 'prod', keyof MinimumBuilds>> = {
  android: { dev: 'devAndroidMinimumVersion', prod: 'prodAndroidMinimumVersion' },
  ios: { dev: 'devIosMinimumVersion', prod: 'prodIosMinimumVersion' },
};

/**
 * An environment that is not listed gives undefined, and then no upgrade is asked for.
 */
const stages: Partial<Record<string, 'dev' | 'prod'>> = { QA: 'dev', ACC: 'dev', DEV: 'dev', PROD: 'prod' };

/** Knows whether the phone app around the client is too old for the server, and where a newer one is. */
@Service()
export class ForceUpgradeService {
  private readonly letsOldAppsIn = injectCountryRules().letsOldAppsIn;
  private readonly deployment = inject(Deployment);
  private readonly shell = inject(NativeShell, { optional: true });
  private appVersion?: number;
  private packageName = '';
  private storePage?: string;

  async getAppVersion(): Promise<void> {
    if (!this.shell) return;
    try {
      const { id, build } = await this.shell.getAppInfo();
      // Comes before the search for the store page, so id and build are stored even if that search
      // fails.
      remember(id, build);
      this.storePage = await this.findStorePage(this.shell.platform, id);
      this.packageName = id;
      // A build such as '1.2.3' becomes NaN, which is below no minimum, so it never asks for an
      // upgrade.
      this.appVersion = Number(build);
    } catch (error) {
      console.error('error occured', error);
    }
  }

  /** Nobody is locked out who could not get a newer build. */
  forceUpgradeApp({ environment, forAppUpgradeFields }: AppSettings): boolean {
    const edition = appEditions[this.packageName];
    const stage = stages[environment];
    if (!this.shell || !this.storePage || this.appVersion === undefined) return false;
    if (edition === undefined || !stage) return false;
    if (edition === MobileAppEdition.ZUB && this.letsOldAppsIn) return false;
    const builds = forAppUpgradeFields?.[settingsKeys[edition]];
    const minimum = builds?.[minimumBuilds[this.shell.platform][stage]];
    // The minimum itself still passes: with 120 as the limit, 119 is asked to upgrade and 120 is
    // not.
    return minimum !== undefined && this.appVersion < minimum;
  }

  async gotoAppStore(): Promise<void> {
    try {
      if (this.storePage) await this.shell?.openUrl(this.storePage);
    } catch (error) {
      console.error('error occured', error);
    }
  }

  private async findStorePage(platform: NativeShell['platform'], id: string): Promise<string | undefined> {
    // The Android address follows from the id, while the iOS one must be listed in the deployment;
    // without an entry it stays undefined.
    return platform === 'android'
      ? androidStore + encodeURIComponent(id)
      : (await this.deployment.read()).appStorePages?.[id];
  }
}

/**
 * Catches its own errors, since storage can throw when it is full or blocked, and `getAppVersion`
 * must still go on to set the build.
 */
function remember(id: string, build: string): void {
  try {
    localStorage.setItem(StorageKey.appId, id);
    localStorage.setItem(StorageKey.appBuild, build);
  } catch (error) {
    console.error('Error occured', error);
  }
}
