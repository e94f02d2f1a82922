/*
 * Runs the logic of the open order without its real dialog, through an empty component that
 * extends it. The customer's editor is replaced call by call: renew gives the order to edit,
 * recalculate its price, read its state just before saving, and save the result. The tests follow
 * an edit from its start through a changed line to saveEdit(), and check what is sent, shown and
 * told. They cover changes left earlier, payments, colleagues who were quicker, and prices that
 * have moved.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { of } from 'rxjs';
import type { Order } from '#app/api/orders/types';
import type { FeatureName } from '#app/core/config/feature-name';
import { StorageKey } from '#app/core/config/storage-key';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { updateOrder } from '#app/order-history/index';
import { plainNumbers as currencyFormat, settingsWith } from '../../../testing/settings-with';
import { shownAlert } from '../../../testing/shown-alert';
import { startStore } from '../../../testing/store-test-bed';
import { CustomerEditor } from '../edit/customer-editor';
import { leftOrders } from '../edit/left-orders';
import { OrderEdit } from '../edit/order-edit';
import { IssueDraft } from './issue-draft';
import { OpenOrder } from './open-order';

beforeEach(() => localStorage.setItem(StorageKey.userId, 'u-1'));

afterEach(() => {
  localStorage.clear();
  sessionStorage.clear();
});

const line = { id: 'l1', productId: 'lager', sku: 'lager', name: 'Lager', isGift: false, quantity: 2 };
/**
 * A minute ahead of the moment the tests are loaded, so that neither cancelling nor editing has
 * run out while they run.
 */
const end = new Date(Date.now() + 60_000).toISOString();
const order = {
  id: 'o1',
  number: 'CO1',
  status: 'Received',
  cancelEndDate: end,
  editEndDate: end,
  hasPaymentProvider: true,
  items: [line],
} as unknown as Order;
const withQuantity = (quantity: number): Order => ({
  ...order,
  items: [{ ...line, quantity }] as unknown as Order['items'],
});

/**
 * OpenOrder is abstract and injects both of these, so a component has to provide them. Each one
 * created gets its own edit and draft.
 */
@Component({ providers: [IssueDraft, OrderEdit], template: '' })
class Dialog extends OpenOrder {}

function openOrder(...features: FeatureName[]) {
  const { store } = startStore();
  store.dispatch(settingsFetched(settingsWith('EditOrder', ...features)));
  const fixture = TestBed.createComponent(Dialog);
  fixture.componentRef.setInput('order', order);
  TestBed.tick();
  return fixture.componentInstance;
}

it('keeps the changes that were left where their customer presses "Change" before they are back', async () => {
  const open = openOrder();
  leftOrders.keep({ ...order, changes: { before: [line], after: [{ ...line, quantity: 3 }] } });
  const answers: ((order: Order) => void)[] = [];
  vi.spyOn(TestBed.inject(CustomerEditor), 'renew').mockImplementation(
    () => new Promise((answer) => answers.push(answer)),
  );
  // Each call runs up to renew before it waits, so both answers are pending when the loop below
  // gives them. The first takes the changes that were left and turns the edit on; the second finds
  // it on and stops, or it would start over without them.
  const starts = [open.resumeEdit(), open.startEdit()];
  for (const answer of answers) answer(order);
  await Promise.all(starts);
  expect(open.edit.lineChanges()?.after).toMatchObject([{ productId: 'lager', quantity: 3 }]);
});

it('can still be changed where its changes leave less of it than is paid', async () => {
  const open = openOrder('CancelOrder');
  const editor = TestBed.inject(CustomerEditor);
  vi.spyOn(editor, 'renew').mockResolvedValue({ ...order, total: 900, paidTotal: 500 });
  // Paid 500 of 300 is true of the edited order only. The rights are judged by the stored one,
  // which is not marked as paid, so it can still be changed.
  const less = { ...withQuantity(1), total: 300, paidTotal: 500, isPaymentPaid: true };
  vi.spyOn(editor, 'recalculate').mockReturnValue(of(less));
  await open.startEdit();
  open.edit.changeLine(open.edit.rows()![0]!, 1);
  await vi.waitFor(() => expect(open.shown().total).toBe(300));
  expect([open.rights().canEdit, open.isHeldByPayment()]).toEqual([true, false]);
});

