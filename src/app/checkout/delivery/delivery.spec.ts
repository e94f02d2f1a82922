/*
 * Renders the delivery facts from a store filled by actions and compares the text of the dd
 * elements with what a row expects. A row gives the shipment method, the features, the settings
 * and whether the day was simulated. The test replaces the delivery day and the order simulation
 * by plain objects, dispatches settings, user and cart, and creates the component after that, so
 * the first rendering already reads the finished state.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { Cart } from '#app/api/carts/types';
import { DeliveryMethod, type Shipment } from '#app/api/orders/types';
import type { CurrentUser } from '#app/api/security/types';
import { cartFetched, cartSetShipmentMethod } from '#app/cart/index';
import { authUserEdit } from '#app/core/auth-state/actions';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { OrderSimulation } from '../placing/order-simulation';
import { Delivery } from './delivery';
import { DeliveryDay } from './delivery-day';

const { CustomerPickUp, FixedRate } = DeliveryMethod;
/**
 * The addresses differ from the contact's 'Main Street 1', so an expected line shows its source:
 * 'Dock Road 5' comes from the pick-up shipment, 'Back Yard 2' from the delivery shipment of the
 * cart.
 */
const shipments = [
  {
    shipmentMethodCode: CustomerPickUp,
    deliveryAddress: { firstName: 'North Depot', line1: 'Dock Road 5', city: 'Port' },
  },
  {
    shipmentMethodCode: FixedRate,
    shipmentMethodOption: 'Ground',
    deliveryAddress: { line1: 'Back Yard 2' },
  },
] as Shipment[];

interface Situation {
  /** None where pick-up is not offered. */
  method?: DeliveryMethod;
  hasFeature?: boolean;
  isSimulated?: boolean;
  settings?: object;
}

const hidden = { hideAddressOnCheckoutPage: true, hideEstimatedDeliveryDateOnCheckoutPage: true };
const day = 'Mon, 06/05/2030';

describe('whoever orders reads', () => {
  it.each<[string, Situation, string[]]>([
    ['when and where it comes', { hasFeature: true }, [day, 'Bar One', 'Main Street 1']],
    ['the day that was worked out for this order', { isSimulated: true }, [day, 'Bar One', 'Main Street 1']],
    ['nothing that the distributor hides', { isSimulated: true, settings: hidden }, ['Bar One']],
    [
      'where he fetches it, always, and the day where he chooses that',
      { method: CustomerPickUp, hasFeature: true, settings: { hideAddressOnCheckoutPage: true } },
      ['North Depot', 'Dock Road 5, Port'],
    ],
    [
      'where it comes, always, where he could fetch it, too',
      { method: FixedRate, isSimulated: true, settings: { hideAddressOnCheckoutPage: true } },
      ['Bar One', 'Back Yard 2'],
    ],
  ])('%s', (_, { method, hasFeature, isSimulated, settings = {} }, told) => {
    // Months count from zero, so 4 is May, and the day reads 'Mon, 06/05/2030' with the day before
    // the month.
    const estimated = signal(new Date(2030, 4, 6));
    const comesFromSimulation = signal(isSimulated);
    const { store } = startStore(
      { provide: DeliveryDay, useValue: { depot: signal(null), estimated, comesFromSimulation } },
      { provide: OrderSimulation, useValue: {} },
    );
    const { EnableCustomerPickUp, EstimatedDeliveryDate } = FeatureName;
    const features = [EnableCustomerPickUp, ...(hasFeature ? [EstimatedDeliveryDate] : [])];
    store.dispatch(settingsFetched(settingsWith(...features)));
    store.dispatch(settingsStoreFetched([{ id: '', settings }]));
    const outlet = { id: 'out-1', name: 'Bar One', addresses: [{ line1: 'Main Street 1' }] };
    store.dispatch(authUserEdit({ contact: { outlet } } as CurrentUser));
    store.dispatch(cartFetched({ items: [{ productId: 'p-1', quantity: 1 }], shipments } as Cart));
    if (method) store.dispatch(cartSetShipmentMethod(method));
    const delivery = TestBed.createComponent(Delivery);
    // A row with a method stands for a checkout that offers pick-up. That takes the day out of the
    // facts and keeps the address visible even where the settings hide it.
    delivery.componentRef.setInput('customerPickUpEnabled', method !== undefined);
    delivery.detectChanges();
    const lines = (delivery.nativeElement as HTMLElement).querySelectorAll('dd');
    // The comparison covers order and length, so a row also fails on a line too many, such as a
    // day in the two rows with a method.
    expect([...lines].map(({ textContent }) => textContent)).toEqual(told);
  });
});
