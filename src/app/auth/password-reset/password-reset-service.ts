/*
 * Asks the server to send a code for a new password and picks the page that comes next.
 * sendResetPassword cleans the typed name, sends the request and sorts the reply: an unregistered
 * name may be tried once more under another one, a refusal is explained, and otherwise the
 * contacts are stored and PasswordTimerService leads on. The two feature switches, for SMS and for
 * email, decide what is requested and which way is taken. Once the user has left the page, a late
 * reply changes nothing.
 */
import type { HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { firstValueFrom, Observable } from 'rxjs';
import { KavApiSecurityService } from '#app/api/security/client';
import type { OtpGenerationResponse, UserToken } from '#app/api/security/types';
import { FeaturesService } from '#app/core/features/features-service';
import { AlertService } from '#app/core/messages/alert-service';
import { explainFailure } from '#app/core/messages/explain-failure';
import { watchPage } from '#app/core/router-state/left-page';
import { cleanIdentifier } from '#app/core/text/string-helpers';
import { PasswordTimerService } from '../password-timer/password-timer-service';
import { PhoneNames } from '../user/phone-names';
import { UserService } from '../user/user-service';
import { explainRefusedCode, isRefusal } from './refused-code';

/** Has a code sent to whoever needs a new password, and leads to the page that takes it. */
@Service()
export class PasswordResetService {
  private readonly alertService = inject(AlertService);
  private readonly featuresService = inject(FeaturesService);
  private readonly kavApiSecurityService = inject(KavApiSecurityService);
  private readonly passwordTimerService = inject(PasswordTimerService);
  private readonly phoneNames = inject(PhoneNames);
  private readonly router = inject(Router);
  private readonly userService = inject(UserService);

  /** For a user whose password the server no longer takes. */
  requestToken(): Observable<UserToken> {
    return this.kavApiSecurityService.requestPasswordResetToken();
  }

  /** A refusal is told in the alert strip. `pageName` says where the flow began. */
  async sendResetPassword(typedName: string, pageName: string): Promise<void> {
    // The cleaned name, not the typed one, goes into the request, the stored data and the next
    // page.
    const userName = cleanIdentifier(typedName);
    const { SmsResetPassword, EmailResetPassword } = this.featuresService;
    // Only with both channels on is there a choice to offer, so only then are the user's contacts
    // requested.
    const retrieveUserInfo = SmsResetPassword && EmailResetPassword;
    // Set up before the request, so that leaving the page during the wait is noticed.
    const isPageLeft = watchPage(this.router);
    let reply: OtpGenerationResponse;
    try {
      reply = await firstValueFrom(this.kavApiSecurityService.forgotPassword({ userName, retrieveUserInfo }));
    } catch (failure) {
      if (!isPageLeft()) explainFailure(this.alertService, failure as HttpErrorResponse);
      return;
    }
    if (isPageLeft()) return;
    // Old messages go once a reply is here, and before explainRefusedCode, whose own message would
    // otherwise be wiped.
    this.alertService.reset();
    const meantName =
      reply.errorCodes?.includes('UserNameIsNotRegistered') && this.phoneNames.meantBy(userName);
    // Starts over with the name that PhoneNames gives for the unregistered one, including a new
    // watch on the page. Without such a name the reply is handled below like any other.
    if (meantName) return this.sendResetPassword(meantName, pageName);
    if (!hasNextPage(reply, retrieveUserInfo)) return explainRefusedCode(this.alertService, reply);
    // Stored before leading on, so the data is in place when the next page opens.
    this.rememberContacts(userName, reply);
    this.leadOn(reply, userName, pageName);
  }

  private rememberContacts(userName: string, { phoneNumber, emailId }: OtpGenerationResponse): void {
    this.userService.setForgotPasswordUserData({
      userName,
      phoneNumber,
      emailId,
      securePhone: this.passwordTimerService.partiallyHidePhone(phoneNumber),
      secureEmail: this.passwordTimerService.partiallyHideEmail(emailId),
    });
  }

  private leadOn(reply: OtpGenerationResponse, userName: string, pageName: string): void {
    const { SmsResetPassword, EmailResetPassword } = this.featuresService;
    // Both switches have to be tested first, or the SMS branch would catch this case and the
    // choice would be lost.
    if (SmsResetPassword && EmailResetPassword) {
      this.passwordTimerService.enableSMSandEmailOption(reply, userName, pageName);
    } else if (SmsResetPassword) {
      this.passwordTimerService.enableSMSOption(reply, userName, pageName);
    } else if (EmailResetPassword) {
      this.passwordTimerService.enableEmailOption(reply, userName, pageName);
    } else {
      // With neither channel on there is no way to deliver a code.
      void this.router.navigate(['/account/forgot-password/we-are-sorry']);
    }
  }
}

/** Also the refusals that have a page of their own: no contact to send a code to, and too many codes. */
function hasNextPage(reply: OtpGenerationResponse, offersChoice: boolean): boolean {
  const { succeeded, errors, errorCodes, phoneNumber, emailId } = reply;
  // Only the first error counts; a missing or empty list gives the empty string.
  const [error = ''] = errors ?? [];
  // Comes first, so such an error stops the flow even if the reply also says that it succeeded.
  if (isRefusal(error)) return false;
  // With codes present, neither succeeded nor the contacts are looked at: a code ending in
  // "_NOT_MAPPED" leads on, while "UserNameIsNotRegistered" alone does not.
  if (errorCodes?.length) return errorCodes.some((code) => code.endsWith('_NOT_MAPPED'));
  // Where the next page offers the contacts, no code has gone out yet.
  const hasContact = offersChoice && !error && Boolean(phoneNumber ?? emailId);
  // With offersChoice, a reply that has a phone number and no error leads on even if succeeded is
  // false. Without offersChoice the same reply is a refusal.
  return succeeded || hasContact || error === 'Invalid_Generation_OTP_Attempt';
}
