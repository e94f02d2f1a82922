import { DOCUMENT, inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { Actions, ofType } from '@ngrx/effects';
import { BehaviorSubject, fromEvent, interval, Observable, Subscription } from 'rxjs';
import type { OtpGenerationResponse } from '#app/api/security/types';
import { authUserLogout } from '#app/core/auth-state/actions';
import { hidePhone } from '#app/core/text/string-helpers';
import { SignInService } from '../session/sign-in-service';
import { UserService } from '../user/user-service';
import { activationLimits, recoveryLimits } from './limit-keys';

const second = 1000;
const minute = 60 * second;

/** People wait for codes on the pages of their account, but not on these: what is typed there must not be lost. */
const forms = [
  '/account/sign-in',
  '/account/forgot-password',
  '/account/change-password',
  '/account/reset-password',
  '/account/activate',
  '/account/simplified-customer-self-registration',
];

/**
 * Keeps the limits of one-time codes: how long one is valid, and how long to wait for the next.
 * Only the clock counts, since browsers slow down the timers of a hidden tab.
 */
@Service()
export class PasswordTimerService {
  private readonly document = inject(DOCUMENT);
  private readonly router = inject(Router);
  private readonly signInService = inject(SignInService);
  private readonly userService = inject(UserService);

  private readonly minutesLeft = new BehaviorSubject(0);
  private countdown?: Subscription;
  private codeExpiry = Infinity;

  /** The page that makes people wait. It decides where they go afterwards. */
  callFromPage?: string;

  constructor() {
    fromEvent(this.document, 'visibilitychange')
      .pipe(takeUntilDestroyed())
      .subscribe(() => !this.document.hidden && this.checkWait());
    inject(Actions)
      .pipe(ofType(authUserLogout), takeUntilDestroyed())
      .subscribe(() => this.reset());
  }

  /** Counts the whole minutes down until the next code may be asked for. */
  blockingCustomer(nextPossibleAttempt: string): void {
    // The end comes a second later at the earliest: by then the caller has shown the notice that it takes away.
    const start = Date.now() + second;
    const distance = Date.parse(nextPossibleAttempt) - start;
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
    this.codeExpiry = Date.parse(otpValidity);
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
    // An activation that was given up no longer counts.
    this.userService.setAccountActivationTimerData(false);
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
    const { resendButton, nextAttempt } = this.limits();
    const moment = localStorage.getItem(nextAttempt);
    // Whoever has the last code may have gone to read it.
    if (!moment || localStorage.getItem(resendButton) !== 'false') return;
    if (Date.parse(moment) > Date.now()) this.blockingCustomer(moment);
    else this.endWait();
  }

  private endWait(): void {
    const limits = this.limits();
    localStorage.setItem(limits.resendButton, 'true');
    localStorage.removeItem(limits.nextAttempt);
    this.reset();
    const [path = ''] = this.router.url.split('?');
    const isWaiting = path.startsWith('/account/') && !forms.includes(path);
    if (!isWaiting || this.signInService.isAuthenticated() || this.callFromPage === 'verify_self_reg_page')
      return;
    const page = this.callFromPage === 'forgot-password' ? 'forgot-password' : 'sign-in';
    void this.router.navigateByUrl(`/account/${page}`);
  }

  private reset(): void {
    this.stoptheTimer();
    this.codeExpiry = Infinity;
  }

  private limits() {
    return this.userService.getAccountActivationTimerData() ? activationLimits : recoveryLimits;
  }
}

const forgetLimits = (): void => Object.values(recoveryLimits).forEach((key) => localStorage.removeItem(key));
