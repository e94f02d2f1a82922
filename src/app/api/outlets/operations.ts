import { get } from '#app/api/operation';

export const outletOperations = {
  /** Makes the outlet the contact's current one; cart, prices and centres follow it. */
  setOutlet: get<unknown, string>('/storefrontapi/kav/outlets/current/{outletId}', { isLive: true }),
};
