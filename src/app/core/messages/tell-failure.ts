import { HttpErrorResponse } from '@angular/common/http';
import { type MonoTypeOperatorFunction, tap } from 'rxjs';
import { isForbidden } from '#app/api/lost-answer';
import { forItsUser } from '#app/core/session/kept-work';
import { hasRunOut } from '#app/core/session/run-out';
import { AlertService } from './alert-service';

const key = 'shared.errors.request-failed';

/** The sign-in page says that the session is over, and a dialog that the password has expired. */
const isToldElsewhere = (error: unknown): boolean =>
  error instanceof HttpErrorResponse && (error.status === 409 || (error.status === 401 && hasRunOut()));

/** Asks for another try only where it may help. `about` names the order or product that has failed. */
export function sayFailed(alertService: AlertService, error?: unknown, about?: string): void {
  // Work that was given up names the failure behind that.
  const { cause: reason = error } = (error ?? {}) as { cause?: unknown };
  if (isToldElsewhere(reason)) return;
  alertService.say('error', isForbidden(reason) ? 'shared.errors.not-permitted' : key, { about });
}

/**
 * Says that something has failed for which a person has asked. The next attempt takes the message away. What becomes of
 * an order or product is for that person alone: where he has signed out, no answer comes.
 */
export function tellFailure<T>(alertService: AlertService, about?: string): MonoTypeOperatorFunction<T> {
  const tell = tap<T>({
    subscribe: () => alertService.withdraw(key, about),
    error: (error) => sayFailed(alertService, error, about),
  });
  return (request) => (about ? request.pipe(forItsUser(), tell) : request.pipe(tell));
}
