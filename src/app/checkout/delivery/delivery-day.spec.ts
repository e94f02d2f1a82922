/*
 * Tests how the chosen delivery day survives a reload, a spell without the network and new answers
 * from the server. The helper fills a store with settings, a depot and a cart; a test then creates
 * DeliveryDay, answers its requests and reads the selected day. Effects do the work in between, so
 * both helpers run a tick before they look at the result.
 */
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

/** Puts a product into the cart of a store that proposes a day or not, whose depot may have named its days. */
function fillBasket(proposes: boolean, availableDeliveryDates?: string[]) {
  const { http, store } = startStore(DeliveryDay, OrderSimulation);
  // Has to come before DeliveryDay is created: its constructor checks this feature once and sets
  // up nothing further without it.
  store.dispatch(settingsFetched(settingsWith(FeatureName.SelectDeliveryDate)));
  const settings = { setPreferredDeliveryDateOnCheckoutPage: proposes };
  store.dispatch(settingsStoreFetched([{ id: '', settings }]));
  store.dispatch(warehousesFetched([{ id: 'north', availableDeliveryDates } as FulfillmentCenter]));
  store.dispatch(depotInForce('north', 'store-1'));
  const items = [{ productId: 'p-1', quantity: 1 }];
  // With no estimate in the cart or the depot, the proposal falls to the first available day.
  store.dispatch(cartFetched({ items, estimatedDeliveryDate: { value: '' } } as unknown as Cart));
  const answer = (...days: string[]) => {
    // The request leaves from an effect, so without this tick there would be nothing to answer
    // yet.
    TestBed.tick();
    http.expectOne(({ url }) => url.endsWith('/cart/delivery-dates')).flush(days);
  };
  return { answer, store };
}

/** What the open checkout says by now. */
function selected(): string | null {
  // Lets the effects propose or drop a day before it is read.
  TestBed.tick();
  const day = TestBed.inject(DeliveryDay).selected();
  return day && format(day, 'yyyy-MM-dd');
}

describe('the delivery day, days after the network was left', () => {
  // Only the date is faked; timers keep running as usual.
  beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 0, 2, 7), toFake: ['Date'] }));
  afterEach(() => void vi.useRealTimers());

  // Today is 2 January. In the first row the days up to 1 January drop out and 4 January is
  // proposed. In the fourth the depot names no day, yet the chosen 5 January is itself added to
  // the available ones and so stays. In the last it is over and is cleared.
  it.each<[string, string[] | undefined, string | null, string?]>([
    ['is the first of those still to come', ['2026-12-31', '2027-01-01', '2027-01-04'], '2027-01-04'],
    ['is not asked for when all are over', ['2026-12-31', '2027-01-01'], null],
    ['is not asked for when none was known', undefined, null],
    ['stays the chosen one after a reload', undefined, '2027-01-05', '2027-01-05T00:00:00.000Z'],
    ['is no longer the chosen one when that is over', undefined, null, '2027-01-01T00:00:00.000Z'],
  ])('%s', (_, availableDeliveryDates, expected, preferredDeliveryDate) => {
    const { store } = fillBasket(true, availableDeliveryDates);
    // Going offline before the service exists means that no days are requested.
    store.dispatch(settingsToggleOnline(false));
    if (preferredDeliveryDate) store.dispatch(cartSetDeliveryDate(preferredDeliveryDate));
    const day = TestBed.inject(DeliveryDay);
    expect(selected()).toBe(expected);
    expect([day.canBeChosen(), day.isLoading()]).toEqual([expected !== null, false]);
  });
});

// The real clock will do here, because days served online are not compared with today.
describe('a delivery day that the distributor no longer offers', () => {
  it('gives way to the one that he proposes, when it was chosen before a reload', () => {
    const { answer, store } = fillBasket(true);
    // Written straight to the store and not through choose(), so the service does not regard it as
    // picked on this page.
    store.dispatch(cartSetDeliveryDate('2027-01-05T00:00:00.000Z'));
    TestBed.inject(DeliveryDay);
    answer('2027-01-06');
    expect([selected(), shownAlert()]).toEqual(['2027-01-06', null]);
  });

  it('is chosen anew where he proposes none', () => {
    const { answer, store } = fillBasket(false);
    store.dispatch(cartSetDeliveryDate('2027-01-05T00:00:00.000Z'));
    TestBed.inject(DeliveryDay);
    answer('2027-01-06');
    expect([selected(), shownAlert()?.text]).toEqual([null, 'checkout.day-gone']);
    // Losing the day asks the server again, so a second request waits. The count stays at 1, since
    // no chosen day is left to lose.
    answer('2027-01-06');
    expect([selected(), TestBed.inject(DayCheck).gone()]).toEqual([null, 1]);
  });
});

describe('a delivery day that was picked on this page', () => {
  beforeEach(() => void vi.useFakeTimers({ now: new Date(2027, 0, 2, 7), toFake: ['Date'] }));
  afterEach(() => void vi.useRealTimers());

  const pick = () => {
    // The depot's list lacks 8 January, the day picked below. Offline it can stay only because the
    // chosen day is added to that list.
    const { answer, store } = fillBasket(true, ['2027-01-05', '2027-01-11']);
    const day = TestBed.inject(DeliveryDay);
    answer('2027-01-05', '2027-01-08');
    expect(selected()).toBe('2027-01-05');
    // Marks the day as picked here, so its loss is reported even though the store proposes days.
    day.choose(new Date(2027, 0, 8));
    return { answer, store };
  };

  it.each([
    ['stays when it is still offered', 4, ['2027-01-06', '2027-01-08'], '2027-01-08'],
    ['is chosen anew when it has gone', 4, ['2027-01-06', '2027-01-07'], null],
    ['is chosen anew when it is over', 9, ['2027-01-11', '2027-01-12'], null],
  ])('stays without the network, and afterwards %s', (_, date, later, expected) => {
    const { answer, store } = pick();
    store.dispatch(settingsToggleOnline(false));
    expect(selected()).toBe('2027-01-08');
    vi.setSystemTime(new Date(2027, 0, date, 7));
    store.dispatch(settingsToggleOnline(true));
    // Back online, the old answer is forgotten, and the choice is not judged until the new one
    // arrives.
    expect(selected()).toBe('2027-01-08');
    answer(...later);
    expect([selected(), shownAlert()?.text]).toEqual([expected, expected ? undefined : 'checkout.day-gone']);
  });

  it('is chosen anew when the network is left after it', () => {
    const { store } = pick();
    // The clock is no signal. It has to move first, so that going offline recomputes the days with
    // 9 January as today; the depot's 11 January is then left, and the picked 8 January is gone.
    vi.setSystemTime(new Date(2027, 0, 9, 7));
    store.dispatch(settingsToggleOnline(false));
    expect([selected(), shownAlert()?.text]).toEqual([null, 'checkout.day-gone']);
  });
});
