import type { Cart } from '#app/api/carts/types';

/** A cart, or an order, template or suggestion with totals of the same names. */
type Amounts = Partial<
  Pick<Cart, 'couponDiscountAmount' | 'discountTotal' | 'emptiesDepositTotal' | 'emptiesReturnTotal'>
>;

interface Savings {
  promotions: number;
  coupon: number;
  total: number;
}

export function savingsOf({ discountTotal = 0, couponDiscountAmount: coupon = 0 }: Amounts): Savings {
  // Some depots count the coupon in, others beside it.
  const promotions = Math.max(discountTotal - coupon, 0);
  return { promotions, coupon, total: promotions + coupon };
}

/** What is left of the deposit once the returned empties are paid back. */
export function emptiesBalanceOf({ emptiesDepositTotal = 0, emptiesReturnTotal = 0 }: Amounts) {
  return {
    amount: Math.abs(emptiesDepositTotal - emptiesReturnTotal),
    isReturned: emptiesDepositTotal <= emptiesReturnTotal,
  };
}
