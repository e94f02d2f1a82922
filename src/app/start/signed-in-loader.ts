import { HttpErrorResponse } from '@angular/common/http';
import { inject, Injector, Service } from '@angular/core';
import { NavigationError, Router } from '@angular/router';
import { Actions, ofType } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { filter, firstValueFrom, fromEvent } from 'rxjs';
import { FeatureStore } from '#app/app.feature-store';
import { KavApiAccountService } from '#app/api/account/client';
import type { CurrentUser } from '#app/api/security/types';
import { authUserLoginSuccess, authUserLogout } from '#app/core/auth-state/actions';
import { ClearCacheService } from '#app/api/cache/clear-cache-service';
import { allReplies } from '#app/api/cache/data-groups';
import { StorageKey } from '#app/core/config/storage-key';
import { FeaturesService } from '#app/core/features/features-service';
import { LoadFailureService } from '#app/core/load-failure/load-failure-service';
import { LoaderService } from '#app/core/loader/loader-service';
import { UserDataLoader } from '#app/core/session/user-data-loader';
import { Session } from '#app/core/session/session';
import { refusalReasons, SignInRefusal } from '#app/core/session/sign-in-refusal';
import { settingsStoreFetched, settingsStorePending } from '#app/core/settings/actions';
import { isAppOnline } from '#app/core/settings/app-mode';
import { selectOnline } from '#app/core/settings/selectors';
import { workOnline } from '#app/core/settings/work-online';
import { StorageService } from '#app/core/storage/storage-service';
import { AlertService } from '#app/core/messages/alert-service';
import { isSignedIn, signedOut } from '#app/core/session/signed-in';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { BrowserSession } from '../auth/session/browser-session';
import { CurrentDepot } from '../depots/current-depot';
import { AreaLoads } from './area-loads';
import { LandingPage } from './landing-page';
import { outletReplies } from './outlet-replies';
import { ServerOutlet } from './server-outlet';

/** Loads what a signed-in user needs: first the user and the store settings, then the data of his type. */
@Service()
export class SignedInLoader extends UserDataLoader {
  private readonly actions$ = inject(Actions);
  private readonly alertService = inject(AlertService);
  private readonly browserSession = inject(BrowserSession);
  private readonly clearCache = inject(ClearCacheService);
  private readonly currentDepot = inject(CurrentDepot);
  private readonly featureStore = inject(FeatureStore);
  private readonly featuresService = inject(FeaturesService);
  private readonly injector = inject(Injector);
  private readonly kavApiAccountService = inject(KavApiAccountService);
  private readonly landingPage = inject(LandingPage);
  private readonly loadFailure = inject(LoadFailureService);
  private readonly modalService = inject(ModalService);
  private readonly loaderService = inject(LoaderService);
  private readonly refusal = inject(SignInRefusal);
  private readonly router = inject(Router);
  private readonly serverOutlet = inject(ServerOutlet);
  private readonly session = inject(Session);
  private readonly storageService = inject(StorageService);
  private readonly store = inject(Store);
  private readonly isOnline = this.store.selectSignal(selectOnline);

  /** What is under way for one user or outlet must not reach the next. */
  private runs = new AbortController();

  constructor() {
    super();
    signedOut().subscribe(() => this.stopRuns());
    fromEvent(window, 'online')
      .pipe(filter(() => this.serverOutlet.isUnheard && isAppOnline()))
      .subscribe(() => this.toOnline());
  }

  loadUser(): Promise<void> {
    return this.load('start');
  }

  loadAfterSignIn(): Promise<void> {
    return this.load('sign-in');
  }

  private async load(occasion: 'start' | 'sign-in'): Promise<void> {
    if (!isSignedIn()) return;
    const { signal } = this.runs;
    try {
      // A record without an access token opens no page, yet the guards take it for a sign-in.
      if (!this.session.isAuthenticated()) return await this.toSignIn();
      if (occasion === 'sign-in') {
        // What is kept may have been answered to the last user.
        this.storageService.removeItem(StorageKey.lastUser);
        await this.clearCache.deleteCacheByAPIUrl(allReplies);
      }
      const { reply, hasOutletChanged } = await this.serverOutlet.readUser();
      signal.throwIfAborted();
      if (reply.user.contact?.isMigratedUser) {
        await this.router.navigateByUrl('/ovaro-migration-error-screen');
        return;
      }
      // Read before the sign-in page is left, for its address names the page that was asked for.
      const page = this.landingPage.after(reply.user, reply.homePageUrl);
      this.store.dispatch(authUserLoginSuccess(reply));
      // By now nothing is left of another user.
      if (hasOutletChanged) this.forgetDepots();
      this.currentDepot.resume();
      if (occasion === 'sign-in') this.endOfflineMode();
      this.remindOfPassword(reply.user);
      await this.serverOutlet.tellServer(reply.user, occasion, signal);
      signal.throwIfAborted();
      await this.setDataAfterLogin(reply.user, signal);
      this.loadFailure.noteStart();
      if (occasion === 'sign-in') await this.show(page);
    } catch (error) {
      // The session has ended as soon as it began, and the sign-in would seem to have done nothing.
      if (occasion === 'sign-in' && hasStatus(error, 401) && !this.session.isAuthenticated()) {
        return this.alertService.say('error', 'shared.errors.request-failed');
      }
      if (signal.aborted) return;
      if (isRefusal(error)) return this.refuse(error.error);
      // A session that could not be renewed has ended already, and an expired password has a dialog of its own.
      if (!this.session.isAuthenticated() || hasStatus(error, 409)) return;
      if (!(error instanceof HttpErrorResponse)) return this.loadFailure.offerReload();
      const retry = () => void this.load(occasion);
      this.loadFailure.offerRetry(retry);
      signal.addEventListener('abort', () => this.loadFailure.withdraw(retry));
    }
  }

