import { computed, inject, Signal } from '@angular/core';
import { createSelector, Store } from '@ngrx/store';
import { UserType } from '#app/api/security/types';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { ConfigurationService } from '#app/core/config/configuration-service';
import { selectSettingsData } from '#app/core/settings/selectors';

const selectIsBarred = createSelector(
  selectAuthUser,
  selectSettingsData,
  (user, { pilotDistributors = [], showDistributorOrderEditOption }) =>
    user?.userType === UserType.Distributor &&
    (!showDistributorOrderEditOption || pilotDistributors.includes(user.storeId ?? '')),
);

/** In Vietnam some distributors only look at their orders. */
export function injectOnlyLooks(): Signal<boolean> {
  const isVietnam = inject(ConfigurationService).getCurrentConfiguration() === 'VN';
  const isBarred = inject(Store).selectSignal(selectIsBarred);
  return computed(() => isVietnam && isBarred());
}
