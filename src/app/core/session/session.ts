import { Observable } from 'rxjs';
import type { TokenResponse } from '#app/api/security/types';

/** What the foundation needs of the sign-in area, which provides it. */
export abstract class Session {
  /** The stored tokens, or nothing. */
  abstract getToken(): TokenResponse | null;

  abstract isAuthenticated(): boolean;

  /** The sign-out is under way: the server still has to hear of it. */
  abstract isEnding(): boolean;

  /** Renews the tokens. It yields once and never fails; what a refusal means is its own business. */
  abstract refreshAuthenticationToken(): Observable<unknown>;

  abstract logout(): void;

  /** The user has been away for too long, and will mostly come back to the same page. */
  abstract runOut(): void;

  /** The server answers nothing else until the user has a new password. */
  abstract renewPassword(): void;
}
