/*
 * Shows a warning on narrow screens when the page is opened under one of the hosts listed for old
 * apps and the country's rules ask for it. Host and country are checked once at creation, whereas
 * the screen width is a signal, so the alert comes and goes as the window is resized.
 */
import { Component, DOCUMENT, inject } from '@angular/core';
import { environment } from '#app/core/config/environment';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { AlertComponent } from '#app/ui/alert/alert';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';

/** For users of a phone app that still opens the test sites. */
@Component({
  selector: 'kav-app-update-warning',
  imports: [AlertComponent],
  template: `
    @if (isOldApp && !isWide()) {
      <kav-alert [message]="{ type: 'warning', info: texts }" />
    }
  `,
})
export class AppUpdateWarning {
  /**
   * Must stay above `isOldApp`, whose initialiser reads it. The match is by substring, so a listed
   * host also covers its subdomains.
   */
  private readonly hostname = inject(DOCUMENT).location.hostname;

  protected readonly isOldApp =
    injectCountryRules().warnsOfOldApp &&
    environment.hostsOfOldApps.some((host) => this.hostname.includes(host));
  protected readonly isWide = inject(ScreenDimensionService).upLg;
  protected readonly texts = [
    'shared.layout.title',
    'shared.layout.app-uninstall-warning',
    'shared.layout.update-date',
  ];
}
