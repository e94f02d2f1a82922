import type { CartCoupon } from '#app/api/carts/types';
import type { Coupon } from '#app/api/marketing/types';

/** The coupon of a cart as cards and dialogs show it. */
export const shownCoupon = ({ appliedSuccessfully, code, couponDetail }: CartCoupon): Coupon => ({
  ...(couponDetail as Coupon),
  appliedSuccessfully,
  code,
});
