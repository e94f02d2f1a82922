/*
 * Drives CurrentDepot with a real store and a plain object for cookies, and compares the places
 * that hold the depot: two cookies, the browser's storage and the store. Every test starts with
 * three depots of two stores and a customer of the outlet bar-one. The types of dispatched actions
 * gather in `sent`, so tests empty it before the step whose actions they compare, unless nothing
 * has been sent yet.
 */
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { type Action, ScannedActionsSubject, type Store } from '@ngrx/store';
import { filter } from 'rxjs';
import type { LineItem } from '#app/api/carts/types';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import type { CurrentUser, UserType } from '#app/api/security/types';
import { authUserEdit } from '#app/core/auth-state/actions';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched, settingsStoreFetched, settingsToggleOnline } from '#app/core/settings/actions';
import { selectIsStoreStale } from '#app/core/settings/selectors';
import { CookiesService } from '#app/core/storage/cookies-service';
import { readJson } from '#app/core/storage/storage-service';
import { settingsWith } from '../../testing/settings-with';
import { read, startStore } from '../../testing/store-test-bed';
import { warehousesFetched } from './actions';
import { CurrentDepot } from './current-depot';
import { WarehousesEffects } from './effects';
import { selectDepot } from './selectors';

const depotOf = (id: string, storeId: string): FulfillmentCenter => ({ id, storeId, name: id });
const north = depotOf('north', 'store-1');
const south = depotOf('south', 'store-2');
/** The east shares its cart with the north. */
const east = depotOf('east', 'store-1');
/**
 * The order counts: takeFromCart falls back on the first depot of a store, and takes north for the
 * one that loads have named so far.
 */
const depots = [north, south, east];
/**
 * takeFromCart only counts the items, so incomplete ones will do.
 */
const basketOf = (storeId: string, ...items: Partial<LineItem>[]) => ({
  storeId,
  items: items as LineItem[],
});

