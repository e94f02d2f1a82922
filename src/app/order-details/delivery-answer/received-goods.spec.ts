/*
 * Opens the content of the delivery dialog with a made-up order, presses its controls through DOM
 * events and compares what the given output emits. Counted quantities arrive through the product
 * service's event and are matched to a line by its id. Each test begins with show(), whose given
 * array goes on filling while press() drives the component. Counts are kept under the id of the
 * order, 'o1' throughout, and so outlive the component that took them.
 */
import { CUSTOM_ELEMENTS_SCHEMA } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { TranslatePipe } from '@ngx-translate/core';
import { EMPTY } from 'rxjs';
import type { Order, OrderLineItem } from '#app/api/orders/types';
import { ProductService } from '#app/catalog/index';
import { StorageKey } from '#app/core/config/storage-key';
import { RadioComponent } from '#app/ui/radio/radio';
import { startStore } from '../../../testing/store-test-bed';
import { type Received, ReceivedGoods } from './received-goods';

async function show(items: Partial<OrderLineItem>[], hasInvoice = false) {
  const imports = [RadioComponent, TranslatePipe];
  // Radio buttons and translations stay real. The schema lets kav-button stand as a plain element,
  // so kavClick can be sent as a simple DOM event. TestBed refuses an override once anything was
  // created or injected, so this comes first.
  TestBed.overrideComponent(ReceivedGoods, { set: { imports, schemas: [CUSTOM_ELEMENTS_SCHEMA] } });
  startStore();
  const fixture = TestBed.createComponent(ReceivedGoods);
  fixture.componentRef.setInput('order', {
    id: 'o1',
    number: 'CO1',
    hasInvoice,
    items,
    itemsCount: 2,
  } as Order);
  fixture.componentRef.setInput('texts', 'ask.');
  // firstValueFrom rejects on an empty stream, so a partial delivery gets through here only while
  // the feature that asks for reasons is off.
  fixture.componentRef.setInput('reasons', EMPTY);
  const given: Received[] = [];
  fixture.componentInstance.given.subscribe((received) => given.push(received));
  await fixture.whenStable();
  const press = async (selector: string, event: string) => {
    fixture.nativeElement.querySelector(selector)?.dispatchEvent(new Event(event));
    await fixture.whenStable();
  };
  return { given, press };
}

it('asks only about what was to arrive, and also tells of the empties that went back', async () => {
  const items = [
    { productId: 'lager', quantity: 2 },
    { productId: 'crate', quantity: 5, isReturnableEmpty: true },
  ];
  const { given, press } = await show(items);
  await press('kav-button', 'kavClick');
  const sent = items.map(({ productId, quantity }) => ({ productId, quantity, isGift: false }));
  expect(given).toEqual([{ isDeliveredInFull: true, items: sent }]);
});

it('takes what was ordered for sent where an invoice is there, and no quantity of it', async () => {
  // The first line names no delivered quantity and falls back to the 2 ordered. The second keeps
  // its 0, because a default replaces undefined alone.
  const { given, press } = await show([{ quantity: 2 }, { quantity: 3, deliveredQuantity: 0 }], true);
  await press('kav-button', 'kavClick');
  expect(given).toMatchObject([{ isDeliveredInFull: true, items: [{ quantity: 2 }, { quantity: 0 }] }]);
});

const count = (id: string, quantity: number) =>
  TestBed.inject(ProductService).changeProductQuantityEvent.next({
    id,
    productId: 'stout',
    isGift: false,
    quantity,
  });

it('goes on where somebody has stopped counting, unless something else was sent by then', async () => {
  localStorage.setItem(StorageKey.userId, 'u-1');
  const items = [
    { id: 'l1', productId: 'lager', quantity: 2 },
    { id: 'l2', productId: 'stout', quantity: 3 },
  ];
  const first = await show(items);
  await first.press('.option-card:last-child input', 'change');
  // Kept at once, without a confirmation: received 2 and 1, against sent 2 and 3.
  count('l2', 1);
  TestBed.resetTestingModule();
  const second = await show(items);
  await second.press('kav-button', 'kavClick');
  expect(second.given).toMatchObject([
    { isDeliveredInFull: false, items: [{ quantity: 2 }, { quantity: 1 }] },
  ]);
  TestBed.resetTestingModule();
  // Now 2 and 4 are sent, which differs from the 2 and 3 kept with the count. The count is passed
  // over, and the choice is back at "in full".
  const third = await show([items[0]!, { ...items[1], quantity: 4 }]);
  await third.press('kav-button', 'kavClick');
  expect(third.given).toMatchObject([{ isDeliveredInFull: true, items: [{ quantity: 2 }, { quantity: 4 }] }]);
  localStorage.clear();
  sessionStorage.clear();
});

it('counts each line by itself, also of one product', async () => {
  const { given, press } = await show([
    { id: 'l1', productId: 'stout', quantity: 2 },
    { id: 'l2', productId: 'stout', quantity: 1 },
  ]);
  await press('.option-card:last-child input', 'change');
  // Both lines are of stout, so a search by product would have changed the first one. By id, 2 and
  // 1 become 2 and 0.
  count('l2', 0);
  await press('kav-button', 'kavClick');
  // Then the rest turns up.
  await press('.option-card input', 'change');
  await press('kav-button', 'kavClick');
  expect(given.map(({ items }) => items.map(({ quantity }) => quantity))).toEqual([
    [2, 0],
    [2, 1],
  ]);
});
