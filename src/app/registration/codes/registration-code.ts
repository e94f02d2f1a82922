import { inject, Provider, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { filter } from 'rxjs';
import type { RegistrationReply } from '#app/api/registration/types';
import { CODE_LIMIT_KEYS, countDownLength, LoginWithOtpService } from '#app/auth/index';
import { AnalyticService } from '#app/core/analytics/index';
import { StorageKey } from '#app/core/config/storage-key';
import { onOwnClock } from '#app/core/dates/server-clock';
import { injectCodeTexts } from '#app/core/language/texts';
import { AlertService } from '#app/core/messages/alert-service';
import { fromOtherTabs } from '#app/core/storage/other-tabs';
import { FormRequest } from '../form-request';
import type { KeptRegistration } from './kept-registration';

/** Both registrations keep the limits of their codes under these keys: a page provides them along with its flow. */
export const registrationCodeLimits: Provider[] = [
  LoginWithOtpService,
  {
    provide: CODE_LIMIT_KEYS,
    useValue: {
      validity: 'registrationOtpValidity',
      attemptsLeft: 'registrationOtpGenerationAttemptsLeft',
      nextAttempt: 'registrationNextPossibleGenerationAttempt',
      countDown: 'countDownduration',
    },
  },
];

/** Translation keys by the server's codes. */
export type RefusalTexts = Partial<Record<string, string>>;

/** What becomes of the code that a new customer gets, and of the server's refusals on the way to an account. */
export abstract class RegistrationCode {
  private readonly codeLimits = inject(LoginWithOtpService);
  private readonly codeTextOf = injectCodeTexts();
  protected readonly alertService = inject(AlertService);
  protected readonly analyticService = inject(AnalyticService);
  protected readonly request = new FormRequest();

  /** The form that the analytics name with a refusal. */
  protected abstract readonly formName: string;

  protected abstract readonly kept: KeptRegistration<{ codeEnd: number | null }>;

  readonly isBusy = this.request.isBusy;
  /** When the count-down of the last code ends; null once only a new one helps. */
  readonly codeEnd = signal<number | null>(null);

  constructor() {
    const router = inject(Router);
    // Asked for anew, the page asks whether whoever has signed in beside it makes way, as it does at its start.
    fromOtherTabs(StorageKey.bearerToken)
      .pipe(
        filter(({ newValue }) => newValue !== null),
        takeUntilDestroyed(),
      )
      .subscribe(() => void router.navigateByUrl(router.url));
  }

  abstract verify(code: string): Promise<void>;
  abstract sendCode(): Promise<void>;

  /** Where the words for one of the server's codes may stand; the first key with a text counts. */
  protected abstract textsFor(error: string): string[];

  /** A code is on its way. */
  protected accept(reply: RegistrationReply, length = countDownLength(reply.otpValidity)): void {
    this.codeLimits.save({
      validity: reply.otpValidity,
      attemptsLeft: reply.totalGenerationAttemptsLeft,
      nextAttempt: reply.nextPossibleGenerationAttempt,
    });
    this.codeEnd.set(Date.now() + length);
  }

  /** Whether another one would be wasted: the last one was sent for the same, and still holds. */
  protected hasCodeFor(customer: object, last: object): boolean {
    return (this.codeEnd() ?? 0) > Date.now() && JSON.stringify(customer) === JSON.stringify(last);
  }

  protected forgetCode(): void {
    this.codeLimits.forget();
    this.codeEnd.set(null);
  }

  protected refuseCode(reply: RegistrationReply): void {
    const { totalVerificationAttemptsLeft: attemptsLeft = 0 } = reply;
    const error = errorOf(reply);
    const isCodeWrong = error === 'InvalidToken' || error === 'verify_token_exceeded';
    if (!isCodeWrong || reply.remainingSecondsWaitingForNextRegistration) return this.explain(reply);

    const limits = this.codeLimits.limits();
    const isExpired = onOwnClock(limits.validity) <= Date.now();
    if (error === 'InvalidToken' && attemptsLeft > 0 && !isExpired) {
      return this.tell('account.simplified-customer-self-registration.errors.sms-invalid-token', {
        count: attemptsLeft,
      });
    }
    this.endCode();
    if (limits.attemptsLeft === 0) this.block(limits.nextAttempt);
    else this.tell('account.activate.errors.sms-token-expiry');
  }

  /** Says why the server has refused. `ownTexts` are those of a request that words a refusal otherwise. */
  protected explain(reply: RegistrationReply, ownTexts: RefusalTexts = {}): void {
    const error = errorOf(reply);
    if (error === 'resend_token_exceeded') {
      return this.block(reply.nextPossibleGenerationAttempt ?? this.codeLimits.limits().nextAttempt);
    }
    const minutes = Math.max(Math.ceil((reply.remainingSecondsWaitingForNextRegistration ?? 0) / 60), 1);
    const keys = error ? [ownTexts[error] ?? [], this.textsFor(error)].flat() : [];
    const otherwise = this.codeTextOf('shared.errors.request-failed', '');
    this.say(keys.reduceRight((lesser, key) => this.codeTextOf(key, lesser, { count: minutes }), otherwise));
  }

  private endCode(): void {
    this.codeEnd.set(null);
    this.kept.endCode();
  }

  /** No new code until then. The pages say so themselves. */
  private block(nextAttempt: string | undefined): void {
    this.endCode();
    this.codeLimits.startOTPGenerationBlockCountDown(nextAttempt);
    if (!this.codeLimits.minutesLeft()) this.tell('account.activate.resend_token_not_enough_time');
  }

  protected tell(key: string, figures: object = {}): void {
    this.say(this.codeTextOf(key, '', figures));
  }

  private say(text: string): void {
    this.alertService.error(text);
    this.analyticService.sendFormValidationsErrorInfo(text, this.formName);
  }
}

/** The first decides. Some replies list the codes, others name them by field. */
export const errorOf = ({ errors }: RegistrationReply): string | undefined => Object.values(errors ?? {})[0];
