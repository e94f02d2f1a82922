import { computed, inject, Injectable, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, Validators } from '@angular/forms';
import { TranslateService } from '@ngx-translate/core';
import type { AccountReply, CurrentUser } from '#app/api/security/types';
import { PasswordTimerService, UserService } from '#app/auth/index';
import { AnalyticService } from '#app/core/analytics/index';
import { AlertService } from '#app/core/messages/alert-service';
import { type Channel, IdentityChoice } from '#app/registration/index';

/** The codes go to the first of each. */
export const contactsOf = ({ emails, email, phones }: CurrentUser): { phone?: string; email?: string } => ({
  phone: phones?.[0],
  email: emails?.[0] ?? email,
});

/**
 * Lets signed-in users change their password: the old one, then a code, then the new one. The server has no check for
 * the old one alone. It is asked for a change to a blank, which it refuses, and says whether the old one was right.
 */
@Injectable()
export class PasswordChange {
  private readonly alertService = inject(AlertService);
  private readonly analyticService = inject(AnalyticService);
  private readonly identityChoice = inject(IdentityChoice);
  private readonly passwordTimerService = inject(PasswordTimerService);
  private readonly translateService = inject(TranslateService);
  private readonly userService = inject(UserService);

  readonly form = new FormGroup({
    currentPassword: new FormControl('', { nonNullable: true, validators: Validators.required }),
  });
  readonly isBusy = this.identityChoice.request.isBusy;
  /** The old password was right, and a code can be sent. */
  readonly isProved = signal(false);
  readonly hasNoContact = signal(false);
  /** How the code came that is asked for, and how many more the server sends. */
  readonly sentCode = signal<{ channel: Channel; codesLeft: number } | null>(null);

  readonly minutesLeft = toSignal(this.passwordTimerService.getTimerValue(), { requireSync: true });
  private readonly isRefused = signal(false);
  readonly isBlocked = computed(() => this.isRefused() && !this.sentCode() && this.minutesLeft() > 0);

  /** The password may have been changed since it was last found right, so it is checked before each code too. */
  async checkPassword(user: CurrentUser, channel?: Channel): Promise<void> {
    this.analyticService.sendFormSubmitInfo(this.form, 'profileaccountinformation');
    const { currentPassword } = this.form.controls;
    if (currentPassword.invalid || this.isBusy()) return;
    const reply = await this.identityChoice.request.send(
      this.userService.changePassword({
        oldPassword: currentPassword.value,
        newPassword: ' ',
        newPasswordConfirmation: ' ',
      }),
    );
    if (!reply) return;
    if (hasWrongPassword(reply)) return this.markWrong();
    if (!reply.succeeded && !reply.errors?.length) {
      return this.alertService.say('error', 'shared.errors.request-failed');
    }
    const { phone, email } = contactsOf(user);
    if (!phone && !email) return this.hasNoContact.set(true);
    this.isProved.set(true);
    if (channel) await this.sendCode(user, channel);
  }

  private async sendCode(user: CurrentUser, channel: Channel): Promise<void> {
    const { phone: phoneNumber = '', email: emailId = '' } = contactsOf(user);
    const { userName } = user;
    // The server takes the contact that is not empty, but wants a blank for a missing address.
    const contacts = channel === 'sms' ? { phoneNumber, emailId: ' ' } : { phoneNumber: '', emailId };
    const reply = await this.identityChoice.sendCode(userName, contacts);
    if (!reply) return;
    this.isRefused.set(!reply.succeeded);
    if (reply.succeeded) {
      this.userService.setForgotPasswordUserData({ userName, ...contacts });
      this.sentCode.set({ channel, codesLeft: reply.totalGenerationAttemptsLeft ?? 0 });
    } else {
      this.passwordTimerService.blockingCustomer(reply.nextPossibleGenerationAttempt ?? '');
    }
  }

  private markWrong(): void {
    const custom = this.translateService.instant('account.change-password.incorrect-password') as string;
    this.form.controls.currentPassword.setErrors({ custom });
  }
}

/** The code says so in every language. Where none comes, the words do. */
const hasWrongPassword = ({ errorCodes, errors }: AccountReply): boolean =>
  Boolean(
    errorCodes?.includes('PasswordMismatch') ||
    errors?.some((error) => /^\s*incorrect password\.?\s*$/i.test(error)),
  );