  toOnline(): void {
    const { signal } = this.runs;
    // At once: the page may be closed before the server has answered.
    this.currentDepot.renewCookies();
    void this.serverOutlet
      .tellUnheard()
      .then(() => this.loads())
      .then((loads) => {
        // The session may have run out meanwhile.
        if (!signal.aborted) loads.toOnline();
      });
  }

  async loadOutlet(): Promise<void> {
    this.stopRuns();
    const cover = this.loaderService.cover();
    // What is kept for a time without the network was the last outlet's.
    for (const key of [StorageKey.lastUser, StorageKey.offlineCart, StorageKey.ordersKeptOn])
      this.storageService.removeItem(key);
    // Who has chosen it here needs no telling.
    sessionStorage.removeItem(StorageKey.outletOfTab);
    await this.clearCache.deleteCacheByAPIUrl(outletReplies);
    await this.landingPage.openAfresh().finally(() => cover.unsubscribe());
  }

  /** Whoever has just signed in does not wait before a page that is closed to him. */
  private async show(page: string): Promise<void> {
    let isStillToCome = false;
    const failures = this.router.events.pipe(filter((event) => event instanceof NavigationError));
    const watch = failures.subscribe(() => (isStillToCome = true));
    const hasOpened = await this.router.navigateByUrl(page);
    watch.unsubscribe();
    const isClosed = hasOpened === false && !isStillToCome && !this.router.currentNavigation();
    if (isClosed) await this.router.navigateByUrl('/');
  }

  private stopRuns(): void {
    this.runs.abort();
    this.runs = new AbortController();
  }

  private async setDataAfterLogin(user: CurrentUser, signal: AbortSignal): Promise<void> {
    localStorage.setItem(StorageKey.outletExternalId, user.outlet?.outerId ?? '');
    localStorage.setItem(StorageKey.reInitializeFirstTimeAPICall, 'true');
    localStorage.setItem(StorageKey.userType, user.userType);
    const begun = this.loads().then((loads) => {
      signal.throwIfAborted();
      loads.begin(user);
      return loads;
    });
    const [loads] = await Promise.all([begun, this.loadStoreSettings()]);
    signal.throwIfAborted();
    // Only the settings say how long a session may rest, so a visit after a long time ends here.
    if (!this.session.isEnding()) loads.load(user);
  }

  /**
   * Only a new reply counts: the settings of the last user's depot may still be there. After a sign-out none
   * comes, and the sign-in page would wait for ever.
   */
  private async loadStoreSettings(): Promise<void> {
    const reply = firstValueFrom(this.actions$.pipe(ofType(settingsStoreFetched, authUserLogout)));
    this.store.dispatch(settingsStorePending());
    await reply;
  }

  /** Whoever signs in has a network. The last session may have run out while its user worked without one. */
  private endOfflineMode(): void {
    if (!isAppOnline() || !this.isOnline()) workOnline(this.storageService, this.store);
  }

  private remindOfPassword({ id }: CurrentUser): void {
    if (!this.featuresService.PasswordExpiration) return;
    this.kavApiAccountService
      .getReminderPopupState({ userId: id, popupReminderType: 'ChangePassword' })
      .subscribe({
        next: (isDue) => isDue && this.modalService.toggleModal(ModalId.remindMeLaterModal, true),
        error: () => console.warn('Whether the password is about to expire is unknown'),
      });
  }

  /** What the feature areas load. Their slices and side effects join with the first signed-in user. */
  private async loads() {
    await this.featureStore.start();
    return this.injector.get(AreaLoads);
  }

  /** The depots of the outlet that was left would go on choosing the cart and the store settings. */
  private forgetDepots(): void {
    this.currentDepot.forget();
    this.storageService.removeItem(StorageKey.rewardsFulfillmentCenter);
    this.storageService.removeItem(StorageKey.lastDepots);
    this.storageService.removeItem(StorageKey.lastStoreSettings);
  }

  /** The sign-in page words the reasons that it knows. */
  private async refuse(reason: unknown): Promise<void> {
    const known = Object.values(refusalReasons).find((text) => text === reason) ?? null;
    if (!known) this.alertService.say('error', 'shared.errors.request-failed', { isKept: true });
    await this.toSignIn();
    // The way there clears what was said before.
    this.refusal.reason.set(known);
  }

  private async toSignIn(): Promise<void> {
    localStorage.removeItem(StorageKey.authToken);
    await this.browserSession.end('turned-away');
    await this.router.navigateByUrl('/account/sign-in');
  }
}

/** The server knows the user but has nothing for him: at the user record, or when his outlet is selected. */
const isRefusal = (error: unknown): error is HttpErrorResponse =>
  error instanceof HttpErrorResponse &&
  (error.status === 403 || (error.status === 400 && Boolean(error.url?.includes('/outlets/current/'))));

const hasStatus = (error: unknown, status: number): boolean =>
  error instanceof HttpErrorResponse && error.status === status;
