import { DOCUMENT, inject, isDevMode, Service } from '@angular/core';
import { appEditions } from './app-editions';
import { MobileService } from './mobile-service';
import { MobileAppEdition, NativeAppDetails, NativePlatform } from './native-app-state';
import { NativeShell } from './native-shell';

const platforms: Partial<Record<string, NativePlatform>> = {
  web: NativePlatform.WEB,
  android: NativePlatform.ANDROID,
  ios: NativePlatform.IOS,
};

/** Whether the client runs inside the phone app, on which page of it, and what that app says of itself. */
@Service()
export class NativeService {
  private readonly document = inject(DOCUMENT);
  private readonly mobileService = inject(MobileService);
  private readonly shell = inject(NativeShell, { optional: true });

  isNativeSource(): boolean {
    return this.shell !== null;
  }

  isLocalRun(): boolean {
    return this.document.location.hostname.includes('localhost');
  }

  /** The phone app's own start page, which it brings along. The sites of the countries come from their servers. */
  isNativeApplication(): boolean {
    return this.isLocalRun() && this.isNativeSource();
  }

  /** A development build on a phone stands in for the phone app's start page. */
  isDebug(): boolean {
    return isDevMode() && this.mobileService.getMobileOperatingSystem() !== 'non-mobile or unknown';
  }

  async getLanguageCode(): Promise<{ value: string }> {
    return this.shell?.getLanguageCode() ?? { value: navigator.language.split('-')[0] ?? '' };
  }

  async getNativeAppDetails(): Promise<NativeAppDetails> {
    if (!this.shell) throw new Error('There is no phone app');
    const { id, build } = await this.shell.getAppInfo();
    const platform = this.getPlatform(this.shell.platform) ?? NativePlatform.WEB;
    const mobileApp = this.getMobileAppDetails(platform, id);
    return {
      isMobileApp: platform !== NativePlatform.WEB,
      platform,
      packageName: id,
      appVersion: build,
      versionCode: Number(build),
      ...(mobileApp === undefined ? {} : { mobileApp }),
    };
  }

  getPlatform(name: string): NativePlatform | undefined {
    return platforms[name];
  }

  getMobileAppDetails(platform: NativePlatform, applicationId: string): MobileAppEdition | undefined {
    return platform === NativePlatform.WEB ? undefined : appEditions[applicationId];
  }
}
