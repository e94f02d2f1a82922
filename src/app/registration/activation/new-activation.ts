import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';

/** Thanks whoever has asked for an account, and says what comes next. */
@Component({
  selector: 'app-new-activation',
  imports: [RouterLink, TranslatePipe],
  template: `
    @let address = 'account.new-activation.url' | translate;
    <div class="login">
      <h1>{{ 'account.new-activation.title' | translate }}</h1>
      <p>{{ 'account.new-activation.text' | translate }}</p>
      <p>
        {{ 'account.new-activation.additional' | translate }}<br />
        <a rel="noopener noreferrer" target="_blank" [href]="'http://' + address">{{ address }}</a>.
      </p>
      <a class="login__link" routerLink="/account/sign-in">
        {{ 'account.new-activation.back-to-login' | translate }}
      </a>
    </div>
  `,
})
export class NewActivation {}
