import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';

/** A new link to the activation is on its way. */
@Component({
  selector: 'kav-theme-nx-resend-email-sent',
  imports: [RouterLink, TranslatePipe],
  template: `
    <div class="login">
      <img alt="" src="/assets/static/svg/resent-success-icon.svg" />
      <h1>{{ 'account.new-activation.title' | translate }}</h1>
      <p>{{ 'account.resend-email-sent.text' | translate }}</p>
      <a class="button button--rounded button--responsive button--common" routerLink="/account/sign-in">
        {{ 'account.forgot-password.back-to-sign-in-button' | translate }}
      </a>
    </div>
  `,
})
export class ResendEmailSent {}
