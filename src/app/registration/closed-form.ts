import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';

/** Takes the place of a form for a password when somebody signs in beside it: whoever sits here now may be another. */
@Component({
  selector: 'kav-closed-form',
  imports: [RouterLink, TranslatePipe],
  template: `
    <div class="login">
      <h1>{{ 'registration.closed-form.title' | translate }}</h1>
      <p role="status">{{ 'registration.closed-form.text' | translate }}</p>
      <a class="button button--rounded button--responsive button--bordered" routerLink="/">
        {{ 'registration.other-session.stay' | translate }}
      </a>
    </div>
  `,
})
export class ClosedForm {}
