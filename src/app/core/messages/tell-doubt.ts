import type { Patience } from '#app/api/lost-answer';
import { watchOwner } from '#app/core/session/kept-work';
import { AlertService } from './alert-service';

const key = 'shared.errors.not-known-yet';

/**
 * For a change whose answer was lost: whoever waits learns that it may still arrive, so that he does not repeat it.
 * `about` names the order or product that is changed, of which only the present user hears: ask for it with each change.
 */
export function tellDoubt(alertService: AlertService, about?: string): Patience {
  const hasSignedOut = watchOwner();
  return {
    begin: () => {
      if (!about || !hasSignedOut()) alertService.say('error', key, { about, isKept: true });
    },
    end: () => alertService.withdraw(key, about),
  };
}
