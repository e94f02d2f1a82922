/*
 * Signs the user out in two guarded steps: the network must be there, and `UnsentWork` must agree
 * that the session may be left.
 */
import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { AuthenticationService } from '#app/auth/index';
import { UnsentWork } from '#app/core/session/unsent-work';
import { selectOnline } from '#app/core/settings/selectors';

/** Ends the session at the user's wish. */
@Service()
export class SignOut {
  private readonly authenticationService = inject(AuthenticationService);
  private readonly isOnline = inject(Store).selectSignal(selectOnline);
  private readonly unsentWork = inject(UnsentWork);

  start(): void {
    // Without the network nothing happens at all, and the user is not even asked about unsent
    // work.
    if (!this.isOnline()) return;
    this.unsentWork
      .mayLeave('session')
      .subscribe((mayLeave) => mayLeave && void this.authenticationService.logout());
  }
}
