import { DOCUMENT, inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { BehaviorSubject, fromEvent, interval, Observable, Subscription } from 'rxjs';
import type { OtpGenerationResponse } from '#app/api/security/types';
import { onOwnClock } from '#app/core/dates/server-clock';
import { signedOut } from '#app/core/session/signed-in';
import { hidePhone } from '#app/core/text/string-helpers';
import { CodeLimitKeys, recoveryLimits } from './limit-keys';

const second = 1000;
const minute = 60 * second;

/** What codes are asked for. Each procedure has limits of its own, which its page follows while it is open. */
export interface CodeProcedure {
  limits: CodeLimitKeys;
  /** The page to begin anew from when the wait for a code is over. Nobody is led away who can go on where he is. */
  startPage?: () => string | undefined;
}

/**
 * Keeps the limits of one-time codes: how long one is valid, and how long to wait for the next.
 * Only the clock counts, since browsers slow down the timers of a hidden tab.
 */
@Service()
export class PasswordTimerService {
  private readonly document = inject(DOCUMENT);
  private readonly router = inject(Router);

  private readonly minutesLeft = new BehaviorSubject(0);
  private countdown?: Subscription;
  private codeExpiry = Infinity;
  private procedure?: CodeProcedure;

  constructor() {
    fromEvent(this.document, 'visibilitychange')
      .pipe(takeUntilDestroyed())
      .subscribe(() => !this.document.hidden && this.checkWait());
    signedOut()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.reset());
  }

  /** For a page that asks for codes. Neither a reload nor another visit ends a wait. */
  open(procedure: CodeProcedure): void {
    this.stoptheTimer();
    this.procedure = procedure;
    const end = this.endOfWait();
    if (end === null) return;
    if (onOwnClock(end) > Date.now()) return this.blockingCustomer(end);
    localStorage.removeItem(procedure.limits.resendButton);
    localStorage.removeItem(procedure.limits.nextAttempt);
  }

  /** The end of a wait leads nobody away from the pages that come later. */
  close(procedure: CodeProcedure): void {
    if (this.procedure !== procedure) return;
    this.procedure = undefined;
    this.stoptheTimer();
  }

  /** Counts the whole minutes down until the next code may be asked for. */
  blockingCustomer(nextPossibleAttempt: string): void {
    if (this.procedure) {
      localStorage.setItem(this.procedure.limits.resendButton, 'false');
      localStorage.setItem(this.procedure.limits.nextAttempt, nextPossibleAttempt);
    }
    // The end comes a second later at the earliest: by then the caller has shown the notice that it takes away.
    const start = Date.now() + second;
    const distance = onOwnClock(nextPossibleAttempt) - start;
    const minutes = distance > 0 ? Math.ceil(distance / minute) : 0;
    this.countdown?.unsubscribe();
    this.minutesLeft.next(minutes);
    this.countdown = interval(second).subscribe(() => {
      const left = Math.ceil(minutes - (Date.now() - start) / minute);
      if (left > 0) this.minutesLeft.next(left);
      else this.endWait();
    });
  }

  /** The minutes left, now and at every second of a wait; 0 when nobody has to wait. */
  getTimerValue(): Observable<number> {
    return this.minutesLeft.asObservable();
  }

  stoptheTimer(): void {
    this.countdown?.unsubscribe();
    this.minutesLeft.next(0);
  }

  calculateOtpExpiry(otpValidity: string): void {
    this.codeExpiry = onOwnClock(otpValidity);
  }

  /** Whether the last code is too old. */
  getOtpExpirationNotification(): boolean {
    return Date.now() >= this.codeExpiry;
  }

  enableSMSOption(reply: OtpGenerationResponse, userName: string, pageName: string): void {
    const hasNoContact = reply.errorCodes?.[0] === 'PHONE_NUMBER_NOT_MAPPED' && !reply.phoneNumber;
    this.noteSentCode(reply);
    this.leadOn(hasNoContact ? 'missing-contact' : 'otp-verification', reply, userName, pageName);
  }

  enableEmailOption(reply: OtpGenerationResponse, userName: string, pageName: string): void {
    const hasNoContact = reply.errorCodes?.[0] === 'EMAIL_NOT_MAPPED' && !reply.emailId;
    this.noteSentCode(reply);
    this.leadOn(hasNoContact ? 'missing-contact' : 'otp-verification', reply, userName, pageName);
  }

  /** The next page lets the user choose a contact; only then is a code sent. */
  enableSMSandEmailOption(reply: OtpGenerationResponse, userName: string, pageName: string): void {
    const { errorCodes, phoneNumber, emailId } = reply;
    const codes = ['PHONE_NUMBER_NOT_MAPPED', 'EMAIL_NOT_MAPPED'];
    const hasNoContact = !phoneNumber && !emailId && codes.every((code) => errorCodes?.includes(code));
    if (reply.succeeded) forgetLimits();
    this.leadOn(hasNoContact ? 'missing-contact' : 'verify-identity', reply, userName, pageName);
  }

  /** "jo******@ex*********" */
  partiallyHideEmail(address: string | undefined): string | undefined {
    if (!address || address.indexOf('@') === 1) return address || undefined;
    return address
      .split('@')
      .map((part) => part.replace(/(?<=..)./g, '*'))
      .join('@');
  }

  partiallyHidePhone(phoneNumber: string | undefined): string | undefined {
    return phoneNumber ? hidePhone(phoneNumber) : undefined;
  }

  private noteSentCode({ succeeded, statusMessage, otpValidity }: OtpGenerationResponse): void {
    if (!succeeded || statusMessage !== 'OTP_Generated_Successfully') return;
    forgetLimits();
    this.calculateOtpExpiry(otpValidity ?? '');
  }

  private leadOn(page: string, reply: OtpGenerationResponse, userName: string, pageName: string): void {
    const path = `/account/forgot-password/${page}`;
    if (page === 'missing-contact') return void this.router.navigate([path]);
    if (reply.errors?.[0] === 'Invalid_Generation_OTP_Attempt') {
      localStorage.setItem(recoveryLimits.resendButton, 'false');
      localStorage.setItem(recoveryLimits.nextAttempt, reply.nextPossibleGenerationAttempt ?? '');
    }
    const OTPGenerationAttemptsLeft = reply.totalGenerationAttemptsLeft;
    void this.router.navigate([path], { queryParams: { userName, OTPGenerationAttemptsLeft, pageName } });
  }

  /** The time may have run out, or another tab may have changed the limits, while this one was hidden. */
  private checkWait(): void {
    const end = this.endOfWait();
    if (end === null) return;
    if (onOwnClock(end) > Date.now()) this.blockingCustomer(end);
    else this.endWait();
  }

  /** Null while a code may be asked for. Whoever has the last one may have gone to read it. */
  private endOfWait(): string | null {
    const { resendButton, nextAttempt } = this.procedure?.limits ?? {};
    if (!resendButton || !nextAttempt || localStorage.getItem(resendButton) !== 'false') return null;
    return localStorage.getItem(nextAttempt) ?? '';
  }

  private endWait(): void {
    const { limits, startPage } = this.procedure ?? {};
    const page = startPage?.();
    this.stoptheTimer();
    if (!limits) return;
    localStorage.setItem(limits.resendButton, 'true');
    localStorage.removeItem(limits.nextAttempt);
    if (page) void this.router.navigateByUrl(page);
  }

  private reset(): void {
    this.stoptheTimer();
    this.codeExpiry = Infinity;
  }
}

const forgetLimits = (): void => Object.values(recoveryLimits).forEach((key) => localStorage.removeItem(key));
