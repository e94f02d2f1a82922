import { computed, DestroyRef, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { TranslateService } from '@ngx-translate/core';
import { Observable } from 'rxjs';
import type { AccountReply, OtpGenerationResponse } from '#app/api/security/types';
import { type CodeProcedure, explainRefusedCode, PasswordTimerService } from '#app/auth/index';
import { AlertService } from '#app/core/messages/alert-service';
import { FormRequest } from '../form-request';

/**
 * What becomes of a one-time code on the way to a new password or a first one. Codes are checked and sent again by
 * the server's limits, which the browser keeps; a page provides the road that it belongs to.
 */
export abstract class CodeRoad {
  private readonly alertService = inject(AlertService);
  private readonly request = new FormRequest();
  private readonly translateService = inject(TranslateService);
  protected readonly passwordTimerService = inject(PasswordTimerService);

  /** The translation key for a wrong code, whose `count` is the attempts left. */
  protected abstract readonly wrongCode: string;
  protected readonly refusalTexts: Record<string, string> = {};
  /** The code was sent right before the page opened, and the browser knows no limits yet. */
  protected abstract readonly isFresh: boolean;

  /** Until a new code may be asked for. */
  readonly minutesLeft = toSignal(this.passwordTimerService.getTimerValue(), { requireSync: true });
  /** Only a new code helps. */
  readonly isRefused = signal(false);
  /** Nobody gets one. The last code counts meanwhile, if there is one that was not refused. */
  readonly isBlocked = computed(() => this.minutesLeft() > 0 && this.isRefused());
  readonly isBusy = this.request.isBusy;

  protected abstract check(code: string): Observable<AccountReply>;
  protected abstract requestCode(): Observable<OtpGenerationResponse>;
  protected abstract accept(reply: AccountReply): void;

  constructor(
    private readonly limits: CodeProcedure['limits'],
    startPage?: string,
  ) {
    const procedure = { limits, startPage: () => (this.isRefused() ? startPage : undefined) };
    this.passwordTimerService.open(procedure);
    this.isRefused.set(this.minutesLeft() > 0);
    inject(DestroyRef).onDestroy(() => this.passwordTimerService.close(procedure));
  }

  /** Tells whether the boxes are to be emptied for another code. */
  async send(code: string): Promise<boolean> {
    const reply = await this.request.send(this.check(code));
    if (!reply) return false;
    if (reply.succeeded) this.accept(reply);
    else this.refuse(reply);
    return !reply.succeeded;
  }

  /** Tells the same. Where no new code is sent, the typed one may still count. */
  async resend(): Promise<boolean> {
    const reply = await this.request.send(this.requestCode());
    if (!reply) return false;
    const { succeeded, errors, totalGenerationAttemptsLeft, nextPossibleGenerationAttempt = '' } = reply;
    localStorage.setItem(this.limits.attemptsLeft, String(totalGenerationAttemptsLeft ?? ''));
    localStorage.setItem(this.limits.nextAttempt, nextPossibleGenerationAttempt);
    if (succeeded) {
      this.isRefused.set(false);
      this.alertService.say('success', 'registration.sent-again');
      this.passwordTimerService.calculateOtpExpiry(reply.otpValidity ?? '');
      if (totalGenerationAttemptsLeft) localStorage.setItem(this.limits.resendButton, 'true');
    } else if (errors?.[0] === 'Invalid_Generation_OTP_Attempt' && totalGenerationAttemptsLeft === 0) {
      this.passwordTimerService.blockingCustomer(nextPossibleGenerationAttempt);
    } else {
      explainRefusedCode(this.alertService, reply, this.refusalTexts);
    }
    return succeeded;
  }

  private refuse({ errors, totalVerificationAttemptsLeft: checksLeft = 0 }: AccountReply): void {
    // Not a number as long as no code was sent again.
    const codesLeft = Number.parseInt(localStorage.getItem(this.limits.attemptsLeft) ?? '');
    const isExpired = this.passwordTimerService.getOtpExpirationNotification();
    const isCounted = codesLeft >= 0 || this.isFresh;
    if (errors?.includes('Invalid_Token') && checksLeft > 0 && !isExpired && isCounted) {
      const text = this.translateService.instant(this.wrongCode, { count: checksLeft }) as string;
      this.alertService.error(text);
    } else if (checksLeft === 0 && codesLeft === 0) {
      this.isRefused.set(true);
      this.passwordTimerService.blockingCustomer(localStorage.getItem(this.limits.nextAttempt) ?? '');
    } else {
      this.isRefused.set(true);
      const isCodeAtFault = !errors?.length || errors.includes('Invalid_Token');
      if (isCodeAtFault) this.alertService.say('error', 'account.activate.errors.sms-token-expiry');
      else explainRefusedCode(this.alertService, { errors }, this.refusalTexts);
    }
  }
}
