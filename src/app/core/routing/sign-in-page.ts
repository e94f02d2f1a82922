import type { Location } from '@angular/common';
import { PRIMARY_OUTLET, Router, UrlTree } from '@angular/router';
import { ownPath } from './own-path';

export const signInPage = '/account/sign-in';

/** Whoever has just signed in would be signed out, or signed in as somebody else, by coming back to these. */
const signInAreas = ['account', 'external-authentication', 'signin-oidc'];

/** The page that a link or the storage names for the time after a sign-in, unless that must not be trusted. */
export function pageAfterSignIn(router: Router, address: unknown): string | undefined {
  const page = ownPath(address);
  if (!page) return undefined;
  const [first] = router.parseUrl(page).root.children[PRIMARY_OUTLET]?.segments ?? [];
  return first && signInAreas.includes(first.path) ? undefined : page;
}

/** The sign-in page, from which a person comes back to the page that he is on or asked for. */
export function signInPageFor(router: Router, url: string): UrlTree {
  const returnUrl = ['/', '/home'].includes(url) ? undefined : pageAfterSignIn(router, url);
  return router.createUrlTree([signInPage], { queryParams: returnUrl ? { returnUrl } : {} });
}

/**
 * Leads back to the page that is open or on its way. Who waits at the sign-in already stays as he is. So does who has
 * followed a link to an account of his own: asked for anew, its page opens, now that the last session is over.
 * The address names the order that is open, of which the router knows nothing.
 */
export function signInPageFromHere(router: Router, location: Location): UrlTree {
  const here = router.currentNavigation()?.extractedUrl ?? router.parseUrl(location.path(true));
  const url = router.serializeUrl(here);
  return url.startsWith('/account/') ? here : signInPageFor(router, url);
}
