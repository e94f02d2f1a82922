import { HttpErrorResponse, HttpInterceptorFn } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { catchError, defer, finalize, Observable, share, switchMap, throwError } from 'rxjs';
import { securityTokensOperations } from '#app/api/security/operations';
import { watchOwner } from '#app/core/session/kept-work';
import { Session } from '#app/core/session/session';

/** One renewal for everybody who waits for a new token. */
@Service()
class TokenRenewal {
  private readonly session = inject(Session);
  private running?: Observable<unknown>;

  join(): Observable<unknown> {
    return (this.running ??= this.session.refreshAuthenticationToken().pipe(
      finalize(() => (this.running = undefined)),
      // It goes on when nobody waits any longer: the server may already have replaced the token.
      share({ resetOnRefCountZero: false }),
    ));
  }
}

/**
 * Answers a 401 with a new token and sends the request once more; what comes then is final. Nothing is sent again in the
 * name of the next user.
 */
export const refreshTokenInterceptor: HttpInterceptorFn = (request, next) => {
  // The renewal is a request itself and must not wait for its own end.
  if (request.url.endsWith(securityTokensOperations.generateTokens.path)) return next(request);

  const session = inject(Session);
  const renewal = inject(TokenRenewal);
  const storedToken = () => session.getToken()?.access_token;
  const sentWith = storedToken();
  const hasSignedOut = watchOwner();

  return next(request).pipe(
    catchError((error: HttpErrorResponse) => {
      const isReplaced = storedToken() !== sentWith;
      const isVisitor = !sentWith && !isReplaced;
      if (error.status !== 401 || isVisitor) return throwError(() => error);
      const again = defer(() => (hasSignedOut() ? throwError(() => error) : next(request)));
      return isReplaced ? again : renewal.join().pipe(switchMap(() => again));
    }),
  );
};
