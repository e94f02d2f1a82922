import { Location } from '@angular/common';
import { HttpErrorResponse } from '@angular/common/http';
import { Component, inject, signal } from '@angular/core';
import { coverPage } from '#app/core/loader/cover-page';
import { InitDataManagerService } from '#app/core/session/init-data-manager';
import { SignInService } from '../session/sign-in-service';
import { DeadLink } from './dead-link';
import { lowerCaseQuery } from './query';

/** Signs a user in who comes by a link with a token, such as one from a message. */
@Component({
  selector: 'kav-external-authentication',
  imports: [DeadLink],
  template: `
    @if (isNotFound()) {
      <kav-dead-link texts="auth.external-sign-in." to="/account/sign-in" />
    }
  `,
})
export class ExternalAuthentication {
  private readonly authenticationService = inject(SignInService);
  private readonly initDataManagerService = inject(InitDataManagerService);
  private readonly uncoverPage = coverPage();

  protected readonly isNotFound = signal(false);

  constructor() {
    const { token, urlclicked } = lowerCaseQuery();
    // Whoever sees the address or the history later must not find the token there.
    inject(Location).replaceState('/external-authentication');
    void this.signIn(token, urlclicked);
  }

  private async signIn(token?: string, urlclicked = '/'): Promise<void> {
    const reply =
      token && (await this.authenticationService.authenticate(null, token, urlclicked, { isExternal: true }));
    if (!reply || reply instanceof HttpErrorResponse) this.isNotFound.set(true);
    else await this.initDataManagerService.initWorker(true);
    this.uncoverPage();
  }
}
