import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { selectSettingsData } from '#app/core/settings/selectors';
import { NativeShell } from './native-shell';

/** Where the sister product is to be had: a phone gets it from its store, a browser opens it. */
@Service()
export class SisterProductLink {
  private readonly shell = inject(NativeShell, { optional: true });
  private readonly settings = inject(Store).selectSignal(selectSettingsData);

  get(webLink?: string): string | undefined {
    const { ovaroAndroidAppDownloadLink, ovaroIosAppDownloadLink } = this.settings();
    if (this.shell?.platform === 'android') return ovaroAndroidAppDownloadLink;
    return this.shell?.platform === 'ios' ? ovaroIosAppDownloadLink : webLink;
  }

  /** A phone's launcher opens the store, which has no page for a window of the phone app. */
  follow(event: Event, link: string): void {
    if (!this.shell) return;
    event.preventDefault();
    void this.shell.openUrl(link);
  }
}
