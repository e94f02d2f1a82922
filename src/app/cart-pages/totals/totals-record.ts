import type { Cart, LineItem } from '#app/api/carts/types';

/** A cart, or an order, template or suggestion with totals of the same names. */
export type TotalsRecord = Partial<
  Pick<
    Cart,
    | 'subTotal'
    | 'extendedPriceTotal'
    | 'discountTotal'
    | 'couponDiscountAmount'
    | 'emptiesDepositTotal'
    | 'emptiesReturnTotal'
    | 'taxTotal'
    | 'exciseTotal'
    | 'fixedDeliveryCharge'
    | 'itemsWeight'
    | 'palletsQuantity'
    | 'hectoLiterPerOrder'
    | 'total'
  >
> & { items?: readonly Pick<LineItem, 'taxPercentRate'>[] };

export interface Savings {
  promotions: number;
  coupon: number;
  total: number;
}

export function savingsOf({ discountTotal = 0, couponDiscountAmount: coupon = 0 }: TotalsRecord): Savings {
  // Some depots count the coupon in, others beside it.
  const promotions = Math.max(discountTotal - coupon, 0);
  return { promotions, coupon, total: promotions + coupon };
}

/** What is left of the deposit once the returned empties are paid back. */
export function emptiesBalanceOf({ emptiesDepositTotal = 0, emptiesReturnTotal = 0 }: TotalsRecord) {
  return {
    amount: Math.abs(emptiesDepositTotal - emptiesReturnTotal),
    isReturned: emptiesDepositTotal <= emptiesReturnTotal,
  };
}

/** In per cent. */
export const taxRateOf = ({ items }: TotalsRecord): number => 100 * (items?.[0]?.taxPercentRate ?? 0);