describe('the depot in force', () => {
  // Tests read it to see what the server would be told, and write to it to play a cookie set by
  // somebody else.
  let cookies: Record<string, string>;
  let current: CurrentDepot;
  let sent: string[];
  let store: Store;

  /** What the server, the browser and the screens take for it. */
  const known = () => [
    cookies['KAV-Current-Fulfillment-Center'],
    cookies['KAV-Current-Store'],
    readJson<FulfillmentCenter>('fulfillment_center')?.id,
    read(selectDepot)?.id,
  ];
  // Outlet and user type go together, because a remembered depot is found only for a user of that
  // very outlet.
  const workFor = (outletId: string, userType = 'Customer') =>
    store.dispatch(
      authUserEdit({
        id: 'u',
        userType: userType as UserType,
        contact: { outlet: { id: outletId } },
      } as CurrentUser),
    );

  beforeEach(() => {
    cookies = {};
    ({ store } = startStore(provideEffects(WarehousesEffects), {
      provide: CookiesService,
      useValue: {
        deleteCookie: (name: string) => delete cookies[name],
        getCookie: (name: string) => cookies[name],
        setCookie: (name: string, value: string) => (cookies[name] = value),
      },
    }));
    store.dispatch(settingsFetched(settingsWith()));
    store.dispatch(warehousesFetched(depots));
    workFor('bar-one');
    current = TestBed.inject(CurrentDepot);
    sent = [];
    // Subscribed after the set-up, so that its actions are not in the list. Those that NgRx sends
    // for itself are left out.
    TestBed.inject(ScannedActionsSubject)
      .pipe(filter((action: Action) => !action.type.startsWith('@ngrx')))
      .subscribe(({ type }) => sent.push(type));
  });

  // Settings are asked for again when the store differs from that of the depot before. With no
  // depot before there is no store to compare, which counts as different. Choosing south twice
  // skips that request but still sends CENTER_CHOSEN.
  it.each<[string, FulfillmentCenter | undefined, string[]]>([
    [
      'nobody knew one, so the settings may be of any store',
      undefined,
      ['SETTINGS_CHANGE_FFF_ID', 'SETTINGS_STORE_PENDING', 'CENTER_CHOSEN'],
    ],
    ['the last one has the same store', south, ['SETTINGS_CHANGE_FFF_ID', 'CENTER_CHOSEN']],
    [
      'the last one has another store',
      north,
      ['SETTINGS_CHANGE_FFF_ID', 'SETTINGS_STORE_PENDING', 'CENTER_CHOSEN'],
    ],
  ])('is everywhere the chosen one, where %s', (_, before, actions) => {
    if (before) current.choose(before);
    // Ends the loading that the first choice may have begun, so that a stale store further down
    // can only come from the second.
    store.dispatch(settingsStoreFetched([]));
    sent.length = 0;
    current.choose(south);
    expect(known()).toEqual(['south', 'store-2', 'south', 'south']);
    expect(sent).toEqual(actions);
    expect(read(selectIsStoreStale)).toBe(actions.includes('SETTINGS_STORE_PENDING'));
    store.dispatch(settingsStoreFetched([]));
    expect(read(selectIsStoreStale)).toBe(false);
  });

  it('reaches the server only with the network', () => {
    store.dispatch(settingsToggleOnline(false));
    sent.length = 0;
    current.choose(south);
    // Without the network keep leaves the cookies alone, and enter asks for no settings although
    // the store is a new one.
    expect(known()).toEqual([undefined, undefined, 'south', 'south']);
    expect(sent).toEqual(['SETTINGS_CHANGE_FFF_ID', 'CENTER_CHOSEN']);
    // The cookies are written from the depot in force, so nobody has to choose again.
    current.renewCookies();
    expect(known().slice(0, 2)).toEqual(['south', 'store-2']);
  });

  it('is that of the first cart, which counts as a choice once it holds something', () => {
    // The cart is empty, so south is shown but not kept. The action goes out because south is not
    // north, the first of the list.
    current.takeFromCart(basketOf('store-2'), depots);
    expect([read(selectDepot), current.isChosen]).toEqual([south, false]);
    // Offers had been asked for in the name of the first.
    expect(sent).toEqual(['SETTINGS_CHANGE_FFF_ID', 'CENTER_TAKEN_FROM_CART']);
    // With an item in the cart the same depot is now kept as well, which fills the cookies and the
    // browser's storage.
    current.takeFromCart(basketOf('store-2', { productId: 'beer' }), depots);
    expect(known()).toEqual(['south', 'store-2', 'south', 'south']);
    // South counts as chosen by now, so takeFromCart returns before it looks at the cart of
    // store-1.
    current.takeFromCart(basketOf('store-1', { productId: 'beer' }), depots);
    expect(read(selectDepot)).toEqual(south);
  });

  it('is no choice of a cart that holds the goods of several', () => {
    // With this feature an item no longer makes a choice: the depot is shown and not kept.
    store.dispatch(settingsFetched(settingsWith(FeatureName.SplitOrdersBySuppliersWhenCheckout)));
    current.takeFromCart(basketOf('store-2', { productId: 'beer' }), depots);
    expect([read(selectDepot), current.isChosen]).toEqual([south, false]);
  });

  it('comes back with its outlet, whose cart opens with it, and leaves others alone', () => {
    current.choose(east);
    // Clears the cookies, the choice and the store, but not the record of depots by outlet, from
    // which resume finds east below.
    current.forget();
    expect(known()).toEqual([undefined, undefined, undefined, undefined]);
    workFor('bar-two');
    // Nothing is recorded for bar-two, so resume returns without a change.
    current.resume();
    expect(known()).toEqual([undefined, undefined, undefined, undefined]);
    // The outlet is the right one again, but a distributor is no outlet user and gets no
    // remembered depot.
    workFor('bar-one', 'Distributor');
    current.resume();
    expect(known()).toEqual([undefined, undefined, undefined, undefined]);
    workFor('bar-one');
    current.resume();
    // The third place stays empty: resume shows the depot and writes cookies, but does not count
    // it as chosen.
    expect(known()).toEqual(['east', 'store-1', undefined, 'east']);
    // North and east both belong to store-1. The one in force goes before the first of the list,
    // so east is kept and not north.
    current.takeFromCart(basketOf('store-1', { productId: 'beer' }), depots);
    expect(known()).toEqual(['east', 'store-1', 'east', 'east']);
  });

  it('renews no cookies that are lent to a request', () => {
    current.choose(south);
    // Stands for a request that has put another store into the cookie. As resume writes cookies
    // only where this one is missing, it must survive.
    cookies['KAV-Current-Store'] = 'store-rewards';
    current.resume();
    expect(cookies['KAV-Current-Store']).toBe('store-rewards');
  });

  it('follows another tab that orders for the same outlet', () => {
    // Browsers send storage events only to the other tabs, so the test writes the value and sends
    // the event itself.
    const chooseElsewhere = (outletId: string, depot: FulfillmentCenter) => {
      const newValue = JSON.stringify({ [outletId]: depot });
      localStorage.setItem('depots-of-outlets', newValue);
      window.dispatchEvent(new StorageEvent('storage', { key: 'depots-of-outlets', newValue }));
    };
    current.choose(north);
    sent.length = 0;
    // The record now names a depot for bar-two only, so there is nothing to follow for bar-one.
    chooseElsewhere('bar-two', south);
    expect([read(selectDepot)?.id, sent]).toEqual(['north', []]);
    chooseElsewhere('bar-one', south);
    expect(read(selectDepot)?.id).toBe('south');
    expect(sent).toEqual(['SETTINGS_CHANGE_FFF_ID', 'SETTINGS_STORE_PENDING', 'CENTER_CHOSEN']);
  });
});
