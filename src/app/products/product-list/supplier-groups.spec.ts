import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import type { Cart, LineItem } from '#app/api/carts/types';
import { cartFetched } from '#app/cart/index';
import { settingsReducer } from '#app/core/settings/reducer';
import { slicesOf } from '#app/core/store/area-features';
import { cartFeatures } from '#app/cart/features';
import { startStore } from '../../../testing/store-test-bed';
import { LineSelection } from './line-selection';
import { groupBySupplier } from './supplier-groups';

const line = (id: string, storeId: string, more: Partial<LineItem> = {}) =>
  ({ id, storeId, quantity: 1, supplierName: `Depot ${storeId}`, ...more }) as LineItem;

it('groups lines by supplier, in the order in which the suppliers come', () => {
  const lines = [line('1', 'B', { isSelected: true }), line('2', 'A'), line('3', 'B', { isGift: true })];
  expect(groupBySupplier(lines, (id) => (id === 'A' ? 'North' : undefined))).toMatchObject([
    { index: 1, totalSupplier: 2, supplierName: 'Depot B', isSelected: true, productCount: 2 },
    { index: 2, totalSupplier: 2, supplierName: 'North', isSelected: false, productCount: 1 },
  ]);
});

it('leaves the lines of other lists selected', () => {
  const { store } = startStore({ ...slicesOf(cartFeatures), settings: settingsReducer });
  const items = [
    line('beer', 'A', { isSelected: true }),
    line('crate', 'A', { isSelected: true }),
    line('ale', 'B'),
  ];
  store.dispatch(cartFetched({ id: 'cart', items } as Cart));
  const dispatch = vi.spyOn(TestBed.inject(Store), 'dispatch');
  const selection = TestBed.inject(LineSelection);
  selection.select(['ale'], true);
  selection.select(['beer'], false);
  expect(dispatch.mock.calls.map(([action]) => (action as unknown as { payload: unknown }).payload)).toEqual([
    { itemIds: ['beer', 'crate', 'ale'] },
    { itemIds: ['crate'] },
  ]);
});
