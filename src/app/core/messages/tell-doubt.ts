import type { Patience } from '#app/api/lost-answer';
import { AlertService } from './alert-service';

const key = 'shared.errors.not-known-yet';

/** For a change whose answer was lost: whoever waits learns that it may still arrive, so that he does not repeat it. */
export const tellDoubt = (alertService: AlertService): Patience => ({
  begin: () => alertService.error(null, true, key),
  end: () => alertService.withdraw(key),
});
