/*
 * Tells the user that the reset link was sent and offers to send it again. RecoveryCode holds the
 * state: the contacts, the remaining wait and whether a request is running. While minutes are
 * left, a warning replaces the title and text, and the resend button is disabled.
 */
import { Component, computed, inject } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { waitValues } from '#app/auth/index';
import { FeaturesService } from '#app/core/features/features-service';
import { signInPage } from '#app/core/routing/sign-in-page';
import { leftToRight } from '#app/core/text/string-helpers';
import { AlertComponent } from '#app/ui/alert/alert';
import { BackToSignIn } from '../back-to-sign-in';
import { NoAccess } from '../codes/no-access';
import { supportContacts } from '../support-contacts';
import { RecoveryCode } from './recovery-code';

/** Says that a link to a new password is on its way, and sends another one. */
@Component({
  selector: 'kav-email-sent',
  imports: [AlertComponent, BackToSignIn, NoAccess, TranslatePipe],
  template: `
    <div class="login">
      @if (message.minutesLeft()) {
        <kav-alert
          [message]="{
            type: 'warning',
            text: 'account.activate.errors.sms-block-forget-Password' | translate: wait(),
          }"
        />
      } @else {
        <h1>{{ 'account.forgot-password.email-sent-title' | translate }}</h1>
        @if (features.EmailResetPassword) {
          <p>{{ text() | translate: { email: email() } }}</p>
        }
      }
      <kav-alert />
      <div class="login__foot">
        <button
          class="button button--link"
          type="button"
          [disabled]="message.minutesLeft() > 0 || message.isBusy() || !message.contacts()"
          (click)="message.resend()"
        >
          {{ 'account.forgot-password.resend-email' | translate }}
        </button>
      </div>
      <kav-no-access channel="email" />
      <kav-back-to-sign-in />
    </div>
  `,
})
export class EmailSent {
  private readonly support = supportContacts();
  protected readonly features = inject(FeaturesService);
  /** The link goes out as a code by e-mail does. */
  protected readonly message = new RecoveryCode(
    { channel: 'email', isFresh: false, startPage: signInPage },
    () => undefined,
  );

  /**
   * Contacts can be missing, which gives an empty address; the resend button stays disabled until
   * they are there.
   */
  protected readonly email = computed(() => leftToRight(this.message.contacts()?.secureEmail ?? ''));
  /**
   * The ending -secure needs both a known address and SMS reset switched off. With SMS reset on,
   * the plain email-sent-to-user is used even if the address is known.
   */
  protected readonly text = computed(
    () =>
      `account.forgot-password.email-sent-to-user${this.email() && !this.features.SmsResetPassword ? '-secure' : ''}`,
  );
  /**
   * Gathers what the warning text can insert. Should both sources share a name, the value from
   * waitValues wins.
   */
  protected readonly wait = computed(() => ({
    ...this.support(),
    ...waitValues(this.message.minutesLeft()),
  }));
}
