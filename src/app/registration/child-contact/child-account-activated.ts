/*
 * Renders one static page whose wording depends on a single setting. The template builds its
 * translation keys from a shared prefix, and `enableChildViaSms` picks the ending of the main
 * paragraph: `content` when it is set, `content-email` otherwise. The part of that text marked
 * `link` becomes a router link to the sign-in page, where the button below leads too.
 */
import { Component, inject } from '@angular/core';
import { RouterLink } from '@angular/router';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectSettingsData } from '#app/core/settings/selectors';
import { Mark } from '#app/ui/marked-text/mark';
import { MarkedText } from '#app/ui/marked-text/marked-text';

/** Congratulates a new user of an outlet and says how to sign in. */
@Component({
  selector: 'app-child-account-activated',
  imports: [Mark, MarkedText, RouterLink, TranslatePipe],
  template: `
    @let texts = 'account.child-accout-activate.';
    <div class="login">
      <h1>{{ texts + 'title' | translate }}</h1>
      <img alt="" src="/assets/static/svg/congratulations.colored.svg" />
      <h2>{{ texts + 'subtitle' | translate }}</h2>
      <p>
        <kav-marked-text [text]="texts + (settings().enableChildViaSms ? 'content' : 'content-email')">
          <a *kavMark="'link'; let words" routerLink="/account/sign-in">{{ words }}</a>
        </kav-marked-text>
      </p>
      <a class="button button--rounded button--responsive button--common" routerLink="/account/sign-in">
        {{ texts + 'button-login' | translate }}
      </a>
    </div>
  `,
})
export class ChildAccountActivated {
  /**
   * A signal, so the paragraph changes its key by itself when the settings in the store change.
   */
  protected readonly settings = inject(Store).selectSignal(selectSettingsData);
}
