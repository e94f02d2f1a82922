import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { BackToSignIn } from '../back-to-sign-in';

/** The country sends no codes for a new password. */
@Component({
  selector: 'kav-theme-nx-we-are-sorry',
  imports: [BackToSignIn, TranslatePipe],
  template: `
    <div class="login">
      <h1>{{ 'account.forgot-password.we-are-sorry-title' | translate }}</h1>
      <p>{{ 'account.forgot-password.we-are-sorry-message' | translate }}</p>
      <kav-back-to-sign-in />
    </div>
  `,
})
export class WeAreSorry {}
