import type { Patience } from '#app/api/lost-answer';
import { AlertService } from './alert-service';

const key = 'shared.errors.not-known-yet';

/**
 * For a change whose answer was lost: whoever waits learns that it may still arrive, so that he does not repeat it.
 * `about` names the order or product that is changed.
 */
export const tellDoubt = (alertService: AlertService, about?: string): Patience => ({
  begin: () => alertService.error(null, true, key, undefined, about),
  end: () => alertService.withdraw(key, about),
});
