/*
 * Reads the auth slice in steps, from the data to the user, the contact and the contact's outlet,
 * with some answers joined to the settings. Signed out, the user is null and the selectors below
 * fall back to null, undefined or false instead of throwing.
 */
import { createSelector } from '@ngrx/store';
import { selectSettingsData, selectSupport } from '#app/core/settings/selectors';
import { authFeature } from './reducer';

export const selectAuthData = authFeature.selectData;
export const selectAuthUser = createSelector(selectAuthData, (data) => data.user);
export const selectAuthLoggedIn = createSelector(selectAuthData, (data) => data.loggedIn);
export const selectLoadedPage = createSelector(selectAuthData, (data) => data.loadedPage);

/**
 * A missing type is null here, never undefined, so callers have one empty value to test for.
 */
export const selectUserType = createSelector(selectAuthUser, (user) => user?.userType ?? null);
export const selectUserContact = createSelector(selectAuthUser, (user) => user?.contact ?? null);
/**
 * A missing list counts as none, and a single outlet is not several: the answer turns true from
 * two on.
 */
export const selectHasSeveralOutlets = createSelector(
  selectUserContact,
  (contact) => (contact?.outlets?.length ?? 0) > 1,
);
/** Orders for several outlets. A parent contact only looks after others who do. */
export const selectIsGroupAccount = createSelector(
  selectUserContact,
  selectHasSeveralOutlets,
  (contact, hasSeveralOutlets) => !contact?.isParentContact && hasSeveralOutlets,
);
export const selectContactOutlet = createSelector(selectUserContact, (contact) => contact?.outlet ?? null);
/**
 * Undefined without an outlet, unlike the outlet itself, which is then null.
 */
export const selectOutletId = createSelector(selectContactOutlet, (outlet) => outlet?.id);
/** The outlet, as far as it names somebody whom its people may turn to. */
export const selectOutletWithRepresentative = createSelector(
  selectContactOutlet,
  selectSupport,
  (outlet, { showSalesRepresentative }) =>
    showSalesRepresentative && (outlet?.ruvRepresentativeName || outlet?.ruvRepresentativePhoneNumber)
      ? outlet
      : null,
);
/** The contact's own record of the outlet need not name it. */
export const selectOutletChannel = createSelector(selectAuthUser, (user) => user?.outlet?.channel);
export const selectOutletLoyaltyDisabled = createSelector(
  selectContactOutlet,
  (outlet) => outlet?.isLoyaltyDisabled,
);
/**
 * Null until a search has succeeded. The result lives on the user, so an edit that replaces the
 * user drops it unless the new record carries it.
 */
export const selectChildContactsSearchResult = createSelector(
  selectAuthUser,
  (user) => user?.childContactsSearchResult ?? null,
);
/**
 * One shared group is enough. Without an outlet, its groups or the configured list, the answer is
 * false.
 */
export const selectShowPalletCounterForUserGroups = createSelector(
  selectContactOutlet,
  selectSettingsData,
  (outlet, { zubCargoUserGroups }) =>
    outlet?.userGroups?.some((group) => zubCargoUserGroups?.includes(group)) ?? false,
);
