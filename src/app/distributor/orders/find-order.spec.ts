import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import type { Order } from '#app/api/orders/types';
import { startStore } from '../../../testing/store-test-bed';
import { DistributorOrders } from './distributor-orders';

it.each([
  ['the end of its number', '2866', 'CO2866'],
  ['its whole number, where another one ends alike', 'CO1', 'CO1'],
  ['no other number', '2867', undefined],
])('finds an order in all lists by %s', (_, typed, expected) => {
  const route = { provide: ActivatedRoute, useValue: { snapshot: { data: { pageType: 'NewOrders' } } } };
  const { http } = startStore(DistributorOrders, route);
  const found = vi.fn();
  TestBed.inject(DistributorOrders)
    .find(typed)
    .subscribe((opened) => found(opened?.order.number));
  const lists = http.match(({ url }) => url.includes('/distributor/orders/search'));
  for (const [index, number] of ['CO2866', 'XCO1', 'CO1', 'XCO1'].entries()) {
    const order = { id: number, number, items: [] as Order['items'] } as Order;
    if (!lists[index]?.cancelled) lists[index]?.flush({ orders: [order], totalCount: 1, statuses: [] });
  }
  expect(found).toHaveBeenCalledExactlyOnceWith(expected);
});
