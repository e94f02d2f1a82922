/*
 * Trades an ID token for the backend's own tokens and brings localStorage, the browser session and
 * the store into line with the outcome. The request is announced in the store first. A reply with
 * an access token is then stored and accepted, while a failure passes through the clean-up and is
 * thrown on to the caller.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import { GrantType, TokenResponse } from '#app/api/security/types';
import { signInAccepted, signInBegun } from '#app/core/auth-state/actions';
import { StorageKey } from '#app/core/config/storage-key';
import { signInPage } from '#app/core/routing/sign-in-page';
import { BrowserSession } from '../session/browser-session';
import { TokenClient } from '../session/token-client';
import { expiryOf } from '../session/token-storage-service';

/** Exchanges the identity provider's token for the backend's own. */
@Service()
export class IdTokenExchange {
  private readonly browserSession = inject(BrowserSession);
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly tokenClient = inject(TokenClient);

  /** A refusal reaches the caller too. */
  async getToken(token: string, impersonateUserId: string | null): Promise<TokenResponse> {
    // Null leaves the field out of the request altogether, so an ordinary sign-in sends no
    // impersonateUserId.
    const impersonation = impersonateUserId === null ? {} : { impersonateUserId };
    this.store.dispatch(signInBegun());
    const exchange = this.tokenClient.request({ grant_type: GrantType.IdToken, token, ...impersonation });
    const reply = await firstValueFrom(exchange).catch(async (refusal: HttpErrorResponse) => {
      await this.refuse(refusal.status);
      throw refusal;
    });
    // A reply without an access token is returned as it is, with nothing stored and no
    // signInAccepted.
    if (reply.access_token) await this.begin(reply);
    return reply;
  }

  private async begin(reply: TokenResponse): Promise<void> {
    await this.browserSession.begin();
    localStorage.setItem(StorageKey.authToken, reply.access_token);
    // The empty string overwrites a refresh token that an earlier session may have left.
    localStorage.setItem(StorageKey.refreshToken, reply.refresh_token ?? '');
    localStorage.setItem(StorageKey.authTokenExpire, String(expiryOf(reply)));
    localStorage.setItem(StorageKey.bearerToken, JSON.stringify(reply));
    // Dispatched last, so whoever reacts to it finds all four entries written.
    this.store.dispatch(signInAccepted(GrantType.IdToken));
  }

  private async refuse(status: number): Promise<void> {
    // A 503, for example, stops here: the tokens stay and no navigation starts.
    if (![400, 401, 403].includes(status)) return;
    for (const key of [StorageKey.authToken, StorageKey.refreshToken]) localStorage.removeItem(key);
    // With another status the session of another tab goes on, and what waits for the last user stays.
    if (status === 403) await this.browserSession.end('signed-out');
    void this.router.navigateByUrl(signInPage);
  }
}
