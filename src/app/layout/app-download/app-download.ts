/*
 * Supplies the download banner with the stores to link to and the tracking texts of its controls.
 * The links come from the settings in the store, so they follow a change there, while the
 * operating system is read once. Whether the banner shows, and for how long it stays closed, is
 * decided by `AppDownloadOffer`.
 */
import { Component, computed, inject, ViewEncapsulation } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { MobileService } from '#app/core/device/mobile-service';
import { selectSettingsData } from '#app/core/settings/selectors';
import { trackingData } from '#app/ui/bem';
import { Icon } from '#app/ui/icon/icon';
import { AppDownloadOffer } from './app-download-offer';

/** Tells users of the browser that there is an app, until they close it. */
@Component({
  selector: 'kav-app-download',
  imports: [Icon, TranslatePipe],
  templateUrl: './app-download.html',
  styleUrl: './app-download.css',
  encapsulation: ViewEncapsulation.None,
})
export class AppDownload {
  private readonly settings = inject(Store).selectSignal(selectSettingsData);

  protected readonly offer = inject(AppDownloadOffer);
  /** A phone is offered its own store, a computer both. */
  protected readonly stores = computed(() => {
    const { androidDownloadLink, iosDownloadLink } = this.settings();
    const stores = [
      { system: 'Android', name: 'Google Play', key: 'android', link: androidDownloadLink },
      { system: 'iOS', name: 'App Store', key: 'ios', link: iosDownloadLink },
    ];
    // For 'iOS' this leaves the App Store alone. A system that matches neither name leaves an
    // empty list, and then both stores are offered.
    const own = stores.filter(({ system }) => system === this.operatingSystem);
    return own.length ? own : stores;
  });
  protected readonly closeTracking = trackingData('icon_click', 'Close app warning banner', 'Home');
  protected readonly hideTracking = trackingData('Checkbox_click', 'App warning banner', 'Home');

  /**
   * `stores` may use this field although it is set later, because a computed runs only when first
   * read, after all fields are set.
   */
  private readonly operatingSystem = inject(MobileService).getMobileOperatingSystem();
}
