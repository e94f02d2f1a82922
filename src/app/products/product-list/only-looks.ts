import { computed, inject, Signal } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { UserType } from '#app/api/security/types';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { injectCountryRules } from '#app/core/country/inject-country-rules';
import { selectSettingsData } from '#app/core/settings/selectors';

const selectIsBarred = createSelector(
  selectAuthUser,
  selectSettingsData,
  (user, { pilotDistributors = [], showDistributorOrderEditOption }) =>
    user?.userType === UserType.Distributor &&
    (!showDistributorOrderEditOption || pilotDistributors.includes(user.storeId ?? '')),
);

/** Some distributors only look at their orders. */
export function injectOnlyLooks(): Signal<boolean> {
  const { barsDistributors } = injectCountryRules();
  const isBarred = inject(Store).selectSignal(selectIsBarred);
  return computed(() => Boolean(barsDistributors) && isBarred());
}
