/*
 * Follows the van sales man's list through saving, payment, leaving the page and loss of the
 * network. The tests dispatch the same store actions that an order dialog would cause and answer
 * the search requests by hand. What matters is which orders are listed after each step, and
 * whether they come from the server, from the action or from the kept reply.
 */
import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import type { Order } from '#app/api/orders/types';
import { offlineSince } from '#app/core/settings/app-mode';
import { workOnline } from '#app/core/settings/work-online';
import { StorageService } from '#app/core/storage/storage-service';
import { paymentOf } from '#app/order-history/index';
import { startStore } from '../../../testing/store-test-bed';
import { portalPaymentRead } from '../order-dialog/payment-news';
import { portalOrderAnswered } from '../order-dialog/step-news';
import { VanSalesOrders } from './van-sales-orders';

/**
 * Only the fields that the tests look at are filled in, hence the cast.
 */
const order = (id: string, itemsQuantity: number) =>
  ({ id, itemsQuantity, status: 'Confirmed', items: [] }) as Partial<Order> as Order;

// The saved order says 2. In the first case the server then counts 7, which wins; in the second
// the request fails and 2 stays.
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
  // The saved order shows at once in its old place, before the renewed list has come.
  expect(listed()).toEqual(['a3', 'b2']);
  if (counted) search().flush({ orders: [order('a', 3), order('b', counted)], totalCount: 2, statuses: [] });
  else search().error(new ProgressEvent('error'));
  expect(listed()).toEqual(['a3', `b${counted ?? 2}`]);
});

it('knows that an order was paid also when it is opened again, with the network or without', () => {
  const { http } = startStore(VanSalesOrders);
  const orders = TestBed.inject(VanSalesOrders);
  const isPaid = () => orders.list.rows().map((listed) => listed.isPaid);
  orders.restart();
  const search = () => http.expectOne('/storefrontapi/kav/vsm/orders/search');
  search().flush({ orders: [order('a', 3), order('b', 3)], totalCount: 2, statuses: [] });
  // Only the payment part of the order travels with the action, and it is merged into the listed
  // order.
  const payment = paymentOf({ ...order('b', 3), isPaid: true });
  TestBed.inject(Store).dispatch(portalPaymentRead({ id: 'b', payment }));
  expect(isPaid()).toEqual([undefined, true]);
  // With this mode stored, the failed search is answered from the kept reply, which must have
  // learned of the payment too.
  localStorage.setItem('mode', JSON.stringify(offlineSince(0)));
  orders.restart();
  search().error(new ProgressEvent('error'));
  expect(isPaid()).toEqual([undefined, true]);
  // The stored mode and the kept orders would otherwise carry over into the next test.
  localStorage.clear();
});

it('still has without the network what is left to bring, also where he had left the page, and then what is new', () => {
  const { http } = startStore();
  const visit = () => {
    // A child injector plays one visit to the page: destroying it ends the page's own
    // subscriptions, while services of the parent live on.
    const page = createEnvironmentInjector([VanSalesOrders], TestBed.inject(EnvironmentInjector));
    const orders = page.get(VanSalesOrders);
    orders.restart();
    const search = http.expectOne('/storefrontapi/kav/vsm/orders/search');
    return { page, search, listed: () => orders.list.rows().map(({ id, status }) => `${id} ${status}`) };
  };
  const { page, search } = visit();
  search.flush({ orders: ['a', 'b', 'c'].map((id) => order(id, 3)), totalCount: 3, statuses: [] });
  // From here on only the service that keeps the orders can hear of answers.
  page.destroy();
  const tell = (id: string, status: Order['status']) =>
    TestBed.inject(Store).dispatch(portalOrderAnswered({ id, order: { ...order(id, 3), status } }));
  // The delivered order has to go from the kept list, whereas the cancelled one stays with its new
  // status.
  tell('a', 'Confirmed delivery');
  tell('b', 'Cancelled');
  // ActionsSubject hands its last action to each new subscriber. A neutral one in between keeps
  // the second visit from receiving the answer for b as if it were news.
  TestBed.inject(Store).dispatch({ type: 'He opens the page again' });

  localStorage.setItem('mode', JSON.stringify(offlineSince(0)));
  const later = visit();
  later.search.error(new ProgressEvent('error'));
  expect(later.listed()).toEqual(['b Cancelled', 'c Confirmed']);

  // The device may have had a network all along, and then says nothing of its return.
  workOnline(TestBed.inject(StorageService), TestBed.inject(Store));
  // Going online asks again without any step by the user, and the reply replaces the kept orders b
  // and c.
  const renewal = http.expectOne('/storefrontapi/kav/vsm/orders/search');
  renewal.flush({ orders: [order('d', 3)], totalCount: 1, statuses: [] });
  expect(later.listed()).toEqual(['d Confirmed']);
  localStorage.clear();
});
