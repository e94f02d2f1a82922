import type { Cart } from '#app/api/carts/types';

/** People and servers write the codes of coupons in either case. */
export const isSameCode = (one: string, other: string): boolean => one.toUpperCase() === other.toUpperCase();

export const holdsCoupon = ({ coupons }: Cart, code: string): boolean =>
  coupons.some((coupon) => isSameCode(coupon.code, code));
