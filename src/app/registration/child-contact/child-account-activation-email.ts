/*
 * Asks the server about the request named in the link as soon as the page is created, then either
 * moves on to the page for a password or stays and shows a result. The `outcome` signal drives the
 * template: empty shows the waiting line, a key becomes the heading. Only the general failure also
 * offers another try, which runs the same method again.
 */
import { Component, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { TokenLink } from '#app/auth/index';
import { watchPage } from '#app/core/router-state/left-page';
import { ButtonComponent } from '#app/ui/button/button';
import { BackToSignIn } from '../back-to-sign-in';
import { ChildContactLink } from './child-contact-link';

const failed = 'shared.errors.request-failed';
const texts = 'account.child-accout-activate.';
/**
 * The server's descriptions, matched letter by letter. One that is not listed gives undefined and
 * so falls back to `failed`, which brings the button for another try.
 */
const outcomes: Partial<Record<string, string>> = {
  'user already activated': `${texts}invalid-request`,
  'Link Expired': `${texts}link-expired`,
};

/** Leads a new user of an outlet, who comes by a link, to the first password. */
@Component({
  selector: 'kav-theme-nx-child-account-activation-email',
  imports: [BackToSignIn, ButtonComponent, TranslatePipe],
  template: `
    <div class="login">
      @if (outcome(); as outcome) {
        <h1>{{ outcome | translate }}</h1>
        @if (outcome === failed) {
          <kav-button
            buttonType="button"
            modifier="rounded responsive common bigFont"
            [caption]="'ui.try-again' | translate"
            (kavClick)="childAccountActivationEmail()"
          />
        }
        <kav-back-to-sign-in />
      } @else {
        <p role="status">{{ 'account.child-accout-activate.please-wait' | translate }}</p>
      }
    </div>
  `,
})
export class ChildAccountActivationEmail {
  private readonly childContactLink = inject(ChildContactLink);
  private readonly link = inject(TokenLink).queryOf('/child-contact-registration');
  private readonly router = inject(Router);

  protected readonly failed = failed;
  /** Translation key; empty while the server is being asked. */
  protected readonly outcome = signal('');

  constructor() {
    void this.childAccountActivationEmail();
  }

  protected async childAccountActivationEmail(): Promise<void> {
    // Brings back the waiting line and takes the button away while the request runs.
    this.outcome.set('');
    // Has to start before the request, or leaving the page meanwhile would go unnoticed and a late
    // reply would pull the user to another page.
    const isPageLeft = watchPage(this.router);
    const requestId = String(this.link?.['requestId']);
    // Null becomes an empty description, which no outcome matches, so a silent server ends in
    // `failed`.
    const { description = '', userId, token } = (await this.childContactLink.check(requestId)) ?? {};
    if (isPageLeft()) return;
    if (description === 'activate_child_account') {
      const queryParams = { userId, token, childContactActivation: true };
      // Replaces this page in the history, so that going back does not ask about the link once
      // more.
      await this.router.navigate(['/account/reset-password'], { queryParams, replaceUrl: true });
    } else {
      this.outcome.set(outcomes[description] ?? failed);
    }
  }
}
