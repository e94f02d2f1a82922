/*
 * Decides whether the hint about the app is shown, and remembers that it was closed. `stands`
 * joins a condition fixed at creation, the closing kept in session storage and the flag on the
 * user. `endForThisVisit` changes only the browser's side, while `endForEver` does the same and
 * then tells the server.
 */
import { computed, inject, Service, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { catchError, EMPTY } from 'rxjs';
import { KavApiSecurityService } from '#app/api/security/client';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { NativeShell } from '#app/core/device/native-shell';
import { FeaturesService } from '#app/core/features/features-service';

/** Whether the user is still told of the app. */
@Service()
export class AppDownloadOffer {
  private readonly kavApiSecurityService = inject(KavApiSecurityService);
  /**
   * Read once at creation: the feature must be on, and no native shell may be provided, which
   * means the user is not in the app already.
   */
  private readonly isOffered =
    inject(FeaturesService).AppDownloadPopup && !inject(NativeShell, { optional: true });
  private readonly user = inject(Store).selectSignal(selectAuthUser);
  private readonly isClosed = signal(sessionStorage.getItem(StorageKey.popUpclose) === 'true');

  /**
   * Without a user the flag is undefined, so the offer stands for visitors who are not signed in
   * too.
   */
  readonly stands = computed(() => this.isOffered && !this.isClosed() && !this.user()?.appDownloadPopup);

  endForThisVisit(): void {
    this.isClosed.set(true);
    sessionStorage.setItem(StorageKey.popUpclose, 'true');
  }

  endForEver(): void {
    // Closing comes first, so the hint goes at once, whatever the server answers and even if there
    // is no user to save the flag for.
    this.endForThisVisit();
    const user = this.user();
    if (!user) return;
    this.kavApiSecurityService
      .updateflag({ flag: true, body: user })
      // It stays away for this visit, and asks again at the next.
      .pipe(catchError(() => EMPTY))
      .subscribe();
  }
}
