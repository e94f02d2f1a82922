import { Component, DOCUMENT, inject } from '@angular/core';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { environment } from '#app/core/config/environment';
import { AlertComponent } from '#app/ui/alert/alert';
import { ScreenDimensionService } from '#app/ui/screen/screen-dimension-service';

/** For users of a phone app that still opens the test sites of Egypt. */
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
  private readonly hostname = inject(DOCUMENT).location.hostname;

  protected readonly isOldApp =
    inject(ConfigurationService).getCurrentConfiguration() === 'EG' &&
    environment.hostsOfOldApps.some((host) => this.hostname.includes(host));
  protected readonly isWide = inject(ScreenDimensionService).upLg;
  protected readonly texts = [
    'shared.layout.title',
    'shared.layout.app-uninstall-warning',
    'shared.layout.update-date',
  ];
}
