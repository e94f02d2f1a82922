import { signal } from '@angular/core';
import { UserType } from '#app/api/security/types';
import { StorageKey } from '#app/core/config/storage-key';

/** Storage tells nobody when it changes. */
const changes = signal(0);

/** A sub-distributor sells to outlets on one side and buys for an own one on the other. */
export function isOnCustomerSide(): boolean {
  changes();
  return localStorage.getItem(StorageKey.subDistributorMode) === UserType.Customer;
}

export function changeSide(side: UserType): void {
  localStorage.setItem(StorageKey.subDistributorMode, side);
  changes.update((count) => count + 1);
}

/** Visits outlets, and opens none of the pages of customers. */
export const isFieldSales = (userType: UserType | undefined): boolean =>
  userType === UserType.SalesRepresentative || userType === UserType.VanSalesMan;

/** Orders for an outlet. */
export const isOutletUser = (userType: UserType | null): boolean =>
  userType === UserType.Customer || (userType === UserType.SubDistributor && isOnCustomerSide());
