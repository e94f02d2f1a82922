import { MonoTypeOperatorFunction, tap } from 'rxjs';
import { isForbidden } from '#app/api/lost-answer';
import { watchOwner } from '#app/core/session/kept-work';
import { isAfterSession } from '#app/core/session/run-out';
import { AlertService } from './alert-service';

const key = 'shared.errors.request-failed';

/** Asks for another try only where it may help. `about` names the order or product that has failed. */
export function sayFailed(alertService: AlertService, error?: unknown, about?: string): void {
  // Work that was given up names the failure behind that.
  const { cause: reason = error } = (error ?? {}) as { cause?: unknown };
  if (isAfterSession(reason)) return;
  alertService.error(
    null,
    false,
    isForbidden(reason) ? 'shared.errors.not-permitted' : key,
    undefined,
    about,
  );
}

/**
 * Says that something has failed for which a person has asked. The next attempt takes the message away. Of an order or
 * product only its own user hears: another one may have signed in by then.
 */
export function tellFailure<T>(alertService: AlertService, about?: string): MonoTypeOperatorFunction<T> {
  let hasSignedOut = () => false;
  return tap({
    subscribe: () => {
      hasSignedOut = watchOwner();
      alertService.withdraw(key, about);
    },
    error: (error) => {
      if (!about || !hasSignedOut()) sayFailed(alertService, error, about);
    },
  });
}
