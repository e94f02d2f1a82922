import { inject } from '@angular/core';
import { CanActivateFn, CanMatchFn, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { map, switchMap, take } from 'rxjs';
import { SelfRegistrationAccountType } from '#app/api/settings/types';
import { TokenLink } from '#app/auth/index';
import { signInPage } from '#app/core/routing/sign-in-page';
import { Session } from '#app/core/session/session';
import { selectSettingsData, selectSettingsFetched } from '#app/core/settings/selectors';
import { firstTruthy } from '#app/core/store/operators';

/** Opens a registration where the country offers it. */
const registrationGuard =
  (type?: SelfRegistrationAccountType): CanActivateFn =>
  () => {
    const store = inject(Store);
    return store.select(selectSettingsFetched).pipe(
      firstTruthy(),
      switchMap(() => store.select(selectSettingsData)),
      take(1),
      map(({ isCustomerSelfRegistrationEnabled, customerSelfRegistrationType }) => {
        const isOfType = !type || customerSelfRegistrationType === type;
        return Boolean(isCustomerSelfRegistrationEnabled) && isOfType;
      }),
    );
  };

export const SimplifiedSelfRegistrationGuard = registrationGuard(
  SelfRegistrationAccountType.SIMPLIFIED_SELF_REGISTRATION,
);

export const CustomerSelfRegistrationGuard = registrationGuard();

/**
 * A token must not stand in the address, where history and logs would keep it. The page asks `TokenLink` for it, and
 * is of no use without one: whoever comes back to it when it has served gets to the sign-in.
 */
export const TokenLinkGuard: CanActivateFn = (_, { url }) => {
  const tokenLink = inject(TokenLink);
  const router = inject(Router);
  const page = tokenLink.take(url);
  if (page) return router.parseUrl(page);
  return tokenLink.queryOf(url) !== null || router.parseUrl(signInPage);
};

/** An administrator opens it to sign in for somebody else. */
export const impersonation = 'impersonate';

/** Whether somebody is signed in where a link for another one is to be opened. */
export const isOtherSession: CanMatchFn = (_, segments) => {
  if (!inject(Session).isAuthenticated()) return false;
  const router = inject(Router);
  const tokenLink = inject(TokenLink);
  const address = String(router.currentNavigation()?.extractedUrl ?? '');
  const page = tokenLink.take(address);
  if (page) return router.parseUrl(page);
  return segments[0]?.path === impersonation || tokenLink.queryOf(address) !== null;
};
