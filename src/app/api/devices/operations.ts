import { del, post } from '#app/api/operation';

/** The tokens under which a user's phones receive push messages. */
export const deviceOperations = {
  saveDeviceToken: post<unknown, { userId: string; token: string }>(
    '/storefrontapi/kav/customer/SaveDeviceToken',
    { body: true },
  ),
  deleteDeviceToken: del<unknown, { token: string }>('/storefrontapi/kav/customer/DeleteDeviceToken', {
    body: true,
  }),
};
