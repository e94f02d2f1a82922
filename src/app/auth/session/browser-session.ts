import { inject, Service } from '@angular/core';
import { Store } from '@ngrx/store';
import { catchError, EMPTY, lastValueFrom, Observable, timeout } from 'rxjs';
import { ClearCacheService } from '#app/api/cache/clear-cache-service';
import { allReplies } from '#app/api/cache/data-groups';
import { KavApiCustomerService } from '#app/api/devices/client';
import { KavApiSecurityService } from '#app/api/security/client';
import { authUserLogout } from '#app/core/auth-state/actions';
import { cookiesOfUser } from '#app/core/config/cookie-name';
import { keptAtSignOut, StorageKey, unfinishedWork } from '#app/core/config/storage-key';
import { LoaderService } from '#app/core/loader/loader-service';
import { noteRunOut } from '#app/core/session/run-out';
import { CookiesService } from '#app/core/storage/cookies-service';
import { StorageService } from '#app/core/storage/storage-service';
import { RememberedAccount } from '../sign-in/remembered-account';
import { AuthenticationTokenStorageService } from './token-storage-service';

/** Why a session ends. Whoever signs out takes everything along; for all others their work waits here. */
type Ending =
  | 'signed-out'
  /** The server has nothing for whoever has just signed in. */
  | 'turned-away'
  /** Its user was away for too long, or his password has expired. */
  | 'run-out'
  /** The server takes its tokens no longer. */
  | 'refused';

const longestSignOut = 2000;
/** Some versions of the phone app keep the token of its push messages here themselves. */
const tokenOfPhoneApp = 'devicetoken';

/** What the browser keeps for one user: the depot, unsent changes of the cart, saved cards. */
const keysOfUser = Object.values(StorageKey).filter((key) => !keptAtSignOut.includes(key));

/** The one session that all tabs of a browser share. Whoever ends it leads its user on. */
@Service()
export class BrowserSession {
  private readonly clearCache = inject(ClearCacheService);
  private readonly cookiesService = inject(CookiesService);
  private readonly kavApiCustomerService = inject(KavApiCustomerService);
  private readonly kavApiSecurityService = inject(KavApiSecurityService);
  private readonly loaderService = inject(LoaderService);
  private readonly rememberedAccount = inject(RememberedAccount);
  private readonly storageService = inject(StorageService);
  private readonly store = inject(Store);
  private readonly tokenStorage = inject(AuthenticationTokenStorageService);

  private ending?: Promise<void>;

  /** The server still has to hear of it. */
  get isEnding(): boolean {
    return this.ending !== undefined;
  }

  /** Makes way for new tokens, perhaps of another user, who then takes over what is here (`NextUser`). */
  async begin(): Promise<void> {
    await this.forgetReplies();
    // A link may sign somebody in over the session of another user, whose refresh token must not live on.
    this.tokenStorage.clear();
    this.store.dispatch(authUserLogout());
    // What the former user chose at his sign-in. His session may have ended before the server had named him.
    remove(StorageKey.rememberMe, StorageKey.ownAccount, StorageKey.sessionRunOut);
    localStorage.setItem(StorageKey.lastAction, String(Date.now()));
  }

  /**
   * Ends it for all tabs, and tells the server. False for whoever asks again while it is under way, such as a refused
   * request: the first one leads the user on.
   */
  async end(how: Ending): Promise<boolean> {
    const isFirst = !this.isEnding;
    // Perhaps it is the sign-out that was refused. It would wait for itself, and goes on without the server.
    if (how !== 'refused')
      await (this.ending ??= this.tellAndLeave(how).finally(() => (this.ending = undefined)));
    else if (isFirst) this.leave(how);
    return isFirst;
  }

  /** Another tab has ended it. What they share was forgotten there, and may be the next user's by now. */
  endHere(): void {
    this.forgetTab(unfinishedWork);
    this.store.dispatch(authUserLogout());
  }

  /** None of it may reach the next user of this browser. */
  forgetUser(kept: readonly StorageKey[]): void {
    for (const key of keysOfUser) if (!kept.includes(key)) this.storageService.removeItem(key);
    for (const cookie of cookiesOfUser) this.cookiesService.deleteCookie(cookie);
    this.forgetTab(kept);
  }

  /** Some of it lives as long as the tab, in which the next user may sign in. */
  forgetTab(kept: readonly StorageKey[] = []): void {
    for (const key of keysOfUser) if (!kept.includes(key)) sessionStorage.removeItem(key);
  }

  /** The background worker keeps what the server said about the user: the record, the cart, the orders. */
  forgetReplies(): Promise<void> {
    return this.clearCache.deleteCacheByAPIUrl(allReplies);
  }

  private async tellAndLeave(how: Ending): Promise<void> {
    // Who closes the page meanwhile has signed out all the same.
    const leave = () => this.leave(how);
    addEventListener('pagehide', leave);
    // What somebody puts into the cart now would be lost.
    const cover = this.loaderService.cover();
    await this.tellServer();
    cover.unsubscribe();
    removeEventListener('pagehide', leave);
    leave();
  }

  /** Ends the messages to this phone first: both need the token. */
  private async tellServer(): Promise<void> {
    if (!this.tokenStorage.getToken()?.access_token) return;
    const token = localStorage.getItem(tokenOfPhoneApp) ?? localStorage.getItem(StorageKey.fcmToken);
    remove(tokenOfPhoneApp);
    if (token) await inTime(this.kavApiCustomerService.deleteDeviceToken({ token }));
    await inTime(this.kavApiSecurityService.signOut());
  }

  private leave(how: Ending): void {
    // Once the token has gone, the other tabs open the sign-in form, which reads both at once.
    if (how !== 'refused') void this.rememberedAccount.forgetPassword();
    if (how === 'run-out' || how === 'refused') noteRunOut();
    else remove(StorageKey.sessionRunOut);
    // Without a session, what is here waits for the owner of the one that has run out.
    const takesAll = how === 'signed-out' && this.tokenStorage.getToken() !== null;
    this.tokenStorage.clear();
    remove(StorageKey.refreshToken);
    this.forgetUser(takesAll ? [] : unfinishedWork);
    this.store.dispatch(authUserLogout());
    void this.forgetReplies();
  }
}

const remove = (...keys: string[]): void => keys.forEach((key) => localStorage.removeItem(key));

/** Nobody is held back by the server. */
const inTime = (request: Observable<unknown>): Promise<unknown> =>
  lastValueFrom(
    request.pipe(
      timeout(longestSignOut),
      catchError(() => EMPTY),
    ),
    { defaultValue: null },
  );
