/*
 * Joins the general code entry to the activation. The road is built from the user name in the
 * address and handed to kav-code-entry. Once a code is accepted, its callback moves on to the page
 * where the password is chosen.
 */
import { Component, inject } from '@angular/core';
import { ActivatedRoute, Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { leftToRight } from '#app/core/text/string-helpers';
import { BackToSignIn } from '../back-to-sign-in';
import { CodeEntry } from '../codes/code-entry';
import { ActivationCode } from './activation-code';

/** Takes the code that the activation by SMS begins with. */
@Component({
  selector: 'activate-sms-verification',
  imports: [BackToSignIn, CodeEntry, TranslatePipe],
  template: `
    <kav-code-entry
      blocked="account.activate.errors.sms-block-activate-account"
      help="phone"
      title="account.activate.activation-code"
      [road]="road"
    >
      <p>
        @if (phoneNumber) {
          {{ 'account.activate.account-activation-code' | translate: { sms: phoneNumber } }}
        } @else {
          {{ 'account.activate.account-activation-code-text' | translate }}
        }
      </p>
      <p class="code-step__note">{{ 'account.forgot-password.sms-verification.text-3' | translate }}</p>
    </kav-code-entry>
    <kav-back-to-sign-in />
  `,
})
export class ActivateSmsVerification {
  private readonly query = inject(ActivatedRoute).snapshot.queryParamMap;
  /**
   * Must stand above phoneNumber, whose initializer reads it. The navigation is there only while
   * it is still running, so its state has to be read during creation.
   */
  private readonly router = inject(Router);

  /** Not in the address, so nobody knows it after a reload. */
  protected readonly phoneNumber = leftToRight(
    (this.router.currentNavigation()?.extras.state?.['phoneNumber'] as string | undefined) ?? '',
  );
  private readonly userName = this.query.get('userName') ?? '';
  /**
   * Only the presence of OTPGenerationAttemptsLeft counts, not its number: '3' gives true, a
   * missing parameter false.
   */
  protected readonly road = new ActivationCode(
    this.userName,
    Boolean(this.query.get('OTPGenerationAttemptsLeft')),
    ({ userId, token }) => {
      // No expiry goes along. With SmsActivateAccount on, Activation takes that as a code already
      // checked and opens the form at once.
      const queryParams = { userId, token, username: this.userName, isSms: true };
      // Replaces the entry in the history, so that Back does not return to a code already
      // accepted.
      void this.router.navigate(['/account/activate'], { queryParams, replaceUrl: true });
    },
  );
}
