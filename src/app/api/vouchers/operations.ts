/*
 * Describes the voucher search, a POST whose body type admits only an empty object.
 */
import { post } from '#app/api/operation';
import type { EVoucher } from './types';

export const voucherOperations = {
  searchVoucherAsync: post<{ results?: EVoucher[] }, Record<string, never>>(
    '/storefrontapi/kav/vouchers/search',
    { body: true },
  ),
};
