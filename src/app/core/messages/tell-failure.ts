import { MonoTypeOperatorFunction, tap } from 'rxjs';
import { AlertService } from './alert-service';

const key = 'shared.errors.request-failed';

/** For what a person has asked for and sees no other message about. The next attempt takes the message away. */
export const tellFailure = <T>(alertService: AlertService): MonoTypeOperatorFunction<T> =>
  tap({
    subscribe: () => alertService.withdraw(key),
    error: () => alertService.error(null, false, key),
  });
