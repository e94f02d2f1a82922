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

/** In per cent. */
export const taxRateOf = ({ items }: TotalsRecord): number => 100 * (items?.[0]?.taxPercentRate ?? 0);
