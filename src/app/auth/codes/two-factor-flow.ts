/*
 * Sends user name and password to get a code for the second step of the sign-in. A good reply
 * brings the phone number and the new limits. Most of the code sorts refusals: some lead back to
 * the password form, some start a wait, and what is left is taken as trouble with the phone
 * number. The credentials stay in the flow for later requests, and for remembering them after the
 * sign-in.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { inject } from '@angular/core';
import type { TwoFactorReply } from '#app/api/security/types';
import { Credentials, RememberedAccount } from '../sign-in/remembered-account';
import { PhoneNames } from '../user/phone-names';
import { CodeFlow } from './code-flow';

/** This endpoint words some refusals itself. */
const wordedCodes: Partial<Record<string, string>> = {
  'Unknown user.': 'unknown_user',
  'The username/password couple is invalid.': 'invalid_grant',
};

/** Refusals that have nothing to do with the phone number of the account, unlike all others. */
const accountCodes = [
  'access_denied',
  'cannot_send_otp',
  'invalid_client',
  'invalid_grant',
  'invalid_portal',
  'no_active_outlets',
  'resend_token_exceeded',
  'resend_token_not_enough_time',
  'unknown_user',
  'verify_token_exceeded',
];

/** The code completes a sign-in with user name and password. */
export class TwoFactorFlow extends CodeFlow {
  private readonly phoneNames = inject(PhoneNames);
  private readonly rememberedAccount = inject(RememberedAccount);

  readonly name = 'two-factor';
  readonly previousStep = 'password';
  protected readonly grant = { loginRequestType: 'LoginRequestForTwoFA' } as const;

  /**
   * The credentials are not readonly, since a refusal can lead to another user name.
   */
  constructor(
    private credentials: Credentials,
    protected readonly isRemembered: boolean,
  ) {
    super();
  }

  protected override userName(): string {
    return this.credentials.userName;
  }

  protected override onSignedIn(): void {
    // These may hold the name found by PhoneNames instead of the one typed in. A null stands for
    // no account to remember.
    void this.rememberedAccount.remember(this.isRemembered ? this.credentials : null);
  }

  protected override async requestCode(): Promise<void> {
    const { userName: username, password } = this.credentials;
    // Since a reload, only the form knows it.
    if (!password) return this.codeSignIn.goTo('password');
    const reply = await this.ask(
      this.signInService.twoFactorAuthentication({ username, password, flowType: 'SMS' }),
    );
    if (!reply) return;
    if (reply instanceof HttpErrorResponse) return this.explain(reply);
    // A refusal can also come in a reply that is no HTTP error.
    if (!reply.status) return this.backToPassword(reply.errors?.[0] ?? 'cannot_send_otp');
    this.phoneNumber.set(reply.phoneNumber ?? '');
    this.accept({
      validity: reply.otpResponse?.otpExpiryTime,
      attemptsLeft: reply.otpResponse?.totalAttemptsLeftForOtpGeneration,
      nextAttempt: reply.otpResponse?.nextPossibleTimeToGenerateOtp,
    });
  }

  /**
   * The checks run from the special to the general, and the last branch blames the phone number. A
   * new refusal that has nothing to do with the number therefore belongs in accountCodes, or
   * people land on the page about a wrong format.
   */
  private async explain(failure: HttpErrorResponse): Promise<void> {
    const { status, error } = failure;
    const { errors, errorDescription, otpResponse } = (error ?? {}) as TwoFactorReply;
    const reason = errors?.[0] ?? errorDescription;
    // The dialog for a new password opens too.
    if (status === 409) return this.messages.handleErrorResponse('password_expired');
    // Without a reason, or when the server itself failed, nothing is known about the account, so
    // this must not reach the branches below.
    if (!reason || status >= 500) return this.messages.explain(failure);

    const code = wordedCodes[reason] ?? reason;
    // Somebody may have typed a phone number as user name. If PhoneNames knows a name for it, the
    // request is made again with that one.
    const meantName = code === 'unknown_user' && this.phoneNames.meantBy(this.credentials.userName);
    if (meantName) {
      // A copy, so that the object handed in by the form keeps what was typed.
      this.credentials = { ...this.credentials, userName: meantName };
      return this.requestCode();
    }
    if (code === 'Invalid_Generation_OTP_Attempt') {
      // Whoever is typing a code stays there, as the last one may still be valid.
      if (this.codeSignIn.step() !== 'code') this.codeSignIn.goTo('password');
      // Only a count of exactly 0 starts the wait. Without a count there is just the message.
      if (otpResponse?.totalAttemptsLeftForOtpGeneration !== 0) this.messages.handleErrorResponse(code);
      else this.block(otpResponse.nextPossibleTimeToGenerateOtp);
    } else if (accountCodes.includes(code)) this.backToPassword(code, error as object);
    else this.codeSignIn.goTo(code === 'missing_phone_number' ? 'phone-missing' : 'phone-format');
  }

  private backToPassword(code: string, figures?: object): void {
    // First the step, then the message, because goTo resets the alerts.
    this.codeSignIn.goTo('password');
    this.messages.handleErrorResponse(code, figures);
  }
}
