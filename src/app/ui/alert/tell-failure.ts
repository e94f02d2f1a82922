import { MonoTypeOperatorFunction, tap } from 'rxjs';
import { AlertService } from './alert-service';

/** For what a person has asked for and sees no other message about. */
export const tellFailure = <T>(alertService: AlertService): MonoTypeOperatorFunction<T> =>
  tap({ error: () => alertService.error(null, false, 'shared.errors.request-failed') });
