import { inject } from '@angular/core';
import { CanActivateFn, CanMatchFn, Router } from '@angular/router';
import { signInPageFor } from '#app/core/routing/sign-in-page';
import { isSignedIn } from '#app/core/session/signed-in';

export const toSignIn = (url: string) => signInPageFor(inject(Router), url);

/** For signed-in users. Whether the token still holds, the server says. */
export const AuthGuard: CanActivateFn = (_, { url }) => isSignedIn() || toSignIn(url);

/** Where nobody is signed in; otherwise another route takes the address. */
export const isSignedOut: CanMatchFn = () => !isSignedIn();

/** For visitors who are not signed in. */
export const AnonymousOnlyGuard: CanActivateFn = () => !isSignedIn() || inject(Router).createUrlTree(['/']);
