/*
 * Handles both halves of the redirect sign-in on one page. When created it covers the page and
 * asks the client whether the browser has come back with an answer. Without one it sends the
 * browser to the provider; with one it exchanges the ID token, loads the user and uncovers the
 * page. A refused exchange ends on the sign-in page with a message, while other failures end at
 * /login-failed.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import type { TokenRefusal } from '#app/api/security/types';
import { signInRefused } from '#app/core/auth-state/actions';
import { StorageKey } from '#app/core/config/storage-key';
import { coverPage } from '#app/core/loader/cover-page';
import { UserDataLoader } from '#app/core/session/user-data-loader';
import { SignInMessages } from '../sign-in/sign-in-messages';
import { IdTokenExchange } from './id-token-exchange';
import { IdentityProvider } from './identity-provider';
import { IdentityProviderClientFactory } from './identity-provider-client-factory';

/** Leads to the identity provider, which sends the browser back here with its answer. */
@Component({ selector: 'kav-sign-in-oidc', template: '' })
export class SignInOidcComponent {
  private readonly clientFactory = inject(IdentityProviderClientFactory);
  private readonly exchange = inject(IdTokenExchange);
  private readonly identityProvider = inject(IdentityProvider);
  private readonly messages = inject(SignInMessages);
  private readonly userDataLoader = inject(UserDataLoader);
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly uncoverPage = coverPage();

  constructor() {
    void this.signIn();
  }

  private async signIn(): Promise<void> {
    try {
      const client = await this.clientFactory.create();
      if (!client) throw new Error('The identity provider is switched off');
      // With false, MSAL takes the answer on this page instead of first returning to the one where
      // the login began. The result is null when the address holds no answer.
      const answer = await client.handleRedirectPromise({ navigateToLoginRequestUrl: false });
      // The await keeps errors from kavLogin inside this try: if loading the user fails, the catch
      // below still leads to /login-failed.
      if (answer) return await this.kavLogin(answer.idToken);
      // The provider sends a user whom it knows straight back, also one whom the backend does not know.
      const prompt = this.identityProvider.hasUnknownUser ? 'login' : undefined;
      // The prompt "login" makes the provider ask for credentials even if it still has a session
      // for the user.
      await client.loginRedirect({ scopes: [], prompt });
    } catch (error) {
      console.error(error);
      await this.router.navigateByUrl('/login-failed');
    }
  }

  private async kavLogin(idToken: string): Promise<void> {
    const impersonateUserId = localStorage.getItem(StorageKey.impersonateUserId);
    try {
      await this.exchange.getToken(idToken, impersonateUserId);
    } catch (refusal) {
      return this.handleErrorResponse(refusal as HttpErrorResponse);
    }
    // Stands outside the try, so a failure here is not mistaken for a refused token.
    await this.userDataLoader.loadAfterSignIn();
    this.uncoverPage();
  }

  private async handleErrorResponse(failure: HttpErrorResponse): Promise<void> {
    this.store.dispatch(signInRefused());
    // The body may be null, for example when no reply came, hence the optional access below.
    const refusal = failure.error as Partial<TokenRefusal> | null;
    // Written on every failure, so one for another reason takes back an earlier "unknown_user".
    this.identityProvider.hasUnknownUser = refusal?.error === 'unknown_user';
    // The navigation clears the strip, so the message comes after it.
    await this.router.navigateByUrl('/account/sign-in');
    this.messages.explain(failure);
  }
}
