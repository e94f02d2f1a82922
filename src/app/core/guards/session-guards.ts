import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { StorageKey } from '#app/core/config/storage-key';

const hasToken = () => Boolean(localStorage.getItem(StorageKey.bearerToken));

/** The sign-in page, from which a person comes back to the page asked for. */
export const toSignIn = (url: string) =>
  inject(Router).createUrlTree(['/account/sign-in'], {
    queryParams: url === '/' || url === '/home' ? {} : { returnUrl: url },
  });

/** For signed-in users. Whether the token still holds, the server says. */
export const AuthGuard: CanActivateFn = (_, { url }) => hasToken() || toSignIn(url);

/** For visitors who are not signed in. */
export const AnonymousOnlyGuard: CanActivateFn = () => !hasToken() || inject(Router).createUrlTree(['/']);
