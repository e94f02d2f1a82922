/*
 * Checks which left order is opened with a list when the address names none: one kept with a null
 * day is opened, one with an undefined day is not.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import type { Order } from '#app/api/orders/types';
import { StorageKey } from '#app/core/config/storage-key';
import { leftOrders } from '#app/order-details/index';
import { PagedList } from '#app/ui/paged-list/paged-list';
import { openNamedOrder } from './named-order';

it.each([
  ['the order that was left there', null, ['a']],
  ['no order that a sub-distributor has left on his other side', undefined, []],
])('opens with a portal’s list %s', (_, day, expected) => {
  localStorage.setItem(StorageKey.userId, 'u-1');
  leftOrders.keep({ id: 'a', number: 'a', changes: { before: [], after: [] }, day });
  const opened: string[] = [];
  const rows = [{ id: 'a', number: 'a' } as Order];
  const list = new PagedList<Order>(
    50,
    () => of({ rows, totalCount: 1 }),
    ({ id }) => id,
  );
  list.restart();
  const open = ({ id }: { id: string }) => {
    opened.push(id);
    return Promise.resolve();
  };
  const orders = { list, hasChangeable: true, openOrder: open, open: () => Promise.resolve() };
  TestBed.runInInjectionContext(() => openNamedOrder(orders, () => undefined));
  // Runs the effect that looks for the wanted number among the rows; until then nothing is opened.
  TestBed.tick();
  expect(opened).toEqual(expected);
  // Otherwise the kept order could still be found by the next case.
  leftOrders.take('a');
  localStorage.clear();
});
