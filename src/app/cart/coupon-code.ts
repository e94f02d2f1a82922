import type { Cart } from '#app/api/carts/types';
import { cleanCode } from '#app/core/text/string-helpers';

/** Also of a code that was typed with a Greek keyboard. */
export const latinCode = (code: string): string => cleanCode(code.toUpperCase());

/** People and servers write the codes of coupons in either case. */
export const isSameCode = (one: string, other: string): boolean => latinCode(one) === latinCode(other);

export const holdsCoupon = ({ coupons }: Cart, code: string): boolean =>
  coupons.some((coupon) => isSameCode(coupon.code, code));
