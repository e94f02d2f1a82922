import { HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { Observable, tap } from 'rxjs';
import { GrantType, TokenResponse } from '#app/api/security/types';
import { authUserLogout } from '#app/core/auth-state/actions';
import { StorageKey } from '#app/core/config/storage-key';
import { IdentityProvider } from '../identity-provider/identity-provider';
import { IdentityProviderClientFactory } from '../identity-provider/identity-provider-client-factory';
import { recoveryLimits } from '../password-timer/limit-keys';
import { TokenClient } from './token-client';
import { AuthenticationTokenStorageService, expiryOf } from './token-storage-service';
import { UserData } from './user-data';

const signInPage = '/account/sign-in';

/** Ends the session, and begins one with a token of the identity provider. */
@Service()
export class AuthenticationService {
  private readonly identityProvider = inject(IdentityProvider);
  private readonly identityProviderClientFactory = inject(IdentityProviderClientFactory);
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly tokenClient = inject(TokenClient);
  private readonly tokenStorage = inject(AuthenticationTokenStorageService);
  private readonly userData = inject(UserData);

  logout(keepRememberMe = false): void {
    if (!keepRememberMe) localStorage.removeItem(StorageKey.rememberMe);
    remove(StorageKey.authToken, StorageKey.idpIdToken, ...Object.values(recoveryLimits));
    this.logoutWithoutRedirection();
    void this.router.navigateByUrl(signInPage);
    if (this.identityProvider.isOn()) void this.leaveIdentityProvider();
  }

  logoutWithoutRedirection(): void {
    this.tokenStorage.clear();
    remove(StorageKey.refreshToken);
    this.userData.forget();
    this.store.dispatch(authUserLogout());
  }

  /** Exchanges the identity provider's token for the backend's own. A refusal reaches the caller too. */
  getToken(idToken: string, impersonateUserId?: string | null): Observable<TokenResponse> {
    const impersonation = impersonateUserId == null ? {} : { impersonateUserId };
    return this.tokenClient.signIn({ grant_type: GrantType.IdToken, token: idToken, ...impersonation }).pipe(
      tap({
        next: (reply) => reply.access_token && store(reply),
        error: ({ status }: HttpErrorResponse) => this.refuse(status),
      }),
    );
  }

  private refuse(status: number): void {
    if (![400, 401, 403].includes(status)) return;
    if (status === 403) remove(StorageKey.bearerToken);
    remove(StorageKey.authToken, StorageKey.refreshToken);
    // Afterwards nobody could tell whose data it is, and the next user would inherit it.
    this.userData.forget();
    void this.router.navigateByUrl(signInPage);
  }

  /** The provider ends its own session and sends the browser back to "/". */
  private async leaveIdentityProvider(): Promise<void> {
    const client = await this.identityProviderClientFactory.create();
    await client?.logoutRedirect();
  }
}

const remove = (...keys: string[]): void => keys.forEach((key) => localStorage.removeItem(key));

function store(reply: TokenResponse): void {
  localStorage.setItem(StorageKey.authToken, reply.access_token);
  localStorage.setItem(StorageKey.refreshToken, reply.refresh_token ?? '');
  localStorage.setItem(StorageKey.authTokenExpire, String(expiryOf(reply)));
  localStorage.setItem(StorageKey.bearerToken, JSON.stringify(reply));
}
