import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';

/** The last line of the pages for people who cannot sign in. */
@Component({
  selector: 'kav-back-to-sign-in',
  imports: [RouterLink, TranslatePipe],
  template: `
    <a class="login__link" routerLink="/account/sign-in">
      <span [innerHTML]="'account.forgot-password.back-to-sign-in' | translate"></span>
    </a>
  `,
  host: { class: 'login__other' },
})
export class BackToSignIn {}
