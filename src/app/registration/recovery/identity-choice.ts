/*
 * Asks for a code for a user name and a channel, and moves to the code page once the reply allows
 * it. The contacts held for that name are cut down to the one channel, the reply is sorted into a
 * refusal or an answer, and an answer leaves its limits in local storage before the navigation
 * starts. A null reply ends the road on the present page.
 */
import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { KavApiSecurityService } from '#app/api/security/client';
import type { OtpGenerationResponse } from '#app/api/security/types';
import { explainRefusedCode, PasswordTimerService, recoveryLimits, UserService } from '#app/auth/index';
import { AlertService } from '#app/core/messages/alert-service';
import { FormRequest } from '../form-request';
import { Channel, contactsFor } from './recovery-code';

/** Sends the code by the way that the user has chosen, and leads to the page that takes it. */
@Injectable()
export class IdentityChoice {
  private readonly alertService = inject(AlertService);
  private readonly kavApiSecurityService = inject(KavApiSecurityService);
  private readonly passwordTimerService = inject(PasswordTimerService);
  private readonly router = inject(Router);
  readonly request = new FormRequest();
  private readonly userService = inject(UserService);

  async send(userName: string, pageName: string | null, channel: Channel): Promise<void> {
    // Takes the first value only, so contacts that change later do not send a second code.
    const contacts = await firstValueFrom(this.userService.getForgotPasswordUserData(userName));
    // For 'sms' contactsFor keeps the phone number and makes emailId an empty string; for 'email'
    // it is the other way round.
    const reply = await this.sendCode(userName, contactsFor(channel, contacts));
    if (!reply) return;
    await this.router.navigate(['/account/forgot-password/otp-verification'], {
      queryParams: { page: 'verify-identity', selectedOption: channel, userName, pageName },
    });
  }

  /** The answer says whether a code has left, or none does for a while. Other refusals are told here: then null. */
  async sendCode(
    userName: string,
    contacts: { phoneNumber?: string; emailId?: string },
  ): Promise<OtpGenerationResponse | null> {
    const reply = await this.request.send(
      this.kavApiSecurityService.forgotPassword({ userName, retrieveUserInfo: false, ...contacts }),
    );
    if (!reply) return null;
    // Being blocked counts as an answer: with succeeded false, no errorCodes and this first error,
    // the reply passes the check below and send still navigates.
    const isBlocked = reply.errors?.[0] === 'Invalid_Generation_OTP_Attempt';
    if (reply.errorCodes?.length || !(reply.succeeded || isBlocked)) {
      explainRefusedCode(this.alertService, reply);
      return null;
    }
    this.keepLimits(reply, isBlocked);
    return reply;
  }

  private keepLimits(reply: OtpGenerationResponse, isBlocked: boolean): void {
    const { otpValidity = '', totalGenerationAttemptsLeft, nextPossibleGenerationAttempt = '' } = reply;
    // A count of 0 is stored as '0', a missing one as an empty string, because ?? replaces only
    // null and undefined.
    localStorage.setItem(recoveryLimits.attemptsLeft, String(totalGenerationAttemptsLeft ?? ''));
    localStorage.setItem(recoveryLimits.nextAttempt, nextPossibleGenerationAttempt);
    // No new code has left in this case, so the expiry is not calculated anew.
    if (isBlocked) localStorage.setItem(recoveryLimits.resendButton, 'false');
    else {
      localStorage.removeItem(recoveryLimits.resendButton);
      this.passwordTimerService.calculateOtpExpiry(otpValidity);
    }
  }
}
