import { inject, Service } from '@angular/core';
import { AuthenticationService } from '#app/auth/index';
import { UnsentWork } from '#app/core/session/unsent-work';
import { selectOnline } from '#app/core/settings/selectors';
import { StoreService } from '#app/core/store/store-service';

/** Ends the session at the user's wish. */
@Service()
export class SignOut {
  private readonly authenticationService = inject(AuthenticationService);
  private readonly storeService = inject(StoreService);
  private readonly unsentWork = inject(UnsentWork);

  start(): void {
    if (!this.storeService.getSelector(selectOnline)) return;
    this.unsentWork
      .mayLeave('session')
      .subscribe((mayLeave) => mayLeave && void this.authenticationService.logout());
  }
}
