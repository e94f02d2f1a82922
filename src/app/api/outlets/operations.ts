import { get } from '#app/api/operation';
import type { Outlet } from '#app/api/security/types';

export const outletOperations = {
  /** Makes the outlet the contact's current one; cart, prices and depots follow it. */
  setOutlet: get<unknown, string>('/storefrontapi/kav/outlets/current/{outletId}', { isLive: true }),
  /** For whoever registers it, who need not be signed in. */
  getOutletByOuterId: get<Pick<Outlet, 'name' | 'addresses'>, string>(
    '/storefrontapi/kav/outlets/{outerId}',
    { isLive: true, findsOne: true },
  ),
};
