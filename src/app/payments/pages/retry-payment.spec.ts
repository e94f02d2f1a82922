/*
 * Checks which delivery facts a customer reads before paying an order again, and what the store
 * settings hide. Each case lays its own fields over a payable order, sets features, settings and
 * user, and compares the lines on the page in their order.
 */
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import type { Order, Shipment } from '#app/api/orders/types';
import type { CurrentUser } from '#app/api/security/types';
import { authUserEdit } from '#app/core/auth-state/actions';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { OrderService } from '#app/order-history/index';
import { FactList } from '#app/ui/fact-list/fact-list';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { RetryPayment } from './retry-payment';

const expectedOn = (value: string): Partial<Order> => ({
  estimatedDeliveryDate: { value, formattedValue: value },
});
const pickUp = {
  shipmentMethodCode: 'CustomerPickUp',
  deliveryAddress: { firstName: 'North Depot', line1: 'Dock Road 5' },
} as Shipment;

describe('whoever pays an order again reads', () => {
  // Months count from zero, so today is 4 May 2026: the 6th is still to come and the 3rd has
  // passed. Only `Date` is faked, so that the timers and promises behind `whenStable` go on
  // running.
  beforeEach(() => vi.useFakeTimers({ now: new Date(2026, 4, 4, 9), toFake: ['Date'] }));
  afterEach(() => vi.useRealTimers());

  it.each<[string, Partial<Order>, object, string[]]>([
    [
      'where and when it comes',
      expectedOn('2026-05-06'),
      {},
      ['Bar One', 'Main Street 1, Yard', 'Wed 6 May'],
    ],
    ['no day that has passed', expectedOn('2026-05-03'), {}, ['Bar One', 'Main Street 1, Yard']],
    [
      'nothing that the distributor hides',
      expectedOn('2026-05-06'),
      { hideAddressOnCheckoutPage: true, hideEstimatedDeliveryDateOnCheckoutPage: true },
      ['Bar One'],
    ],
    [
      'where he fetches it, always, and when',
      { shipments: [pickUp], ...expectedOn('2026-05-06') },
      { hideAddressOnCheckoutPage: true },
      ['North Depot', 'Dock Road 5', 'Wed 6 May'],
    ],
  ])('%s', async (_, order, settings, told) => {
    TestBed.overrideComponent(RetryPayment, {
      set: { imports: [FactList], template: '<kav-fact-list [facts]="delivery()" />' },
    });
    // The order has to count as payable, or the page would navigate away and leave `delivery`
    // empty.
    const found = { status: 'Received', hasPaymentProvider: true, outletId: 'out-1', outletName: 'Bar One' };
    const { store } = startStore({
      provide: OrderService,
      useValue: { getOrderNow: () => of({ ...found, ...order }) },
    });
    const { EnableCustomerPickUp, EstimatedDeliveryDate, OrderPaymentsProcessing } = FeatureName;
    const features = [EnableCustomerPickUp, EstimatedDeliveryDate, OrderPaymentsProcessing];
    store.dispatch(settingsFetched(settingsWith(...features)));
    store.dispatch(settingsStoreFetched([{ id: '', settings }]));
    const outlet = { id: 'out-1', addresses: [{ line1: 'Main Street 1', line2: 'Yard' }] };
    // Without `isPopPilotUser` the page would send the user to the order instead. The outlet's id
    // matches `outletId` above, which is how its address belongs to this order.
    store.dispatch(authUserEdit({ isPopPilotUser: true, contact: { outlet } } as CurrentUser));
    const page = TestBed.createComponent(RetryPayment);
    await page.whenStable();
    const lines = (page.nativeElement as HTMLElement).querySelectorAll('dd');
    // A hidden address must leave no empty `dd` behind, since the whole list is compared.
    expect([...lines].map(({ textContent }) => textContent)).toEqual(told);
    // The day is titled as a pick-up just in the case that has a shipment.
    expect(page.nativeElement.textContent.includes('date-of-pickup')).toBe(Boolean(order.shipments));
  });
});
