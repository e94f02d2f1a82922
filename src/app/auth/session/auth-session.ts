import { inject, Service } from '@angular/core';
import { Observable } from 'rxjs';
import type { TokenResponse } from '#app/api/security/types';
import { Session } from '#app/core/session/session';
import { AuthenticationService } from './authentication-service';
import { SignInService } from './sign-in-service';
import { AuthenticationTokenStorageService } from './token-storage-service';

/** What the request chain and the guards see of the session. */
@Service()
export class AuthSession extends Session {
  private readonly authenticationService = inject(AuthenticationService);
  private readonly signInService = inject(SignInService);
  private readonly tokenStorage = inject(AuthenticationTokenStorageService);

  getToken(): TokenResponse | null {
    return this.tokenStorage.getToken();
  }

  isAuthenticated(): boolean {
    return this.signInService.isAuthenticated();
  }

  refreshAuthenticationToken(): Observable<unknown> {
    return this.signInService.refreshAuthenticationToken();
  }

  logout(): void {
    void this.authenticationService.logout();
  }
}
