import { inject } from '@angular/core';
import { CanActivateFn, Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { map, switchMap, take } from 'rxjs';
import { SelfRegistrationAccountType } from '#app/api/settings/types';
import { selectSettingsData, selectSettingsFetched } from '#app/core/settings/selectors';
import { firstTruthy } from '#app/core/store/operators';

/** Opens a registration where the country offers it. Nobody is led away from the page that he is on. */
const registrationGuard =
  (type?: SelfRegistrationAccountType): CanActivateFn =>
  () => {
    const router = inject(Router);
    const store = inject(Store);
    const home = router.navigated ? false : router.createUrlTree(['/']);
    return store.select(selectSettingsFetched).pipe(
      firstTruthy(),
      switchMap(() => store.select(selectSettingsData)),
      take(1),
      map(({ isCustomerSelfRegistrationEnabled, customerSelfRegistrationType }) => {
        const isOfType = !type || customerSelfRegistrationType === type;
        return (Boolean(isCustomerSelfRegistrationEnabled) && isOfType) || home;
      }),
    );
  };

export const SimplifiedSelfRegistrationGuard = registrationGuard(
  SelfRegistrationAccountType.SIMPLIFIED_SELF_REGISTRATION,
);

export const CustomerSelfRegistrationGuard = registrationGuard();
