import { Component, computed, inject, signal, ViewEncapsulation } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { catchError, EMPTY } from 'rxjs';
import { KavApiSecurityService } from '#app/api/security/client';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { MobileService } from '#app/core/device/mobile-service';
import { NativeShell } from '#app/core/device/native-shell';
import { FeaturesService } from '#app/core/features/features-service';
import { selectSettingsData } from '#app/core/settings/selectors';
import { trackingData } from '#app/ui/bem';
import { Icon } from '#app/ui/icon/icon';

/** Tells users of the browser that there is an app, until they close it. */
@Component({
  selector: 'kav-app-download',
  imports: [Icon, TranslatePipe],
  templateUrl: './app-download.html',
  styleUrl: './app-download.css',
  encapsulation: ViewEncapsulation.None,
})
export class AppDownload {
  private readonly kavApiSecurityService = inject(KavApiSecurityService);
  private readonly isOffered =
    inject(FeaturesService).AppDownloadPopup && !inject(NativeShell, { optional: true });
  private readonly settings = inject(Store).selectSignal(selectSettingsData);
  private readonly user = inject(Store).selectSignal(selectAuthUser);
  private readonly isClosed = signal(sessionStorage.getItem(StorageKey.popUpclose) === 'true');

  protected readonly isShown = computed(
    () => this.isOffered && !this.isClosed() && !this.user()?.appDownloadPopup,
  );
  /** A phone is offered its own store, a computer both. */
  protected readonly stores = computed(() => {
    const { androidDownloadLink, iosDownloadLink } = this.settings();
    const stores = [
      { system: 'Android', name: 'Google Play', key: 'android', link: androidDownloadLink },
      { system: 'iOS', name: 'App Store', key: 'ios', link: iosDownloadLink },
    ];
    const own = stores.filter(({ system }) => system === this.operatingSystem);
    return own.length ? own : stores;
  });
  protected readonly closeTracking = trackingData('icon_click', 'Close app warning banner', 'Home');
  protected readonly hideTracking = trackingData('Checkbox_click', 'App warning banner', 'Home');

  private readonly operatingSystem = inject(MobileService).getMobileOperatingSystem();

  protected close(): void {
    this.isClosed.set(true);
    sessionStorage.setItem(StorageKey.popUpclose, 'true');
  }

  protected hideForEver(): void {
    this.close();
    const user = this.user();
    if (!user) return;
    this.kavApiSecurityService
      .updateflag({ flag: true, body: user })
      // It stays away for this visit, and asks again at the next.
      .pipe(catchError(() => EMPTY))
      .subscribe();
  }
}
