import { HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Router, UrlTree } from '@angular/router';
import { Store } from '@ngrx/store';
import { catchError, EMPTY, lastValueFrom, Observable, tap, timeout } from 'rxjs';
import { ClearCacheService } from '#app/api/cache/clear-cache-service';
import { allReplies } from '#app/api/cache/data-groups';
import { KavApiCustomerService } from '#app/api/devices/client';
import { KavApiSecurityService } from '#app/api/security/client';
import { GrantType, TokenResponse } from '#app/api/security/types';
import { authUserLogout, signInAccepted, signInBegun } from '#app/core/auth-state/actions';
import { StorageKey } from '#app/core/config/storage-key';
import { AlertService } from '#app/core/messages/alert-service';
import { signInPage, signInPageFromHere } from '#app/core/routing/sign-in-page';
import { noteRunOut } from '#app/core/session/run-out';
import { IdentityProvider } from '../identity-provider/identity-provider';
import { IdentityProviderClientFactory } from '../identity-provider/identity-provider-client-factory';
import { recoveryLimits } from '../password-timer/limit-keys';
import { TokenClient } from './token-client';
import { AuthenticationTokenStorageService, expiryOf } from './token-storage-service';
import { UserData } from './user-data';

const longestSignOut = 2000;
/** Some versions of the phone app keep their push token here themselves. */
const tokenOfPhoneApp = 'devicetoken';

/** Ends the session, and begins one with a token of the identity provider. */
@Service()
export class AuthenticationService {
  private readonly alertService = inject(AlertService);
  private readonly clearCache = inject(ClearCacheService);
  private readonly identityProvider = inject(IdentityProvider);
  private readonly identityProviderClientFactory = inject(IdentityProviderClientFactory);
  private readonly kavApiCustomerService = inject(KavApiCustomerService);
  private readonly kavApiSecurityService = inject(KavApiSecurityService);
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly tokenClient = inject(TokenClient);
  private readonly tokenStorage = inject(AuthenticationTokenStorageService);
  private readonly userData = inject(UserData);

  private signOut?: Promise<void>;

  isEnding(): boolean {
    return this.signOut !== undefined;
  }

  /** The user or a refused request may ask for it again while it is under way: it stays one. */
  logout(keepRememberMe = false): Promise<void> {
    if (!this.signOut) remove(StorageKey.sessionRunOut);
    return this.endOnce(signInPage, keepRememberMe);
  }

  /** The session ends by itself. All tabs say so at the sign-in, from which the user comes back to his page. */
  runOut(): Promise<void> {
    noteRunOut();
    return this.endOnce(signInPageFromHere(this.router));
  }

  logoutWithoutRedirection(): void {
    // Once the token has gone, the other tabs open the sign-in form, which reads the password at once.
    remove(StorageKey.password);
    this.tokenStorage.clear();
    remove(StorageKey.refreshToken);
    this.userData.forget();
    this.store.dispatch(authUserLogout());
    void this.forgetReplies();
  }

  /** Ends the session on the server, and before it the messages to this phone: both need the token. */
  async revoke(): Promise<void> {
    if (!this.tokenStorage.getToken()?.access_token) return;
    const token = takePushToken();
    if (token) await inTime(this.kavApiCustomerService.deleteDeviceToken({ token }));
    await inTime(this.kavApiSecurityService.signOut());
  }

  private endOnce(next: string | UrlTree, keepRememberMe = false): Promise<void> {
    return (this.signOut ??= this.end(next, keepRememberMe).finally(() => (this.signOut = undefined)));
  }

  private async end(next: string | UrlTree, keepRememberMe: boolean): Promise<void> {
    // Who closes the page meanwhile has signed out all the same.
    const leave = () => this.logoutWithoutRedirection();
    addEventListener('pagehide', leave);
    await this.revoke();
    removeEventListener('pagehide', leave);
    if (!keepRememberMe) localStorage.removeItem(StorageKey.rememberMe);
    remove(
      StorageKey.authToken,
      StorageKey.authTokenExpire,
      StorageKey.idpIdToken,
      ...Object.values(recoveryLimits),
    );
    this.logoutWithoutRedirection();
    // What the last user was told is not for the next one.
    this.alertService.reset();
    void this.router.navigateByUrl(next);
    if (!this.identityProvider.isOn()) return;
    await this.forgetReplies();
    void this.leaveIdentityProvider();
  }

  /** The background worker keeps what the server said about the user: the record, the cart, the orders. */
  private forgetReplies(): Promise<void> {
    return this.clearCache.deleteCacheByAPIUrl(allReplies);
  }

  /** Exchanges the identity provider's token for the backend's own. A refusal reaches the caller too. */
  getToken(idToken: string, impersonateUserId?: string | null): Observable<TokenResponse> {
    const impersonation = impersonateUserId == null ? {} : { impersonateUserId };
    this.store.dispatch(signInBegun());
    return this.tokenClient.signIn({ grant_type: GrantType.IdToken, token: idToken, ...impersonation }).pipe(
      tap({
        next: (reply) => {
          if (!reply.access_token) return;
          store(reply);
          this.store.dispatch(signInAccepted(GrantType.IdToken));
        },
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

/** Nobody is held back by the server. */
const inTime = (request: Observable<unknown>): Promise<unknown> =>
  lastValueFrom(
    request.pipe(
      timeout(longestSignOut),
      catchError(() => EMPTY),
    ),
    { defaultValue: null },
  );

/** Under which the server sends messages to this phone. */
function takePushToken(): string | null {
  const token = localStorage.getItem(tokenOfPhoneApp) ?? localStorage.getItem(StorageKey.fcmToken);
  remove(tokenOfPhoneApp, StorageKey.fcmToken);
  return token;
}

const remove = (...keys: string[]): void => keys.forEach((key) => localStorage.removeItem(key));

function store(reply: TokenResponse): void {
  localStorage.setItem(StorageKey.authToken, reply.access_token);
  localStorage.setItem(StorageKey.refreshToken, reply.refresh_token ?? '');
  localStorage.setItem(StorageKey.authTokenExpire, String(expiryOf(reply)));
  localStorage.setItem(StorageKey.bearerToken, JSON.stringify(reply));
}
