import { voucherOperations } from '#app/api/vouchers/operations';
import type { EVoucher } from '#app/api/vouchers/types';
import type { Place } from '../countries/place.ts';
import { type ApiRoute, on } from '../routes.ts';
import { hoursFromNow } from '../seeds.ts';

export interface VouchersState {
  eVouchers: EVoucher[];
}

const terms =
  '<p>For any purchase in the shops that take part.</p><ul><li>Valid once</li><li>Not paid out in cash</li></ul>';

export const seedVouchers = ({ price }: Place): VouchersState => ({
  eVouchers: [
    { status: 'AVAILABLE', amount: price(20000), expiryDate: hoursFromNow(60 * 24), terms },
    { status: 'available', amount: price(50000), expiryDate: hoursFromNow(90 * 24) },
    { status: 'used', amount: price(10000), expiryDate: hoursFromNow(-20 * 24), terms },
    { status: 'blocked', amount: price(70000), expiryDate: hoursFromNow(20 * 24), terms },
  ],
});

export const voucherRoutes: ApiRoute[] = [
  on(voucherOperations.searchVoucherAsync, ({ state }) => ({ results: state.eVouchers })),
];
