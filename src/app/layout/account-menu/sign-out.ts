import { inject, Service } from '@angular/core';
import { catchError, EMPTY } from 'rxjs';
import { KavApiCustomerService } from '#app/api/devices/client';
import { AuthenticationService } from '#app/auth/index';
import { StorageKey } from '#app/core/config/storage-key';
import { NativeShell } from '#app/core/device/native-shell';
import { UnsentWork } from '#app/core/session/unsent-work';
import { selectOnline } from '#app/core/settings/selectors';
import { StoreService } from '#app/core/store/store-service';

/** Some versions of the phone app keep their push token here themselves. */
const tokenOfPhoneApp = 'devicetoken';

/** Ends the session at the user's wish, and with it the messages to this phone. */
@Service()
export class SignOut {
  private readonly authenticationService = inject(AuthenticationService);
  private readonly isNative = inject(NativeShell, { optional: true }) !== null;
  private readonly kavApiCustomerService = inject(KavApiCustomerService);
  private readonly storeService = inject(StoreService);
  private readonly unsentWork = inject(UnsentWork);

  start(): void {
    if (!this.storeService.getSelector(selectOnline)) return;
    this.unsentWork.mayLeave().subscribe((mayLeave) => mayLeave && this.leave());
  }

  private leave(): void {
    if (this.isNative) this.endPushMessages();
    void this.authenticationService.logout();
  }

  /** Before the sign-out, which takes away both the right to ask for it and the stored token. */
  private endPushMessages(): void {
    const token = localStorage.getItem(tokenOfPhoneApp) ?? localStorage.getItem(StorageKey.fcmToken);
    localStorage.removeItem(tokenOfPhoneApp);
    if (!token) return;
    this.kavApiCustomerService
      .deleteDeviceToken({ token })
      .pipe(catchError(() => EMPTY))
      .subscribe();
  }
}
