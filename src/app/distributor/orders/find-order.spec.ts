/*
 * Checks how an order is found by its number, with the server's answers supplied by hand. The
 * search is subscribed to first and its pending list requests are then answered one by one, so the
 * single emitted value shows which match won.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import type { Order } from '#app/api/orders/types';
import { startStore } from '../../../testing/store-test-bed';
import { DistributorOrders } from './distributor-orders';

const route = { provide: ActivatedRoute, useValue: { snapshot: { data: { pageType: 'NewOrders' } } } };

it.each([
  ['the end of its number', '2866', 'CO2866'],
  ['its whole number, where another one ends alike', 'CO1', 'CO1'],
  ['the end of its number, where it is the latest that ends so', '66', 'CO3166'],
  ['no other number', '2867', undefined],
])('finds an order in all lists by %s', (_, typed, expected) => {
  const { http } = startStore(DistributorOrders, route);
  const found = vi.fn();
  TestBed.inject(DistributorOrders)
    .find(typed)
    .subscribe((opened) => found(opened?.order.number));
  const lists = http.match(({ url }) => url.includes('/distributor/orders/search'));
  // One entry for each list, in the order of the requests. For 'CO1' the second answer gives XCO1,
  // which ends alike, and the third replaces it with the whole number.
  const listed = [['CO2866', 'CO3166', 'CO66'], ['XCO1'], ['CO1'], ['XCO1']];
  for (const [index, numbers] of listed.entries()) {
    const orders = numbers.map((number) => {
      // For '66' all three orders of the first list match, and the later date keeps CO3166 ahead
      // of CO66.
      const createdDate = number === 'CO3166' ? '2026-12-30T08:00:00Z' : '2026-12-20T08:00:00Z';
      return { id: number, number, createdDate, items: [] as Order['items'] } as Order;
    });
    // A whole match ends the search and cancels what is still pending; flushing a cancelled
    // request would throw.
    if (!lists[index]?.cancelled) lists[index]?.flush({ orders, totalCount: orders.length, statuses: [] });
  }
  expect(found).toHaveBeenCalledExactlyOnceWith(expected);
});

it('looks for an order as far back as the list reaches', () => {
  const { http } = startStore(DistributorOrders, route);
  const orders = TestBed.inject(DistributorOrders);
  const startDate = '2020-01-01T00:00:00.000Z';
  orders.search({ ...orders.criteria(), startDate });
  orders.find('CO1').subscribe();
  const asked = http.match(({ url }) => url.includes('/distributor/orders/search'));
  expect(asked.map(({ request }) => request.body as object)).toEqual(
    Array.from({ length: 4 }, () => expect.objectContaining({ startDate }) as unknown),
  );
});
