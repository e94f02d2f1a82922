import { createSelector } from '@ngrx/store';
import { UserType } from '#app/api/security/types';
import { selectUserContact, selectUserType } from '#app/core/auth-state/selectors';
import { selectSettingsData } from '#app/core/settings/selectors';

/** Who looks after several outlets may add another one, where the country and the account allow it. */
export const selectCanRegisterOutlets = createSelector(
  selectUserType,
  selectUserContact,
  selectSettingsData,
  (userType, contact, { isGroupAccountOutletRegistrationEnabled }) =>
    userType === UserType.Customer &&
    (contact?.outlets?.length ?? 0) > 1 &&
    Boolean(contact?.canRegisterOutlets) &&
    Boolean(isGroupAccountOutletRegistrationEnabled),
);
