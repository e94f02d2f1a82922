import { Component, inject, signal } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { BackToSignIn } from '../back-to-sign-in';
import { ChildContactLink } from './child-contact-link';

const texts = 'account.child-accout-activate.';
const outcomes: Partial<Record<string, string>> = {
  'user already activated': `${texts}invalid-request`,
  'Link Expired': `${texts}link-expired`,
};

/** Leads a new user of an outlet, who comes by a link, to the first password. */
@Component({
  selector: 'kav-theme-nx-child-account-activation-email',
  imports: [BackToSignIn, TranslatePipe],
  template: `
    <div class="login">
      @if (outcome(); as outcome) {
        <h1>{{ outcome | translate }}</h1>
        <kav-back-to-sign-in />
      } @else {
        <p role="status">{{ 'account.child-accout-activate.please-wait' | translate }}</p>
      }
    </div>
  `,
})
export class ChildAccountActivationEmail {
  private readonly childContactLink = inject(ChildContactLink);
  private readonly requestId = inject(ActivatedRoute).snapshot.paramMap.get('requestId') ?? '';
  private readonly router = inject(Router);

  /** Translation key; empty while the server is being asked. */
  protected readonly outcome = signal('');

  constructor() {
    void this.childAccountActivationEmail();
  }

  private async childAccountActivationEmail(): Promise<void> {
    const { description = '', userId, token } = (await this.childContactLink.check(this.requestId)) ?? {};
    if (description === 'activate_child_account') {
      const queryParams = { userId, token, childContactActivation: true };
      await this.router.navigate(['/account/reset-password'], { queryParams, replaceUrl: true });
    } else {
      this.outcome.set(outcomes[description] ?? 'shared.errors.request-failed');
    }
  }
}
