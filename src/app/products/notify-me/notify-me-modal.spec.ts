/*
 * Tests both faces of the modal. Without a product it is a notice, and closing it may change the
 * address. With one it is a form, whose button has to follow the typed amount and the state of the
 * request.
 */
import { Location } from '@angular/common';
import { TestBed } from '@angular/core/testing';
import type { ProductRecord } from '#app/api/catalog/types';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { startStore } from '../../../testing/store-test-bed';
import { NotifyMeModal } from './notify-me-modal';

/**
 * The product is set before the first rendering; undefined brings up the notice.
 */
function start(product?: ProductRecord) {
  const { http } = startStore();
  const fixture = TestBed.createComponent(NotifyMeModal);
  fixture.componentRef.setInput('product', product);
  return { fixture, http, element: fixture.nativeElement as HTMLElement };
}

it.each([
  [true, '/orders'],
  [false, '/brands/all'],
])('with an open order %s, the address after the notice is %s', async (isOrderOpen, address) => {
  const { element, fixture } = start();
  const location = TestBed.inject(Location);
  // A known address to start from, so the second row can prove that it is left alone when no order
  // is open.
  location.replaceState('/brands/all');
  if (isOrderOpen) TestBed.inject(ModalService).toggleModal(ModalId.order, true);
  await fixture.whenStable();
  element.querySelector('button')?.click();
  expect(location.path()).toBe(address);
});

it('sends how much somebody waits for, and can be sent again after a failure', async () => {
  const { element, fixture, http } = start({ id: 'p-1', sku: '1' } as ProductRecord);
  await fixture.whenStable();
  const send = () => element.querySelector<HTMLButtonElement>('footer button');
  const field = element.querySelector('input');
  if (!field) throw new Error('no field');
  // Nothing is typed yet, so the amount is 0 and the button is locked.
  expect(send()?.disabled).toBe(true);
  field.value = '4';
  field.dispatchEvent(new Event('input'));
  await fixture.whenStable();
  // One click is enough to leave the field and send.
  expect(send()?.disabled).toBe(false);
  field.dispatchEvent(new Event('blur'));
  send()?.click();
  // Fails unless exactly one request matches, so a click that sent twice would show here.
  const request = http.expectOne(({ url }) => url.endsWith('back-in-stock-subscriptions'));
  expect(request.request.body).toEqual({ productId: 'p-1', quantity: 4 });
  request.flush(null, { status: 500, statusText: 'Error' });
  await fixture.whenStable();
  // The amount is still there, so the button is free again only if the failure has reset
  // `isSending`.
  expect(send()?.disabled).toBe(false);
});
