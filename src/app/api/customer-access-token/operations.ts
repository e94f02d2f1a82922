import { post } from '#app/api/operation';

export const customerAccessTokenOperations = {
  /** Answers the address of an outside system with the customer's access token in it, or none. */
  getRedirectUrlWithToken: post<{ redirectUrl: string | null }, { redirectUrl: string }>(
    '/storefrontapi/kav/customer/access-token/redirect-url',
    { body: true },
  ),
};
