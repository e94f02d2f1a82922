import { HttpErrorResponse } from '@angular/common/http';
import { inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { catchError, firstValueFrom, Observable, of } from 'rxjs';
import type { TokenRefusal } from '#app/api/security/types';
import { signInRefused } from '#app/core/auth-state/actions';
import { StorageKey } from '#app/core/config/storage-key';
import { onOwnClock } from '#app/core/dates/server-clock';
import { AlertService } from '#app/core/messages/alert-service';
import { watchPage } from '#app/core/router-state/left-page';
import { UserDataLoader } from '#app/core/session/user-data-loader';
import { SignInOptions, SignInService } from '../session/sign-in-service';
import { SignInMessages } from '../sign-in/sign-in-messages';
import { CodeSignIn, forgetCode, SignInStep } from './code-sign-in';
import { CodeLimits, countDownLength, LoginWithOtpService } from './login-with-otp-service';

/** What a code needs that waits in the tab. A password does not wait with it. */
export interface AwaitedCode {
  flow: CodeFlow['name'];
  userName: string;
  isRemembered: boolean;
  phoneNumber: string;
  codeEnd: number;
}

/** One sign-in by code, from the request for the first code to the token. What it is for never changes. */
export abstract class CodeFlow {
  private readonly alertService = inject(AlertService);
  private readonly userDataLoader = inject(UserDataLoader);
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  protected readonly codeSignIn = inject(CodeSignIn);
  protected readonly loginWithOtpService = inject(LoginWithOtpService);
  protected readonly messages = inject(SignInMessages);
  protected readonly signInService = inject(SignInService);

  abstract readonly name: 'two-factor' | 'phone';
  abstract readonly previousStep: SignInStep;
  protected abstract readonly grant: SignInOptions;
  protected abstract readonly isRemembered: boolean;

  /** Where the codes go. */
  readonly phoneNumber = signal('');
  /** When the count-down of the last code ends; null once that code can't lead to a token any more. */
  readonly codeEnd = signal<number | null>(null);

  private isBusy = false;

  protected abstract requestCode(): Promise<void>;
  protected abstract userName(): string;
  protected abstract onSignedIn(): void;

  sendCode(): Promise<void> {
    return this.unlessBusy(() => this.requestCode());
  }

  verify(code: string): Promise<void> {
    return this.unlessBusy(() => this.exchange(code));
  }

  protected accept(limits: CodeLimits): void {
    this.loginWithOtpService.save(limits);
    const codeEnd = Date.now() + countDownLength(limits.validity);
    this.codeEnd.set(codeEnd);
    // The answer may be late, and another flow have begun.
    if (this.codeSignIn.flow() !== this) return;
    this.codeSignIn.goTo('code');
    const { name: flow, isRemembered } = this;
    const [userName, phoneNumber] = [this.userName(), this.phoneNumber()];
    const awaited: AwaitedCode = { flow, userName, isRemembered, phoneNumber, codeEnd };
    sessionStorage.setItem(StorageKey.signInCode, JSON.stringify(awaited));
  }

  /** No new code until then. The steps of the codes say so themselves. */
  protected block(nextAttempt: string | undefined): void {
    this.alertService.reset();
    this.endCode();
    this.loginWithOtpService.startOTPGenerationBlockCountDown(nextAttempt);
    const minutesLeft = this.loginWithOtpService.minutesLeft();
    if (!minutesLeft) this.messages.handleErrorResponse('Invalid_Generation_OTP_Attempt');
    else if (this.codeSignIn.step() === 'password') {
      this.messages.handleErrorResponse('generation_blocked', { minutesLeft });
    }
  }

  /** A failure is an answer too. There is none for whoever has left the page meanwhile. */
  protected async ask<Reply>(request: Observable<Reply>): Promise<Reply | HttpErrorResponse | null> {
    const isPageLeft = watchPage(this.router);
    const reply = await firstValueFrom(request.pipe(catchError((failure: HttpErrorResponse) => of(failure))));
    return isPageLeft() ? null : reply;
  }

  /** The person behind the phone number has an account already, but no password yet. */
  protected navigateToResetPassword({ userId, token }: Partial<TokenRefusal>): void {
    const queryParams = { userId, token, childContactActivation: true };
    void this.router.navigate(['/account/reset-password'], { queryParams });
  }

  private endCode(): void {
    this.codeEnd.set(null);
    forgetCode();
  }

  private async unlessBusy(action: () => Promise<void>): Promise<void> {
    if (this.isBusy) return;
    this.isBusy = true;
    try {
      await action();
    } finally {
      this.isBusy = false;
    }
  }

  private async exchange(code: string): Promise<void> {
    const reply = await this.signInService.authenticate(this.userName(), code, '/', {
      ...this.grant,
      impersonateUserId: localStorage.getItem(StorageKey.impersonateUserId),
    });
    if (!reply) return;
    if (reply instanceof HttpErrorResponse || !reply.access_token) {
      return this.refuse(reply, (reply instanceof HttpErrorResponse && reply.error) || {});
    }
    this.onSignedIn();
    await this.userDataLoader.loadAfterSignIn();
  }

  private refuse(reply: unknown, refusal: Partial<TokenRefusal>): void {
    const { error, description, totalVerificationAttemptsLeft: checksLeft = 0 } = refusal;
    if (description === 'activate_child_account') return this.navigateToResetPassword(refusal);
    // Nobody has looked at the code.
    if (typeof error !== 'string') {
      this.store.dispatch(signInRefused());
      return this.messages.explain(reply);
    }

    const { validity, attemptsLeft, nextAttempt } = this.loginWithOtpService.limits();
    // Both are false when the validity is unknown.
    const isValid = onOwnClock(validity) > Date.now();
    const isExpired = onOwnClock(validity) <= Date.now();
    const isWrong = error === 'Invalid_Token' && checksLeft > 0;
    if (isWrong && isValid) return this.messages.handleErrorResponse(error, refusal);

    this.endCode();
    const isUsedUp = error === 'Reached_Max_Attempts' && isValid && checksLeft === 0;
    if (attemptsLeft === 0 && (isUsedUp || (isWrong && isExpired))) return this.block(nextAttempt);
    if (isWrong && isExpired) return this.messages.handleErrorResponse('Expired_Token');
    if (error === 'no_active_outlets') return this.messages.handleErrorResponse(error, refusal);
    this.fail(error === 'Invalid_Token' ? 'invalid_id_token' : error, refusal);
  }

  /** Mistyped and late codes are no failed attempts to sign in. */
  private fail(error: string, refusal?: Partial<TokenRefusal>): void {
    this.store.dispatch(signInRefused());
    this.messages.handleErrorResponse(error, refusal);
  }
}
