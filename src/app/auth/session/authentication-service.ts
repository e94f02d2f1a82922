import { Location } from '@angular/common';
import { inject, Service } from '@angular/core';
import { Router, UrlTree } from '@angular/router';
import { StorageKey } from '#app/core/config/storage-key';
import { AlertService } from '#app/core/messages/alert-service';
import { signInPage, signInPageFromHere } from '#app/core/routing/sign-in-page';
import { IdentityProvider } from '../identity-provider/identity-provider';
import { IdentityProviderClientFactory } from '../identity-provider/identity-provider-client-factory';
import { recoveryLimits } from '../password-timer/limit-keys';
import { BrowserSession } from './browser-session';

/** Signs people out, and leads them to the sign-in. */
@Service()
export class AuthenticationService {
  private readonly alertService = inject(AlertService);
  private readonly browserSession = inject(BrowserSession);
  private readonly identityProvider = inject(IdentityProvider);
  private readonly identityProviderClientFactory = inject(IdentityProviderClientFactory);
  private readonly location = inject(Location);
  private readonly router = inject(Router);

  logout(): Promise<void> {
    return this.leave('signed-out', signInPage);
  }

  /** The session ends by itself. All tabs say so at the sign-in, from which the user comes back to his page. */
  runOut(): Promise<void> {
    return this.leave('run-out', signInPageFromHere(this.router, this.location));
  }

  async logoutWithoutRedirection(): Promise<void> {
    await this.browserSession.end('signed-out');
  }

  private async leave(how: 'signed-out' | 'run-out', next: string | UrlTree): Promise<void> {
    if (!(await this.browserSession.end(how))) return;
    const { authToken, authTokenExpire, idpIdToken, rememberMe } = StorageKey;
    const left = [rememberMe, authToken, authTokenExpire, idpIdToken, ...Object.values(recoveryLimits)];
    for (const key of left) localStorage.removeItem(key);
    // What the last user was told is not for the next one.
    this.alertService.reset();
    void this.router.navigateByUrl(next);
    if (!this.identityProvider.isOn()) return;
    await this.browserSession.forgetReplies();
    // The provider ends its own session and sends the browser back to "/".
    void this.identityProviderClientFactory.create().then((client) => client?.logoutRedirect());
  }
}
