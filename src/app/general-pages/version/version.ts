/*
 * Shows three details on one page. The theme version and the release come from imported constants
 * and stay as they are while the page is open; the storefront version is a signal from the store,
 * so it changes with the settings there.
 */
import { Component, inject } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { appVersion } from '#app/core/config/app-version';
import { release } from '#app/core/config/release';
import { selectStorefrontVersion } from '#app/core/settings/selectors';
import { leftToRight } from '#app/core/text/string-helpers';

/** For support: which client and which server a user works with. */
@Component({
  selector: 'kav-version',
  imports: [TranslatePipe],
  templateUrl: './version.html',
})
export class Version {
  protected readonly themeVersion = appVersion;
  protected readonly storefrontVersion = inject(Store).selectSignal(selectStorefrontVersion);
  protected readonly release = leftToRight(release);
}
