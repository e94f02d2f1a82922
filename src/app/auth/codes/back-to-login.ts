import { Component, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { CodeSignIn } from './code-sign-in';

/** The last line of the steps that have no password form in reach. */
@Component({
  selector: 'kav-back-to-login',
  imports: [TranslatePipe],
  template: `
    {{ 'account.login-with-otp-verification.sms-verification.back-to' | translate }}
    <button class="button button--link" type="button" (click)="codeSignIn.goTo('password')">
      {{ 'account.login-with-otp-verification.sms-verification.login' | translate }}
    </button>
  `,
  host: { class: 'login__foot' },
})
export class BackToLogin {
  protected readonly codeSignIn = inject(CodeSignIn);
}
