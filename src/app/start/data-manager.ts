import { HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { firstValueFrom, map } from 'rxjs';
import { KavApiSecurityService } from '#app/api/security/client';
import type { CurrentUserReply } from '#app/api/security/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { StorageKey } from '#app/core/config/storage-key';
import { LoadFailureService } from '#app/core/load-failure/load-failure-service';
import { InitDataManagerService } from '#app/core/session/init-data-manager';
import { Session } from '#app/core/session/session';
import { settingsStoreError, settingsStoreFetched, settingsStorePending } from '#app/core/settings/actions';

const notBuilt = () => {
  throw new Error('The data of single user types is not loaded yet');
};

/** Loads what every page of a signed-in user needs: the user and the store settings. */
@Service({ autoProvided: false })
export class DataManager extends InitDataManagerService {
  private readonly actions$ = inject(Actions);
  private readonly kavApiSecurityService = inject(KavApiSecurityService);
  private readonly loadFailure = inject(LoadFailureService);
  private readonly router = inject(Router);
  private readonly session = inject(Session);
  private readonly store = inject(Store);

  async initWorker(navigate = false, switchOutlet = false): Promise<void> {
    if (!localStorage.getItem(StorageKey.bearerToken)) return;
    try {
      // A record without an access token opens no page, yet the guards take it for a sign-in.
      if (!this.session.isAuthenticated()) return await this.refuse();
      const reply = await firstValueFrom(this.kavApiSecurityService.getCurrentUser());
      if (reply.user.contact?.isMigratedUser) {
        await this.router.navigateByUrl('/ovaro-migration-error-screen');
      } else {
        await this.setDataAfterLogin(reply, navigate);
      }
    } catch (error) {
      if (error instanceof HttpErrorResponse && error.status === 403) return this.refuse();
      // A session that could not be renewed has ended already.
      if (!this.session.isAuthenticated()) return;
      this.loadFailure.offerRetry(() => void this.initWorker(navigate, switchOutlet));
    }
  }

  readonly getCustomerData = notBuilt;
  readonly getDistributorData = notBuilt;
  readonly toOnline = notBuilt;
  readonly cacheDelete = notBuilt;

  private async setDataAfterLogin(reply: CurrentUserReply, navigate: boolean): Promise<void> {
    const { user, homePageUrl } = reply;
    this.store.dispatch(authUserLoginSuccess(reply));
    localStorage.setItem(StorageKey.outletExternalId, user.outlet?.outerId ?? '');
    localStorage.setItem(StorageKey.userType, user.userType);
    await this.loadStoreSettings();
    if (navigate) await this.router.navigateByUrl(homePageUrl);
  }

  private async loadStoreSettings(): Promise<void> {
    const answer = firstValueFrom(
      this.actions$.pipe(
        ofType(settingsStoreFetched, settingsStoreError),
        map(({ type }) => type),
      ),
    );
    this.store.dispatch(settingsStorePending());
    if ((await answer) === settingsStoreError.type) throw new Error('The store settings have not arrived');
  }

  private async refuse(): Promise<void> {
    for (const key of [
      StorageKey.authToken,
      StorageKey.fcmToken,
      StorageKey.userId,
      StorageKey.refreshToken,
      StorageKey.bearerToken,
    ]) {
      localStorage.removeItem(key);
    }
    await this.router.navigateByUrl('/account/sign-in');
  }
}
