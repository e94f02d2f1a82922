import { Location } from '@angular/common';
import { HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import {
  catchError,
  defer,
  filter,
  first,
  firstValueFrom,
  Observable,
  of,
  race,
  Subscription,
  switchMap,
  take,
  tap,
  timeout,
  timer,
} from 'rxjs';
import { KavApiSecurityTokensService } from '#app/api/security/client';
import {
  GrantType,
  OtpGenerationResponse,
  TokenResponse,
  TwoFactorReply,
  TwoFactorRequest,
} from '#app/api/security/types';
import { signInAccepted, signInBegun } from '#app/core/auth-state/actions';
import { selectAuthData } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { FeaturesService } from '#app/core/features/features-service';
import { AlertService } from '#app/core/messages/alert-service';
import { watchPage } from '#app/core/router-state/left-page';
import { pageAfterSignIn, signInPageFromHere } from '#app/core/routing/sign-in-page';
import { withBrowserLock } from '#app/core/storage/browser-lock';
import { fromOtherTabs } from '#app/core/storage/other-tabs';
import { BrowserSession } from './browser-session';
import { TokenClient, TokenForm } from './token-client';
import { AuthenticationTokenStorageService } from './token-storage-service';

const renewalLimit = 30_000;
/** A lock that no other tab holds comes within so many milliseconds. */
const freeLock = 20;

/** What another tab has stored arrives here a moment after its lock is free. */
const newsOfOtherTab = (): Observable<unknown> =>
  race(fromOtherTabs(StorageKey.bearerToken).pipe(first()), timer(1000));

export interface SignInOptions {
  /** The user as whom an administrator signs in. */
  impersonateUserId?: string | null;
  /** The code was sent to the phone number that stands for the user name. */
  isSmsToken?: boolean;
  /** The token comes from an outside system. */
  isExternal?: boolean;
  /** The code completes a sign-in with a password. */
  loginRequestType?: 'LoginRequestForTwoFA';
  /** The user decides before the tokens take the place of a running session. */
  mayBegin?: (tokens: TokenResponse) => Promise<boolean>;
}

/** Turns credentials into tokens, and renews them. */
@Service()
export class SignInService {
  private readonly alertService = inject(AlertService);
  private readonly browserSession = inject(BrowserSession);
  private readonly letsAdministratorsSkipCode = injectCountryRules().letsAdministratorsSkipCode;
  private readonly featuresService = inject(FeaturesService);
  private readonly kavApiSecurityTokensService = inject(KavApiSecurityTokensService);
  private readonly location = inject(Location);
  private readonly router = inject(Router);
  private readonly store = inject(Store);
  private readonly tokenClient = inject(TokenClient);
  private readonly tokenStorage = inject(AuthenticationTokenStorageService);

  private homeNavigation?: Subscription;

  /** Whose password was tried last: the one to change if it has expired. */
  lastUserName = '';

  /**
   * Never rejects: a refusal is a result too. After a success the caller starts the loading of the user. Whoever
   * has left the page meanwhile, or has a full browser, is not signed in by it, and the caller gets nothing.
   */
  async authenticate(
    userName: string | null,
    passwordOrToken: string,
    redirectUrl: string,
    options: SignInOptions = {},
  ): Promise<TokenResponse | HttpErrorResponse | null> {
    const isPageLeft = watchPage(this.router);
    this.lastUserName = (!options.isSmsToken && !options.isExternal && userName) || '';
    const form = this.signInForm(userName, passwordOrToken, redirectUrl, options);
    // A second factor ends what the password has begun.
    if (form.grant_type !== GrantType.TwoFactorAuthentication) this.store.dispatch(signInBegun());
    const reply = await firstValueFrom(
      this.tokenClient.request(form).pipe(catchError((refusal: HttpErrorResponse) => of(refusal))),
    );
    if (isPageLeft()) return null;
    if (reply instanceof HttpErrorResponse || !reply.access_token) return reply;
    if (options.mayBegin && !(await options.mayBegin(reply))) return reply;
    try {
      await this.browserSession.begin();
      this.tokenStorage.updateToken(reply);
    } catch {
      this.tokenStorage.clear();
      this.alertService.say('error', 'account.login.errors-messages.no_room');
      return null;
    }
    this.store.dispatch(signInAccepted(form.grant_type));
    this.getHomePageURL(redirectUrl);
    return reply;
  }

  isAuthenticated(): boolean {
    return Boolean(this.tokenStorage.getToken()?.access_token);
  }

  /** Goes to the user's home page once the user has been loaded, unless another page was asked for. */
  getHomePageURL(redirectUrl: string): void {
    this.homeNavigation?.unsubscribe();
    this.homeNavigation = this.store
      .select(selectAuthData)
      .pipe(
        filter(({ loggedIn }) => loggedIn),
        take(1),
      )
      .subscribe(({ homePageUrl }) => {
        const { returnUrl } = this.router.parseUrl(this.router.url).queryParams;
        if (this.isAuthenticated() && !returnUrl) {
          const page = pageAfterSignIn(this.router, redirectUrl) ?? '/';
          void this.router.navigateByUrl(homePageUrl === '/' ? page : homePageUrl);
        }
      });
  }

  getOtp(request: { phoneNumber: string; userLanguage: string }): Observable<OtpGenerationResponse> {
    return this.kavApiSecurityTokensService.sendOtpLoginRequest(request);
  }

  twoFactorAuthentication(request: TwoFactorRequest): Observable<TwoFactorReply> {
    this.lastUserName = request.username;
    this.store.dispatch(signInBegun());
    return this.kavApiSecurityTokensService.twoFactorAuthentication(request);
  }

  /** Whether a password must be followed by a code. An administrator of some countries has none. */
  isTwoFactorOn(): boolean {
    const isImpersonating =
      this.letsAdministratorsSkipCode && localStorage.getItem(StorageKey.impersonateUserId) !== null;
    return this.featuresService.EnableTwoFactorAuthentification && !isImpersonating;
  }

  /** Yields once and never fails. Only a refusal ends the session; a silent server may answer the next time. */
  refreshAuthenticationToken(): Observable<unknown> {
    return defer(() => {
      const expired = this.tokenStorage.getToken()?.access_token;
      const isRenewed = () => this.tokenStorage.getToken()?.access_token !== expired;
      const asked = Date.now();
      // The server may accept each refresh token once, and all tabs notice the end of a session together.
      const renewal = defer(() => {
        const hasWaited = Date.now() - asked > freeLock;
        return hasWaited && !isRenewed() ? newsOfOtherTab() : of(null);
      }).pipe(switchMap(() => (isRenewed() ? of(true) : this.renew())));
      return withBrowserLock('kav-token-renewal', renewal);
    });
  }

  private renew(): Observable<unknown> {
    const refresh_token = this.tokenStorage.getToken()?.refresh_token;
    // By the time of the answer the user may have signed out.
    const isCurrent = () => this.tokenStorage.getToken()?.refresh_token === refresh_token;
    return this.tokenClient.request({ grant_type: GrantType.RefreshToken, refresh_token }).pipe(
      // Other tabs wait for it.
      timeout(renewalLimit),
      tap((reply) => reply.access_token && isCurrent() && this.tokenStorage.updateToken(reply)),
      // With any other status somebody on the way has refused, such as a gateway that has too much to do.
      catchError(({ status }: HttpErrorResponse) =>
        [400, 401].includes(status) && isCurrent() ? this.endSession() : of(false),
      ),
    );
  }

  /** The user will mostly come back: to the same page, and to what the browser keeps for him. */
  private async endSession(): Promise<boolean> {
    const signInPage = signInPageFromHere(this.router, this.location);
    return (await this.browserSession.end('refused')) && this.router.navigateByUrl(signInPage);
  }

  private signInForm(
    username: string | null,
    password: string,
    redirect_uri: string,
    { impersonateUserId, isSmsToken, isExternal, loginRequestType }: SignInOptions,
  ): TokenForm {
    const impersonation = impersonateUserId ? { impersonateUserId } : {};
    if (isExternal) {
      return {
        grant_type: GrantType.ExternalAuthentication,
        username,
        password: null,
        ...impersonation,
        token: password,
        redirect_uri,
      };
    }
    const isTwoFactorCode = loginRequestType === 'LoginRequestForTwoFA' && this.isTwoFactorOn();
    if (!isSmsToken && !isTwoFactorCode) {
      return { grant_type: GrantType.Password, username, password, ...impersonation };
    }
    // The endpoint reads a code in both fields.
    const grant_type = isSmsToken ? GrantType.SmsToken : GrantType.TwoFactorAuthentication;
    return { grant_type, username, password, token: password, ...impersonation };
  }
}
