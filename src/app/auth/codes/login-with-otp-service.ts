import { DestroyRef, inject, Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { interval, map, startWith, Subscription, takeWhile } from 'rxjs';
import { onOwnClock } from '#app/core/dates/server-clock';
import { signedOut } from '#app/core/session/signed-in';
import { CODE_LIMIT_KEYS } from './limit-keys';

const minute = 60_000;

/** What the server says along with a code. Times are texts, as it sends them. */
export interface CodeLimits {
  validity?: string;
  /** Further codes that may be asked for before a wait. */
  attemptsLeft?: number;
  /** When the wait is over. */
  nextAttempt?: string;
}

/** How long to count down for a code, in whole minutes as the messages say them. */
export const countDownLength = (validity?: string): number =>
  Math.max(Math.round((onOwnClock(validity) - Date.now()) / minute) || 0, 0) * minute;

/**
 * Keeps the limits of the codes of one flow, and counts down the wait for new ones, also over a reload. The flow is
 * the sign-in, unless a page provides the service anew, with storage keys of its own (`CODE_LIMIT_KEYS`).
 */
@Service()
export class LoginWithOtpService {
  private readonly keys = inject(CODE_LIMIT_KEYS);
  private countDown?: Subscription;

  /** Until new codes may be asked for; 0 while they may. */
  readonly minutesLeft = signal(0);

  constructor() {
    inject(DestroyRef).onDestroy(() => this.countDown?.unsubscribe());
    signedOut()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.forget());
    const limits = this.limits();
    if (limits.attemptsLeft === 0) this.startOTPGenerationBlockCountDown(limits.nextAttempt);
  }

  limits(): CodeLimits {
    const read = (key: string) => localStorage.getItem(key) ?? undefined;
    return {
      validity: read(this.keys.validity),
      attemptsLeft: Number.parseInt(read(this.keys.attemptsLeft) ?? ''),
      nextAttempt: read(this.keys.nextAttempt),
    };
  }

  /** With a new code come new limits. */
  save(limits: CodeLimits): void {
    localStorage.setItem(this.keys.validity, limits.validity ?? '');
    localStorage.setItem(this.keys.attemptsLeft, String(limits.attemptsLeft ?? ''));
    localStorage.setItem(this.keys.nextAttempt, limits.nextAttempt ?? '');
    if (limits.attemptsLeft === 0) this.startOTPGenerationBlockCountDown(limits.nextAttempt);
    else this.resetCountdown();
  }

  startOTPGenerationBlockCountDown(until = ''): void {
    localStorage.setItem(this.keys.attemptsLeft, '0');
    localStorage.setItem(this.keys.nextAttempt, until);
    const start = Date.now();
    const minutes = Math.round((onOwnClock(until) - start) / minute) || 0;
    this.countDown?.unsubscribe();
    this.countDown = interval(minute)
      .pipe(
        startWith(0),
        // Not counted by ticks: a phone in a pocket has none.
        map(() => Math.max(minutes - Math.round((Date.now() - start) / minute), 0)),
        takeWhile((left) => left > 0, true),
      )
      .subscribe((left) => {
        if (!left) return this.resetCountdown();
        this.minutesLeft.set(left);
        localStorage.setItem(this.keys.countDown, String(left));
      });
  }

  resetCountdown(): void {
    this.countDown?.unsubscribe();
    this.minutesLeft.set(0);
    localStorage.removeItem(this.keys.countDown);
  }

  /** The last code has served. */
  forget(): void {
    this.resetCountdown();
    for (const key of Object.values(this.keys)) localStorage.removeItem(key);
  }
}
