import type { ProductRecord, UnitOfMeasure } from '#app/api/catalog/types';
import { packagesInOne } from './chosen-load';

it('counts pallets where the unit is named, and packages beside the catalogue', () => {
  const unitCurrent = { id: 'keg', packageType: 'Pallet' } as UnitOfMeasure;
  const keg = { id: 'keg', packagesPerPallet: 40, unitCurrent } as ProductRecord;
  const url = '/brands/all';
  expect(packagesInOne(keg, { configuration: 'QEL', pageName: 'Brand', url })).toBe(40);
  expect(packagesInOne(keg, { configuration: 'QEL', pageName: 'ProductDetailModal', url })).toBe(40);
  expect(packagesInOne(keg, { configuration: 'QEL', pageName: 'CartSidebar', url })).toBe(1);
  expect(packagesInOne(keg, { configuration: 'QEL', pageName: 'CartSidebar', url: '/cart' })).toBe(40);
  expect(packagesInOne(keg, { configuration: 'CZ', pageName: 'Brand', url })).toBe(1);
});
