/*
 * Confirms that the message was sent and offers the way back to the sign-in page. The caption is
 * translated once and used for both the link and its tracking data, so what is tracked is what the
 * user reads.
 */
import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { trackingData } from '#app/ui/bem';

/** A new link to the activation is on its way. */
@Component({
  selector: 'kav-theme-nx-resend-email-sent',
  imports: [RouterLink, TranslatePipe],
  template: `
    <div class="login">
      <img alt="" src="/assets/static/svg/resent-success-icon.svg" />
      <h1>{{ 'account.new-activation.title' | translate }}</h1>
      <p>{{ 'account.resend-email-sent.text' | translate }}</p>
      @let caption = 'account.forgot-password.back-to-sign-in-button' | translate;
      <a
        class="button button--rounded button--responsive button--common"
        routerLink="/account/sign-in"
        [attr.data-tracking]="trackingData('button_click', caption, 'Resend Email')"
      >
        {{ caption }}
      </a>
    </div>
  `,
})
export class ResendEmailSent {
  /**
   * Templates reach only members of their class, so the imported function needs a field.
   */
  protected readonly trackingData = trackingData;
}
