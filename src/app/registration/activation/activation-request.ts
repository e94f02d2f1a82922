/*
 * Requests an activation code by SMS and turns the reply into one next step: the sign-in page, the
 * page for the code, an explained refusal or the page about a missing contact. What the code page
 * needs to know about limits and expiry is stored before the navigation to it starts.
 */
import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import type { OtpGenerationResponse } from '#app/api/security/types';
import { activationLimits, explainRefusedCode, PasswordTimerService, UserService } from '#app/auth/index';
import { AlertService } from '#app/core/messages/alert-service';
import { FormRequest } from '../form-request';
import { activationRefusals } from './activation-code';

/** Has the code of an activation sent, and leads to the page that takes it. */
@Injectable()
export class ActivationRequest {
  private readonly alertService = inject(AlertService);
  private readonly passwordTimerService = inject(PasswordTimerService);
  readonly request = new FormRequest();
  private readonly router = inject(Router);
  private readonly userService = inject(UserService);

  async send(userName: string): Promise<void> {
    const reply = await this.request.send(this.userService.phoneActivationToken(userName));
    // Without a reply there is no next step, and the user stays on the form.
    if (reply) this.follow(userName, reply);
  }

  private follow(userName: string, reply: OtpGenerationResponse): void {
    const { succeeded, errors, errorCodes, phoneNumber, nextPossibleGenerationAttempt = '' } = reply;
    if (reply.isAlreadyActivated) return this.tellActivated();
    if (succeeded) {
      // A new code starts afresh: limits left from earlier attempts go before the expiry of this
      // one is set.
      for (const key of Object.values(activationLimits)) localStorage.removeItem(key);
      this.passwordTimerService.calculateOtpExpiry(reply.otpValidity ?? '');
    } else if (errors?.[0] === 'Invalid_Generation_OTP_Attempt') {
      // Asking too early is no dead end: the code page still opens below, with the resend button
      // held back. Local storage keeps text only, hence the word 'false'.
      localStorage.setItem(activationLimits.resendButton, 'false');
      localStorage.setItem(activationLimits.nextAttempt, nextPossibleGenerationAttempt);
    } else if (errors?.length || errorCodes?.length) {
      return explainRefusedCode(this.alertService, reply, activationRefusals);
    } else if (!phoneNumber) {
      return void this.router.navigate(['/account/forgot-password/missing-contact']);
    }
    // The number travels in the navigation state, which keeps it out of the address. If the
    // attempts left are undefined, the router omits the parameter, and the code page takes its
    // code as not fresh.
    void this.router.navigate(['/account/activate/otp-verification'], {
      queryParams: { userName, OTPGenerationAttemptsLeft: reply.totalGenerationAttemptsLeft },
      state: { phoneNumber },
    });
  }

  private tellActivated(): void {
    this.alertService.say('error', 'account.activate.errors.is-already-activated', { isKept: true });
    void this.router.navigate(['/account/sign-in'], { skipLocationChange: true });
  }
}
