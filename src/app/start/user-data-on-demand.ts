import { inject, Injector, Service } from '@angular/core';
import { LoadFailureService } from '#app/core/load-failure/load-failure-service';
import { isSignedIn } from '#app/core/session/signed-in';
import { UserDataLoader } from '#app/core/session/user-data-loader';

/** What loads a user's data comes with the frame of signed-in users. Visitors do without. */
@Service({ autoProvided: false })
export class UserDataOnDemand extends UserDataLoader {
  private readonly injector = inject(Injector);
  private readonly loadFailure = inject(LoadFailureService);

  loadUser(): Promise<void> {
    return this.withLoader((loader) => loader.loadUser());
  }

  loadAfterSignIn(): Promise<void> {
    return this.withLoader((loader) => loader.loadAfterSignIn());
  }

  loadOutlet(): Promise<void> {
    return this.withLoader((loader) => loader.loadOutlet());
  }

  toOnline(): void {
    void this.withLoader((loader) => loader.toOnline());
  }

  private async withLoader(load: (loader: UserDataLoader) => Promise<void> | void): Promise<void> {
    if (!isSignedIn()) return;
    const code = await this.loadFailure
      .load(() => import('./signed-in-loader'))
      .catch(() => {
        this.loadFailure.offerReload();
        void this.loadFailure.tryAlone();
      });
    if (code) await load(this.injector.get(code.SignedInLoader));
  }
}
