import type { Patience } from '#app/api/lost-answer';
import { AlertService } from './alert-service';

export const notKnownYet = 'shared.errors.not-known-yet';

/**
 * For a change whose answer was lost: whoever waits learns that it may still arrive, so that he does not repeat it. `text`
 * says it in other words.
 */
export const tellDoubt = (alertService: AlertService, text?: string): Patience => ({
  begin: () => alertService.error(text ?? null, true, text ? undefined : notKnownYet),
  end: () => alertService.withdraw(text ?? notKnownYet),
});
