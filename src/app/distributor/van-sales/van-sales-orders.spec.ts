import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import type { Order } from '#app/api/orders/types';
import { startStore } from '../../../testing/store-test-bed';
import { portalOrderAnswered } from '../order-dialog/step-news';
import { VanSalesOrders } from './van-sales-orders';

const order = (id: string, itemsQuantity: number) =>
  ({ id, itemsQuantity, status: 'Confirmed', items: [] }) as Partial<Order> as Order;

it.each([
  ['what the server has made of it', 7],
  ['what was saved, where the list does not come', null],
])('keeps its place when an order is saved, and shows %s', (_, counted) => {
  const { http } = startStore(VanSalesOrders);
  const orders = TestBed.inject(VanSalesOrders);
  const search = () => http.expectOne('/storefrontapi/kav/vsm/orders/search');
  const listed = () => orders.list.rows().map(({ id, itemsQuantity }) => `${id}${itemsQuantity}`);
  orders.restart();
  search().flush({ orders: [order('a', 3), order('b', 3)], totalCount: 2, statuses: [] });
  TestBed.inject(Store).dispatch(portalOrderAnswered({ id: 'b', order: order('b', 2) }));
  expect(listed()).toEqual(['a3', 'b2']);
  if (counted) search().flush({ orders: [order('a', 3), order('b', counted)], totalCount: 2, statuses: [] });
  else search().error(new ProgressEvent('error'));
  expect(listed()).toEqual(['a3', `b${counted ?? 2}`]);
});
