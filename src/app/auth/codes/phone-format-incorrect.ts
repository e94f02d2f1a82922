/*
 * Tells people that no code can reach them, and how to contact the support. It serves two cases,
 * told apart by the step in CodeSignIn: with 'phone-missing' it asks for the missing contact
 * details, otherwise it says that the number has the wrong format. Only the second case offers a
 * button, which asks for a code again through the flow handed in, so that flow has to be the one
 * that failed.
 */
import { Component, computed, inject, input } from '@angular/core';
import { Store } from '@ngrx/store';
import { TranslatePipe } from '@ngx-translate/core';
import { selectSupport } from '#app/core/settings/selectors';
import { AlertComponent } from '#app/ui/alert/alert';
import { ButtonComponent } from '#app/ui/button/button';
import { MarkedText } from '#app/ui/marked-text/marked-text';
import { BackToLogin } from './back-to-login';
import type { CodeFlow } from './code-flow';
import { CodeSignIn } from './code-sign-in';

/** The account has no phone number that a code can be sent to. Only the support can change that. */
@Component({
  selector: 'phone-format-incorrect',
  imports: [AlertComponent, BackToLogin, ButtonComponent, MarkedText, TranslatePipe],
  template: `
    <div class="login">
      <h1>{{ 'account.forgot-password.phone-format-incorrect-title-2' | translate }}</h1>
      <kav-alert [message]="{ type: 'error' }">
        @if (showMissingContactDetails()) {
          <b>{{ 'account.forgot-password.missing-contact-title' | translate }}</b>
          <div>
            <kav-marked-text
              text="account.forgot-password.missing-contact-message-number-2"
              [values]="contacts()"
            />
          </div>
        } @else {
          <b>{{ 'account.forgot-password.phone-format-incorrect-title' | translate }}</b>
          <div>
            <kav-marked-text
              text="account.forgot-password.phone-format-incorrect-message"
              [values]="contacts()"
            />
          </div>
        }
      </kav-alert>
      <kav-alert />
      @if (!showMissingContactDetails()) {
        <kav-button
          buttonType="button"
          modifier="rounded responsive common bigFont"
          pageName="Login"
          [caption]="'account.login-with-otp-verification.sms-verification.resend-code' | translate"
          (kavClick)="flow().sendCode()"
        />
      }
      <kav-back-to-login />
    </div>
  `,
})
export class PhoneFormatIncorrect {
  private readonly codeSignIn = inject(CodeSignIn);
  private readonly support = inject(Store).selectSignal(selectSupport);

  /**
   * The same instance as before, with the credentials or number it was built with, so that a new
   * try needs no typing.
   */
  readonly flow = input.required<CodeFlow>();

  /**
   * TwoFactorFlow picks the step from the refusal: 'missing_phone_number' leads to
   * 'phone-missing', other refusals that concern the number lead to 'phone-format'.
   */
  protected readonly showMissingContactDetails = computed(() => this.codeSignIn.step() === 'phone-missing');
  /**
   * Both texts take these values by name, so a renamed key here needs the same change in the
   * translations.
   */
  protected readonly contacts = computed(() => {
    const { contactSupportEmail: email, contactSupportPhone: contactNumber } = this.support();
    return { email, contactNumber };
  });
}
