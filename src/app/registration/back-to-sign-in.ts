import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import { MarkedText } from '#app/ui/marked-text/marked-text';

/** The last line of the pages for people who cannot sign in. */
@Component({
  selector: 'kav-back-to-sign-in',
  imports: [MarkedText, RouterLink],
  template: `
    <a class="login__link" routerLink="/account/sign-in">
      <kav-marked-text text="account.forgot-password.back-to-sign-in" />
    </a>
  `,
  host: { class: 'login__other' },
})
export class BackToSignIn {}
