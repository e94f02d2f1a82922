/*
 * Shows a status page with a single button after a failed sign-in. The click is handed to the
 * session, which ends what is left of the attempt, so the page holds no state itself.
 */
import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { Session } from '#app/core/session/session';
import { ButtonComponent } from '#app/ui/button/button';
import { StatusPage } from '#app/ui/status-page/status-page';

/** Where the identity provider sends whom it has not signed in. */
@Component({
  selector: 'kav-theme-nx-azure-login-failed',
  imports: [ButtonComponent, StatusPage, TranslatePipe],
  template: `
    <kav-status-page texts="core.azure-login-failed.">
      <kav-button
        buttonType="button"
        modifier="common rounded responsive"
        pageName="Not Found"
        [caption]="'core.azure-login-failed.button' | translate"
        (kavClick)="azureFailedLogout()"
      />
    </kav-status-page>
  `,
})
export class LoginFailed {
  private readonly session = inject(Session);

  /**
   * Nothing is awaited or navigated here; whatever follows the logout is up to the session.
   */
  protected azureFailedLogout(): void {
    this.session.logout();
  }
}
