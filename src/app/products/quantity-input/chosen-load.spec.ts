/*
 * Checks in which places quantities count whole loads, and how packages become such loads.
 */
import type { LineItem } from '#app/api/carts/types';
import type { UnitOfMeasure } from '#app/api/catalog/types';
import { countsLoads, inChosenLoad } from './chosen-load';

it('shows pallets where the unit is named, and packages beside the catalogue', () => {
  const url = '/brands/all';
  expect(countsLoads({ configuration: 'QEL', pageName: 'Brand', url })).toBe(true);
  expect(countsLoads({ configuration: 'QEL', pageName: 'ProductDetailModal', url })).toBe(true);
  // Same address, but the sidebar is none of the pages that name the unit; below, the address of
  // the cart is enough for it.
  expect(countsLoads({ configuration: 'QEL', pageName: 'CartSidebar', url })).toBe(false);
  expect(countsLoads({ configuration: 'QEL', pageName: 'CartSidebar', url: '/cart' })).toBe(true);
  expect(countsLoads({ configuration: 'CZ', pageName: 'Brand', url })).toBe(false);
});

it('counts by what the product of a line says that a pallet holds', () => {
  const unitCurrent = { packageType: 'Pallet' } as UnitOfMeasure;
  const line = { unitCurrent, product: { packagesPerPallet: 20 } } as LineItem;
  // 40 packages at 20 to the pallet are 2 pallets; with "Unit" the 40 stay as they are.
  expect(inChosenLoad(40, line)).toBe(2);
  expect(inChosenLoad(40, { ...line, unitCurrent: { ...unitCurrent, packageType: 'Unit' } })).toBe(40);
});
