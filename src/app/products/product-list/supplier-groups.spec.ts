import type { LineItem } from '#app/api/carts/types';
import { groupBySupplier } from './supplier-groups';

const line = (id: string, storeId: string, more: Partial<LineItem> = {}) =>
  ({ id, storeId, quantity: 1, supplierName: `Depot ${storeId}`, ...more }) as LineItem;

it('groups lines by supplier, in the order in which the suppliers come', () => {
  const lines = [
    line('1', 'B', { isSelected: true }),
    line('2', 'A'),
    line('3', 'B', { isGift: true }),
    line('4', 'C', { quantity: 0 }),
  ];
  expect(groupBySupplier(lines, (id) => (id === 'A' ? 'North' : undefined))).toMatchObject([
    { index: 1, totalSupplier: 3, supplierName: 'Depot B', isSelected: true, productCount: 2 },
    { index: 2, totalSupplier: 3, supplierName: 'North', isSelected: false, productCount: 1 },
    { index: 3, totalSupplier: 3, supplierName: 'Depot C', isSelected: false, productCount: 0 },
  ]);
});
