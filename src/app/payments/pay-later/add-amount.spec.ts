/*
 * Types amounts into the dialog for paying a part and reads from `aria-invalid` which of them are
 * refused.
 */
import { TestBed } from '@angular/core/testing';
import type { Order } from '#app/api/orders/types';
import { settingsStoreFetched } from '#app/core/settings/actions';
import { plainNumbers } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { AddAmount } from './add-amount';

it('proposes no amount where a part is paid and nobody says how much, and takes the smallest part but not the whole', async () => {
  const { store } = startStore();
  const settings = {
    currencyFormat: plainNumbers,
    partialPaymentsEnabled: true,
    partialPaymentsMinimumAmount: 500,
  };
  store.dispatch(settingsStoreFetched([{ id: '', settings }]));
  const fixture = TestBed.createComponent(AddAmount);
  // One payment is paid but no sum is given, so what is left is unknown: the field starts empty
  // instead of proposing 900.
  const order = { number: 'CO1', total: 900, payments: [{ status: 'Paid' }] } as Order;
  fixture.componentRef.setInput('order', order);
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  const field = page.querySelector('input') as HTMLInputElement;
  const pay = async (amount: string) => {
    field.value = amount;
    field.dispatchEvent(new Event('input'));
    page.querySelector('form')?.dispatchEvent(new Event('submit'));
    await fixture.whenStable();
    return field.getAttribute('aria-invalid');
  };
  expect([field.value, page.textContent?.includes('payments.part-paid')]).toEqual(['', true]);
  expect(page.textContent).not.toContain('payments.to-pay');
  // The three run in turn on one field, and typing clears the last verdict. 900 is the whole total
  // though a part is paid, 499 is below the minimum of 500, and 500 just reaches it.
  expect([await pay('900'), await pay('499'), await pay('500')]).toEqual(['true', 'true', null]);
});
