import { UserType } from '#app/api/security/types';
import { StorageKey } from '#app/core/config/storage-key';

/** A sub-distributor sells to outlets on one side and buys for an own one on the other. */
export const isOnCustomerSide = (): boolean =>
  localStorage.getItem(StorageKey.subDistributorMode) === UserType.Customer;

/** Orders for an outlet. */
export const isOutletUser = (userType: UserType | null): boolean =>
  userType === UserType.Customer || (userType === UserType.SubDistributor && isOnCustomerSide());
