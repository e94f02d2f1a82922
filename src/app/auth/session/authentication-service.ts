import { HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Router, UrlTree } from '@angular/router';
import { Store } from '@ngrx/store';
import { catchError, Observable, switchMap } from 'rxjs';
import { GrantType, TokenResponse } from '#app/api/security/types';
import { signInAccepted, signInBegun } from '#app/core/auth-state/actions';
import { StorageKey } from '#app/core/config/storage-key';
import { AlertService } from '#app/core/messages/alert-service';
import { signInPage, signInPageFromHere } from '#app/core/routing/sign-in-page';
import { isSignedIn } from '#app/core/session/signed-in';
import { IdentityProvider } from '../identity-provider/identity-provider';
import { IdentityProviderClientFactory } from '../identity-provider/identity-provider-client-factory';
import { recoveryLimits } from '../password-timer/limit-keys';
import { BrowserSession } from './browser-session';
import { TokenClient } from './token-client';
import { expiryOf } from './token-storage-service';

/** Signs people out, and in with a token of the identity provider. */
@Service()
export class AuthenticationService {
  private readonly alertService = inject(AlertService);
  private readonly browserSession = inject(BrowserSession);
  private readonly identityProvider = inject(IdentityProvider);
  private readonly identityProviderClientFactory = inject(IdentityProviderClientFactory);
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly tokenClient = inject(TokenClient);

  logout(): Promise<void> {
    return this.leave('signed-out', signInPage);
  }

  /** The session ends by itself. All tabs say so at the sign-in, from which the user comes back to his page. */
  runOut(): Promise<void> {
    return this.leave('run-out', signInPageFromHere(this.router));
  }

  async logoutWithoutRedirection(): Promise<void> {
    await this.browserSession.end('signed-out');
  }

  private async leave(how: 'signed-out' | 'run-out', next: string | UrlTree): Promise<void> {
    if (!(await this.browserSession.end(how))) return;
    remove(
      StorageKey.rememberMe,
      StorageKey.authToken,
      StorageKey.authTokenExpire,
      StorageKey.idpIdToken,
      ...Object.values(recoveryLimits),
    );
    // What the last user was told is not for the next one.
    this.alertService.reset();
    void this.router.navigateByUrl(next);
    if (!this.identityProvider.isOn()) return;
    await this.browserSession.forgetReplies();
    void this.leaveIdentityProvider();
  }

  /** Exchanges the identity provider's token for the backend's own. A refusal reaches the caller too. */
  getToken(idToken: string, impersonateUserId?: string | null): Observable<TokenResponse> {
    const impersonation = impersonateUserId == null ? {} : { impersonateUserId };
    this.store.dispatch(signInBegun());
    return this.tokenClient.request({ grant_type: GrantType.IdToken, token: idToken, ...impersonation }).pipe(
      catchError(async (refusal: HttpErrorResponse) => {
        await this.refuse(refusal.status);
        throw refusal;
      }),
      switchMap(async (reply) => {
        if (reply.access_token) await this.begin(reply);
        return reply;
      }),
    );
  }

  private async begin(reply: TokenResponse): Promise<void> {
    await this.browserSession.begin();
    store(reply);
    this.store.dispatch(signInAccepted(GrantType.IdToken));
  }

  private async refuse(status: number): Promise<void> {
    if (![400, 401, 403].includes(status)) return;
    remove(StorageKey.authToken, StorageKey.refreshToken);
    // Another tab may have signed somebody in meanwhile, and only a 403 is about him.
    if (status === 403 || !isSignedIn()) await this.browserSession.end('signed-out');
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
