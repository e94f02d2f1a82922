/*
 * Checks the amounts of `totalsOf` with one small list of lines.
 */
import type { LineItem } from '#app/api/carts/types';
import { totalsOf } from './template-lines';

// The paid line gives 900 + 100 = 1000 before its discount and 900 × 0.2 = 180 of tax. The empties
// take off 300, so the total is 1000 − 300 + 180 = 880.
it('counts in the total of a template what would be paid for now: nothing free or sold out, less what empties bring', () => {
  const line = { isInStock: true, extendedPrice: 900, discountTotal: 100, taxPercentRate: 0.2 } as LineItem;
  const empties = { ...line, extendedPrice: 300, discountTotal: 0, isReturnableEmpty: true };
  const lines = [line, { ...line, isGift: true }, { ...line, isInStock: false }, empties];
  expect(totalsOf(lines)).toEqual({
    subTotal: 1000,
    emptiesDepositTotal: 0,
    emptiesReturnTotal: 300,
    taxTotal: 180,
    discountTotal: 100,
    total: 880,
  });
});
