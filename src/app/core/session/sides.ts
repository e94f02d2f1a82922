import { UserType } from '#app/api/security/types';
import { StorageKey } from '#app/core/config/storage-key';

/** A sub-distributor sells to outlets on one side and buys for an own one on the other. A new page opens for each. */
export const isOnCustomerSide = (): boolean =>
  localStorage.getItem(StorageKey.subDistributorMode) === UserType.Customer;

/** Visits outlets, and opens none of the pages of customers. */
export const isFieldSales = (userType: UserType | undefined): boolean =>
  userType === UserType.SalesRepresentative || userType === UserType.VanSalesMan;

/** Orders for an outlet. */
export const isOutletUser = (userType: UserType | null): boolean =>
  userType === UserType.Customer || (userType === UserType.SubDistributor && isOnCustomerSide());
