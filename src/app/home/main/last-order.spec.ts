/*
 * Checks how the latest order is labelled: by its purchase order number where the country uses
 * these and the order has one, otherwise by its ordinary number.
 */
import { TestBed } from '@angular/core/testing';
import type { Order } from '#app/api/orders/types';
import { ConfigurationService } from '#app/core/config/configuration-service';
import type { ConfigurationName } from '#app/core/config/opco-configuration';
import { ordersLastFetched } from '#app/order-history/index';
import { startStore } from '../../../testing/store-test-bed';
import { LastOrder } from './last-order';

it.each<[ConfigurationName, string, string]>([
  ['CZ', 'PO-7', 'home.last-order.number'],
  ['QEL', 'PO-7', 'home.last-order.purchase-order'],
  ['QEL', '', 'home.last-order.number'],
])('the last order in %s, with the purchase order "%s", is called by %s', (configuration, number, text) => {
  const { store } = startStore();
  // Has to come before the component is created, because LastOrder reads the country rule once,
  // while its fields are initialised.
  vi.spyOn(TestBed.inject(ConfigurationService), 'getCurrentConfiguration').mockReturnValue(configuration);
  // Holds little more than the fields this component works with, hence the cast below.
  const order = { id: 'o-1', number: 'CO1', purchaseOrderNumber: number, items: [], payments: [] };
  store.dispatch(ordersLastFetched({ latestOrder: [order as unknown as Order] }));
  const fixture = TestBed.createComponent(LastOrder);
  fixture.detectChanges();
  const link = (fixture.nativeElement as HTMLElement).querySelector('.latest__number');
  // The expected texts are translation keys, as no translations are loaded here.
  expect(link?.textContent.trim()).toBe(text);
});
