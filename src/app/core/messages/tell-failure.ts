import { MonoTypeOperatorFunction, tap } from 'rxjs';
import { isForbidden } from '#app/api/lost-answer';
import { isAfterSession } from '#app/core/session/run-out';
import { AlertService } from './alert-service';

const key = 'shared.errors.request-failed';

/** Asks for another try only where it may help. */
export function sayFailed(alertService: AlertService, error?: unknown): void {
  // Work that was given up names the failure behind that.
  const { cause: reason = error } = (error ?? {}) as { cause?: unknown };
  if (isAfterSession(reason)) return;
  alertService.error(null, false, isForbidden(reason) ? 'shared.errors.not-permitted' : key);
}

/** Says that something has failed for which a person has asked. The next attempt takes the message away. */
export const tellFailure = <T>(alertService: AlertService): MonoTypeOperatorFunction<T> =>
  tap({
    subscribe: () => alertService.withdraw(key),
    error: (error) => sayFailed(alertService, error),
  });
