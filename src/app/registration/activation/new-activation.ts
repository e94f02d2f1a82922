import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { Mark } from '#app/ui/marked-text/mark';
import { MarkedText } from '#app/ui/marked-text/marked-text';

/** Thanks whoever has asked for an account, and says what comes next. */
@Component({
  selector: 'app-new-activation',
  imports: [Mark, MarkedText, RouterLink, TranslatePipe],
  template: `
    @let address = 'account.new-activation.url' | translate;
    <div class="login">
      <h1>{{ 'account.new-activation.title' | translate }}</h1>
      <p>{{ 'account.new-activation.text' | translate }}</p>
      <p>
        <kav-marked-text text="account.new-activation.additional" [values]="{ address }">
          <a
            *kavMark="'link'; let words"
            rel="noopener noreferrer"
            target="_blank"
            [href]="'http://' + address"
            >{{ words }}</a
          >
        </kav-marked-text>
      </p>
      <a class="login__link" routerLink="/account/sign-in">
        {{ 'account.new-activation.back-to-login' | translate }}
      </a>
    </div>
  `,
})
export class NewActivation {}
