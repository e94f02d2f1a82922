import { TestBed } from '@angular/core/testing';
import type { Cart } from '#app/api/carts/types';
import { DeliveryMethod, type Shipment } from '#app/api/orders/types';
import { cartFetched, cartSetShipmentMethod } from '#app/cart/index';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { OrderRemarks } from './order-remarks';

it('orders pick-up only while the basket can be picked up, and then without a choice where nobody delivers', () => {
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
