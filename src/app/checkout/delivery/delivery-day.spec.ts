import { TestBed } from '@angular/core/testing';
import { format } from 'date-fns';
import type { Cart } from '#app/api/carts/types';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { cartFetched, cartSetDeliveryDate } from '#app/cart/index';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched, settingsStoreFetched, settingsToggleOnline } from '#app/core/settings/actions';
import { warehousesFetched } from '#app/depots/index';
import { depotInForce } from '../../../testing/depot-in-force';
import { settingsWith } from '../../../testing/settings-with';
import { shownAlert } from '../../../testing/shown-alert';
import { startStore } from '../../../testing/store-test-bed';
import { OrderSimulation } from '../placing/order-simulation';
import { DayCheck } from './day-check';
import { DeliveryDay } from './delivery-day';

describe('the delivery day, days after the network was left', () => {
  beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 0, 2, 7), toFake: ['Date'] }));
  afterEach(() => void vi.useRealTimers());

  it.each<[string, string[] | undefined, string | null, string?]>([
    ['is the first of those still to come', ['2026-12-31', '2027-01-01', '2027-01-04'], '2027-01-04'],
    ['is not asked for when all are over', ['2026-12-31', '2027-01-01'], null],
    ['is not asked for when none was known', undefined, null],
    ['stays the chosen one after a reload', undefined, '2027-01-05', '2027-01-05T00:00:00.000Z'],
    ['is no longer the chosen one when that is over', undefined, null, '2027-01-01T00:00:00.000Z'],
  ])('%s', (_, availableDeliveryDates, expected, preferredDeliveryDate) => {
    const { store } = startStore(DeliveryDay, OrderSimulation);
    store.dispatch(settingsFetched(settingsWith(FeatureName.SelectDeliveryDate)));
    const settings = { setPreferredDeliveryDateOnCheckoutPage: true };
    store.dispatch(settingsStoreFetched([{ id: '', settings }]));
    store.dispatch(settingsToggleOnline(false));
    store.dispatch(warehousesFetched([{ id: 'north', availableDeliveryDates } as FulfillmentCenter]));
    store.dispatch(depotInForce('north', 'store-1'));
    const items = [{ productId: 'p-1', quantity: 1 }];
    store.dispatch(cartFetched({ items, estimatedDeliveryDate: { value: '' } } as unknown as Cart));
    if (preferredDeliveryDate) store.dispatch(cartSetDeliveryDate(preferredDeliveryDate));
    const day = TestBed.inject(DeliveryDay);
    TestBed.tick();
    const selected = day.selected();
    expect(selected && format(selected, 'yyyy-MM-dd')).toBe(expected);
    expect([day.canBeChosen(), day.isLoading()]).toEqual([expected !== null, false]);
  });

  it('is chosen anew where the distributor no longer offers the one from before', () => {
    const { http, store } = startStore(DeliveryDay, OrderSimulation);
    store.dispatch(settingsFetched(settingsWith(FeatureName.SelectDeliveryDate)));
    const items = [{ productId: 'p-1', quantity: 1 }];
    store.dispatch(cartFetched({ items, estimatedDeliveryDate: { value: '' } } as unknown as Cart));
    store.dispatch(cartSetDeliveryDate('2027-01-05T00:00:00.000Z'));
    const day = TestBed.inject(DeliveryDay);
    const answer = () => {
      TestBed.tick();
      http.expectOne(({ url }) => url.endsWith('/cart/delivery-dates')).flush(['2027-01-06']);
      TestBed.tick();
    };
    answer();
    expect([day.selected(), shownAlert()?.text]).toEqual([null, 'checkout.day-gone']);
    answer();
    expect([day.selected(), TestBed.inject(DayCheck).gone()]).toEqual([null, 1]);
  });
});
