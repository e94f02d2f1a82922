import { inject } from '@angular/core';
import { CanActivateFn, CanMatchFn, Router } from '@angular/router';
import { StorageKey } from '#app/core/config/storage-key';
import { signInPageFor } from '#app/core/routing/sign-in-page';

const hasToken = () => Boolean(localStorage.getItem(StorageKey.bearerToken));

export const toSignIn = (url: string) => signInPageFor(inject(Router), url);

/** For signed-in users. Whether the token still holds, the server says. */
export const AuthGuard: CanActivateFn = (_, { url }) => hasToken() || toSignIn(url);

/** Where nobody is signed in; otherwise another route takes the address. */
export const isSignedOut: CanMatchFn = () => !hasToken();

/** For visitors who are not signed in. */
export const AnonymousOnlyGuard: CanActivateFn = () => !hasToken() || inject(Router).createUrlTree(['/']);
