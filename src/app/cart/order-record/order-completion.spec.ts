/*
 * Checks how a lost order is settled against the server's list of orders, and where an emptied
 * cart is noted. The first suite feeds `settleLost` a stored record and a faked answer, then reads
 * what it emits. The last test uses `OrderRecords` alone, with `localStorage` as the witness.
 */
import { TestBed } from '@angular/core/testing';
import type { Order } from '#app/api/orders/types';
import { startStore } from '../../../testing/store-test-bed';
import { OrderCompletion } from './order-completion';
import type { OrderRecord } from './order-record';
import { OrderRecords } from './order-records';

const lager = { id: 'l-1', productId: 'lager', quantity: 24, storeId: 'store-1' };

/** Regulars order the same again and again. */
const orderOf = (number: string): Order => ({ number, items: [lager] }) as unknown as Order;

describe('a lost order', () => {
  it.each<[string, string[], string[] | null]>([
    ['is the new one in the list', ['5', '4', '3'], ['5']],
    ['is none from before the press, also where one between them is gone', ['3', '2'], null],
  ])('%s', (_, listed, expected) => {
    const { http } = startStore();
    // Orders 4 and 3 are known from before the press. So 5, 4, 3 yields only 5, and 3, 2 yields
    // nothing, though 2 is named nowhere here.
    localStorage.setItem('order-records', JSON.stringify({ placed: ['4', '3'] }));
    // Lost two minutes ago, which is long enough to give up: were it still expected, `settleLost`
    // would throw instead of emitting null.
    const record: OrderRecord = {
      userId: '',
      outletId: 'out-1',
      storeId: 'store-1',
      sentAt: Date.now() - 120_000,
      lostAt: Date.now() - 120_000,
      lines: [lager],
      earlier: ['4', '3'],
    };
    // Stays undefined if nothing is emitted, so a missing answer cannot pass for the null that
    // means no order arrived.
    let found: string[] | null | undefined;
    TestBed.inject(OrderCompletion)
      .settleLost(record)
      .subscribe((orders) => (found = orders?.map(({ number }) => number) ?? null));
    http.expectOne(({ url }) => url.endsWith('/orders/latest')).flush(listed.map(orderOf));
    expect(found).toEqual(expected);
  });
});

it('an empty cart is noted apart from the orders that another window may be writing', () => {
  startStore();
  const records = TestBed.inject(OrderRecords);
  const cart = { outletId: 'out-1', storeId: 'store-1' };
  records.noteEmpty(cart);
  expect([localStorage.getItem('order-records'), records.emptyAt(cart)]).toEqual([null, expect.any(Number)]);
});
