/*
 * Reports to the server that a tutorial was closed and stores the hide flag it answers with.
 */
import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { finalize } from 'rxjs';
import { KavApiSecurityService } from '#app/api/security/client';
import { authUserUpdateTutorialhideFlag } from '#app/core/auth-state/actions';
import { clearTutorialWithId } from './actions';

/** Whether the user is offered tutorials without having asked for one. */
@Service()
export class TutorialOffers {
  private readonly kavApiSecurityService = inject(KavApiSecurityService);
  private readonly store = inject(Store);

  /**
   * The requested id is cleared after success and failure alike. On success the flag is stored
   * first, so it already applies when the request falls away.
   */
  end(): void {
    this.kavApiSecurityService
      .updateTutorialPopup()
      .pipe(finalize(() => this.store.dispatch(clearTutorialWithId())))
      .subscribe({
        next: (isHidden) => this.store.dispatch(authUserUpdateTutorialhideFlag(isHidden)),
        error: (error: unknown) => console.warn('Tutorials stay on offer', error),
      });
  }
}
