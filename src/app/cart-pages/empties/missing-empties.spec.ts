/*
 * Checks how the empties are derived from cart lines that name their container only by
 * `returnableEmptySku`.
 */
import type { LineItem } from '#app/api/carts/types';
import type { Product } from '#app/api/catalog/types';
import { emptiesOfCart, missingEmpties } from './missing-empties';

const crate = { sku: 'E1' } as Product;
const keg = { sku: 'E2', unitsOfMeasure: [{ sku: 'E2-pal' }] } as Product;
const line = (returnableEmptySku: string, quantity: number) =>
  ({ sku: `of ${returnableEmptySku}`, quantity, product: { returnableEmptySku } }) as LineItem;

// The two E1 lines add up to 3 + 4 = 7. 'E2-pal' is the SKU of a unit of the keg, yet its 2 count
// for E2.
it('counts the containers of all lines, also those named by a unit', () => {
  const lines = [line('E1', 3), line('E1', 4), line('E2-pal', 2)];
  expect(missingEmpties([crate, keg], lines, [])).toEqual([
    { empty: crate, quantity: 7 },
    { empty: keg, quantity: 2 },
  ]);
  expect(emptiesOfCart([crate, keg], [line('E1', 1)])).toEqual([crate]);
});

// E1 falls out because it is in the cart, even with 1 against 3 containers; E2 because it is
// listed as unwanted.
it('leaves alone what is in the cart and what the user took out', () => {
  const inCart = { sku: 'E1', isReturnableEmpty: true, quantity: 1 } as LineItem;
  expect(missingEmpties([crate, keg], [line('E1', 3), line('E2', 1), inCart], ['E2'])).toEqual([]);
});
