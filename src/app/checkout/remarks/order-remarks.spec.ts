import { TestBed } from '@angular/core/testing';
import type { Cart } from '#app/api/carts/types';
import { DeliveryMethod, type Order, type Shipment } from '#app/api/orders/types';
import { cartFetched, cartSetShipmentMethod } from '#app/cart/index';
import { FeatureName } from '#app/core/config/feature-name';
import { OPCO_CONFIGURATION, opcoConfiguration } from '#app/core/config/opco-configuration';
import { settingsFetched } from '#app/core/settings/actions';
import { ordersLastFetched } from '#app/order-history/index';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { OrderRemarks } from './order-remarks';

it('orders pick-up only while the cart can be picked up, and then without a choice where nobody delivers', () => {
  const { store } = startStore();
  store.dispatch(settingsFetched(settingsWith(FeatureName.EnableCustomerPickUp)));
  const [pickUp, delivery] = [
    { shipmentMethodCode: DeliveryMethod.CustomerPickUp },
    { shipmentMethodCode: DeliveryMethod.FixedRate, shipmentMethodOption: 'Ground' },
  ] as [Shipment, Shipment];
  const { toSend } = TestBed.inject(OrderRemarks);
  const orderedWith = (...shipments: Shipment[]) => {
    store.dispatch(cartFetched({ items: [{ productId: 'p-1', quantity: 1 }], shipments } as Cart));
    return toSend().shipmentMethodCode;
  };
  expect(orderedWith(pickUp, delivery)).toBeUndefined();
  expect(orderedWith(pickUp)).toBe(DeliveryMethod.CustomerPickUp);
  store.dispatch(cartSetShipmentMethod(DeliveryMethod.CustomerPickUp));
  expect(orderedWith(pickUp, delivery)).toBe(DeliveryMethod.CustomerPickUp);
  expect(orderedWith(delivery)).toBeUndefined();
});

it('asks in Cambodia for the invoice that was chosen for this cart, else for that of the last order', () => {
  const useValue = { ...opcoConfiguration, currentConfigurationName: 'KH' };
  const { store } = startStore({ provide: OPCO_CONFIGURATION, useValue });
  const remarks = TestBed.inject(OrderRemarks);
  const show = (outletId: string) =>
    store.dispatch(cartFetched({ outletId, items: [{ productId: 'p-1', quantity: 1 }] } as Cart));
  const ordered = () => remarks.toSend().invoiceType;
  show('bar-one');
  expect(ordered()).toBe('commercial');
  store.dispatch(ordersLastFetched({ latestOrder: [{ invoiceType: 'tax' } as Order] }));
  expect(ordered()).toBe('tax');
  remarks.write('invoiceType', 'commercial');
  show('bar-one');
  expect(ordered()).toBe('commercial');
  show('bar-two');
  expect(ordered()).toBe('tax');
});
