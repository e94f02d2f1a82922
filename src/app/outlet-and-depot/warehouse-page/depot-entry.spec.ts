import { TestBed } from '@angular/core/testing';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { startStore } from '../../../testing/store-test-bed';
import { DepotEntry } from './depot-entry';

it.each([
  [true, 'account.distr-selection.cash-online-payment'],
  [false, 'account.distr-selection.cash-payment'],
])('says of a depot where online payment is there (%s): %s', async (isOnlinePaymentAvailable, text) => {
  startStore();
  const fixture = TestBed.createComponent(DepotEntry);
  const operatingHours = [{ name: 'Mon', startTime: '8:00', endTime: '16:00' }];
  const depot = { id: 'd', name: 'North Depot', isOnlinePaymentAvailable, operatingHours };
  fixture.componentRef.setInput('depot', depot as FulfillmentCenter);
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  page.querySelector<HTMLButtonElement>('.distributor__more')?.click();
  await fixture.whenStable();
  expect(page.textContent).toContain(text);
});
