/*
 * Passes the calls of the base session on to the services that do the work: tokens come from their
 * storage, the sign-in state and the renewal from the sign-in service, and the two ways to leave
 * from the authentication service. It holds no state of its own. The one decision made here is
 * what an expired password leads to.
 */
import { inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { Observable } from 'rxjs';
import type { TokenResponse } from '#app/api/security/types';
import { Session } from '#app/core/session/session';
import { ModalService } from '#app/ui/modals/modal-service';
import { AuthenticationService } from './authentication-service';
import { BrowserSession } from './browser-session';
import { SignInService } from './sign-in-service';
import { AuthenticationTokenStorageService } from './token-storage-service';

/** What the request chain and the guards see of the session. */
@Service()
export class AuthSession extends Session {
  private readonly authenticationService = inject(AuthenticationService);
  private readonly browserSession = inject(BrowserSession);
  private readonly modalService = inject(ModalService);
  private readonly router = inject(Router);
  private readonly signInService = inject(SignInService);
  private readonly tokenStorage = inject(AuthenticationTokenStorageService);

  getToken(): TokenResponse | null {
    return this.tokenStorage.getToken();
  }

  isAuthenticated(): boolean {
    return this.signInService.isAuthenticated();
  }

  isEnding(): boolean {
    return this.browserSession.isEnding;
  }

  refreshAuthenticationToken(): Observable<unknown> {
    return this.signInService.refreshAuthenticationToken();
  }

  /**
   * The promise is dropped, so callers go on before the server has heard of it. `isEnding` is
   * already true by then.
   */
  logout(): void {
    void this.authenticationService.logout();
  }

  runOut(): void {
    void this.authenticationService.runOut();
  }

  /** The dialog needs a page to stand on; without one, the user starts again at the sign-in. */
  renewPassword(): void {
    // While the first page still loads, a navigation is under way, so the session runs out instead
    // of opening a dialog over nothing.
    const isPageShown = this.router.navigated && !this.router.currentNavigation();
    if (isPageShown) this.modalService.toggleModal('password-reset-modal', true);
    else this.runOut();
  }
}
