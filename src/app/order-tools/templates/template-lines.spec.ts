import type { LineItem } from '#app/api/carts/types';
import { totalsOf } from './template-lines';

it('counts in the total of a template what would be paid for now: nothing that is free or sold out', () => {
  const line = { isInStock: true, extendedPrice: 900, discountTotal: 100, taxPercentRate: 0.2 } as LineItem;
  const lines = [line, { ...line, isGift: true }, { ...line, isInStock: false }];
  expect(totalsOf(lines)).toEqual({
    subTotal: 1000,
    emptiesDepositTotal: 0,
    taxTotal: 180,
    discountTotal: 100,
    total: 1180,
  });
});
