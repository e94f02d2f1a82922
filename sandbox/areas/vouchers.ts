/*
 * Seeds the vouchers of a place and answers the search with all of them. The handler reads only
 * the state, so used and blocked vouchers come back beside the available ones.
 */
import { voucherOperations } from '#app/api/vouchers/operations';
import type { EVoucher } from '#app/api/vouchers/types';
import type { Place } from '../countries/place.ts';
import type { Say } from '../languages/index.ts';
import { type ApiRoute, on } from '../routes.ts';
import { hoursFromNow } from '../seeds.ts';

export interface VouchersState {
  eVouchers: EVoucher[];
}

const termsIn = (say: Say): string =>
  `<p>${say('For any purchase in the shops that take part.')}</p>
  <ul><li>${say('Valid once')}</li><li>${say('Not paid out in cash')}</li></ul>`;

export const seedVouchers = ({ price, say }: Place): VouchersState => {
  const terms = termsIn(say);
  // Expiry counts in hours from the moment of seeding: 60 * 24 is 60 days ahead, -20 * 24 is 20
  // days ago. The second voucher has no terms, and its status is spelt in small letters, unlike
  // the first.
  const eVouchers = [
    { status: 'AVAILABLE', amount: price(20000), expiryDate: hoursFromNow(60 * 24), terms },
    { status: 'available', amount: price(50000), expiryDate: hoursFromNow(90 * 24) },
    { status: 'used', amount: price(10000), expiryDate: hoursFromNow(-20 * 24), terms },
    { status: 'blocked', amount: price(70000), expiryDate: hoursFromNow(20 * 24), terms },
  ];
  return { eVouchers };
};

export const voucherRoutes: ApiRoute[] = [
  on(voucherOperations.searchVoucherAsync, ({ state }) => ({ results: state.eVouchers })),
];