// "now" is what the server holds at the moment of saving. With 3 in place of 2, the edit starts
// again on the colleague's order; a paid order may not be edited, so it stays off. With 5, the
// order already is what was to be saved: that counts as a success without a second request.
it.each<[string, now: Order, isSaved: boolean, isSent: boolean, shown: number, isOn: boolean]>([
  ['saves what nobody else has changed', order, true, true, 5, false],
  ['shows what a colleague has made of it before anything is saved', withQuantity(3), false, false, 3, true],
  ['saves nothing in an order that is paid by now', { ...order, isPaid: true }, false, false, 2, false],
  ['knows what an earlier press has saved', withQuantity(5), true, false, 5, false],
])('%s', async (_, now, isSaved, isSent, shown, isOn) => {
  const open = openOrder();
  const editor = TestBed.inject(CustomerEditor);
  vi.spyOn(editor, 'renew').mockResolvedValue(order);
  vi.spyOn(editor, 'recalculate').mockReturnValue(of(withQuantity(5)));
  vi.spyOn(editor, 'read').mockReturnValue(of(now));
  const save = vi.spyOn(editor, 'save').mockImplementation(() => {
    // Once the edit has ended, shown() falls back to the store, so the saved 5 must be there.
    TestBed.inject(Store).dispatch(updateOrder(withQuantity(5)));
    return of(withQuantity(5));
  });
  await open.startEdit();
  open.edit.changeLine(open.edit.rows()![0]!, 5);
  expect(await open.saveEdit()).toBe(isSaved);
  expect(save).toHaveBeenCalledTimes(isSent ? 1 : 0);
  expect([open.shown().items[0]?.quantity, open.edit.isOn()]).toEqual([shown, isOn]);
  expect(shownAlert()?.key).toBe(
    isSaved ? undefined : `order-history.changed-since-read${isOn ? ' order-details.edit.theirs-stand' : ''}`,
  );
});

it.each<[string, read: number, now: number, maySeePrices: boolean, isSaved: boolean]>([
  ['shows first what an order costs by now that has become dearer', 300, 400, true, false],
  ['asks nobody about an order that has become cheaper', 400, 300, true, true],
  ['asks nobody who may not see what it costs', 300, 400, false, true],
])('%s', async (_, read, now, maySeePrices, isSaved) => {
  const open = openOrder();
  const store = TestBed.inject(Store);
  // A store without a currency format stands for a customer who may not see prices.
  store.dispatch(settingsStoreFetched([{ id: '', settings: maySeePrices ? { currencyFormat } : {} }]));
  const editor = TestBed.inject(CustomerEditor);
  let total = read;
  vi.spyOn(editor, 'renew').mockResolvedValue(order);
  vi.spyOn(editor, 'read').mockReturnValue(of(order));
  // Reads the total at each call, so a later change of it is a new price from the server.
  vi.spyOn(editor, 'recalculate').mockImplementation(() => of({ ...withQuantity(5), total }));
  const save = vi.spyOn(editor, 'save').mockReturnValue(of(withQuantity(5)));
  await open.startEdit();
  open.edit.changeLine(open.edit.rows()![0]!, 5);
  // The first price has to be in before the total changes. Otherwise the customer would have read
  // the new one already, and nothing would have risen.
  await vi.waitFor(() => expect(open.edit.canSave()).toBe(true));
  total = now;
  expect(await open.saveEdit()).toBe(isSaved);
  expect(save).toHaveBeenCalledTimes(isSaved ? 1 : 0);
  expect(shownAlert()?.key).toBe(isSaved ? undefined : 'order-details.edit.risen');
  if (isSaved) return;
  expect([open.shown().total, open.edit.canSave()]).toEqual([now, true]);
  // The 400 was shown by the first attempt and is now the price read. 400 is not more than 400, so
  // the second press saves.
  expect(await open.saveEdit()).toBe(true);
});
