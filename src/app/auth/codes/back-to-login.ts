import { Component, inject } from '@angular/core';
import { Mark } from '#app/ui/marked-text/mark';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { CodeSignIn } from './code-sign-in';

/** The last line of the steps that have no password form in reach. */
@Component({
  selector: 'kav-back-to-login',
  imports: [Mark, MarkedText],
  template: `
    <kav-marked-text text="account.login-with-otp-verification.sms-verification.back-to">
      <button
        *kavMark="'link'; let words"
        class="button button--link"
        type="button"
        (click)="codeSignIn.goTo('password')"
      >
        {{ words }}
      </button>
    </kav-marked-text>
  `,
  host: { class: 'login__foot' },
})
export class BackToLogin {
  protected readonly codeSignIn = inject(CodeSignIn);
}
