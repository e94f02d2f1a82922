import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { selectSettingsData } from '#app/core/settings/selectors';
import { NativeShell } from './native-shell';

/** Where the sister product is to be had: a phone gets it from its store, a browser opens it. */
@Service()
export class SisterProductLink {
  private readonly platform = inject(NativeShell, { optional: true })?.platform;
  private readonly settings = inject(Store).selectSignal(selectSettingsData);

  get(webLink?: string): string | undefined {
    const { ovaroAndroidAppDownloadLink, ovaroIosAppDownloadLink } = this.settings();
    if (this.platform === 'android') return ovaroAndroidAppDownloadLink;
    return this.platform === 'ios' ? ovaroIosAppDownloadLink : webLink;
  }
}
