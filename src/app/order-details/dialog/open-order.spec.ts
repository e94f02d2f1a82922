import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { Order } from '#app/api/orders/types';
import { StorageKey } from '#app/core/config/storage-key';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { CustomerEditor } from '../edit/customer-editor';
import { leftOrders } from '../edit/left-orders';
import { OrderEdit } from '../edit/order-edit';
import { IssueReport } from './issue-report';
import { OpenOrder } from './open-order';

afterEach(() => {
  localStorage.clear();
  sessionStorage.clear();
});

it('keeps the changes that were left where their customer presses "Change" before they are back', async () => {
  localStorage.setItem(StorageKey.userId, 'u-1');
  const { store } = startStore(OpenOrder, OrderEdit, IssueReport);
  store.dispatch(settingsFetched(settingsWith('EditOrder')));
  const line = { id: 'l1', productId: 'lager', isGift: false, quantity: 2 };
  const order = {
    id: 'o1',
    number: 'CO1',
    status: 'Received',
    editEndDate: new Date(Date.now() + 60_000).toISOString(),
    hasPaymentProvider: true,
    items: [line],
  } as unknown as Order;
  leftOrders.keep({ ...order, changes: { before: [line], after: [{ ...line, quantity: 3 }] } });
  const answers: ((order: Order) => void)[] = [];
  vi.spyOn(TestBed.inject(CustomerEditor), 'renew').mockImplementation(
    () => new Promise((answer) => answers.push(answer)),
  );
  const open = TestBed.inject(OpenOrder);
  open.order = signal(order);
  open.isReadOnly = signal(false);
  TestBed.tick();
  const starts = [open.resumeEdit(), open.startEdit()];
  for (const answer of answers) answer(order);
  await Promise.all(starts);
  expect(open.edit.lineChanges()?.after).toMatchObject([{ productId: 'lager', quantity: 3 }]);
});
