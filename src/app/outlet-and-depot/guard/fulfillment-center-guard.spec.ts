/*
 * Drives FulfillmentCenterGuard through a router over a mock store and checks at which address the
 * user ends. visit() lays out storage, state and routes from the given circumstances, then opens
 * the addresses in turn. The first table checks when the page opens and when the user is sent to
 * /warehouses or /home, the second which depot is stored without asking, and the last test what
 * remains in both storages.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideMockActions } from '@ngrx/effects/testing';
import { provideMockStore } from '@ngrx/store/testing';
import { EMPTY } from 'rxjs';
import type { Feature } from '#app/api/settings/types';
import { initialAuthState } from '#app/core/auth-state/state';
import { initialSettingsState, type SettingsData } from '#app/core/settings/state';
import { readJson } from '#app/core/storage/storage-service';
import { FulfillmentCenterGuard } from './fulfillment-center-guard';

@Component({ template: '' })
class Page {}

/**
 * The two depots have different stores, so that a cart can be matched to one of them.
 */
const north = { id: 'north', name: 'North Depot', storeId: 'store-1' };
const south = { id: 'south', name: 'South Depot', storeId: 'store-2' };

/**
 * What a case leaves out falls back to the defaults in visit(): two depots, no features, and a
 * cart that is fetched and empty.
 */
interface Circumstances {
  cart?: object;
  depots?: object[];
  features?: Feature[];
  settings?: Partial<SettingsData>;
  storage?: Record<string, string>;
  /** What this tab alone remembers. */
  tab?: Record<string, string>;
}

describe('FulfillmentCenterGuard', () => {
  /** Opens the pages one after the other; gives the address at which the user ends. */
  async function visit(urls: string[], circumstances: Circumstances): Promise<string> {
    const { cart, depots = [north, south], features = [], settings, storage, tab } = circumstances;
    vi.spyOn(console, 'error').mockReturnValue();
    // Filled before the first navigation, so that the guard finds the entries there. Both storages
    // hold strings, hence the JSON text in chosen.
    Object.assign(localStorage, storage);
    Object.assign(sessionStorage, tab);
    // The spread replaces whole fields: a case that gives data has to give the complete cart
    // within it, while fetched and error keep their defaults unless named.
    const cartState = {
      fetched: true,
      pending: false,
      error: null,
      data: { cart: { items: [] } },
      ticksUnderWay: [],
      ...cart,
    };
    // A mock store runs no reducers, so the state stays as given for the whole visit. The pages
    // home, orders and warehouses carry no guard, so a redirect can end there.
    TestBed.configureTestingModule({
      providers: [
        provideMockActions(EMPTY),
        provideMockStore({
          initialState: {
            auth: initialAuthState,
            cart: cartState,
            settings: {
              ...initialSettingsState,
              data: { ...initialSettingsState.data, features, ...settings },
            },
            warehouses: { fetched: true, data: { warehouses: depots } },
          },
        }),
        provideRouter([
          ...['home', 'orders', 'warehouses'].map((path) => ({ path, component: Page })),
          ...['brands/:name', 'promotions', 'order-templates', 'order-suggestions', 'empties'].map(
            (path) => ({
              path,
              component: Page,
              canActivate: [FulfillmentCenterGuard],
            }),
          ),
        ]),
      ],
    });
    const router = TestBed.inject(Router);
    // Awaited one by one, since a new navigation would cancel the one under way, and later pages
    // build on what earlier ones left behind.
    for (const url of urls) await router.navigateByUrl(url);
    // The router gives the serialized address, in which a space is %20; that is why the case with
    // Ale & Stout expects another spelling than it opens.
    return router.url;
  }

  const chosen = { fulfillment_center: JSON.stringify(south) };
  // A cart with one line in the store of the given depot, so lineOf(south) belongs to store-2.
  const lineOf = ({ storeId }: typeof north) => ({
    data: { cart: { storeId, items: [{ productId: 'p' }] } },
  });

  // Columns are the name, the addresses opened, the circumstances and the final address. With an
  // empty cart a stored depot is not enough: /brands/all ends at /warehouses, though /promotions
  // opens where the tab remembers that address. Once it has opened, /brands/all may follow without
  // a new question.
  it.each<[string, string[], Circumstances, string]>([
    ['asks for a depot first', ['/brands/all'], {}, '/warehouses'],
    ['asks again after a reload, though one is stored', ['/brands/all'], { storage: chosen }, '/warehouses'],
    [
      'opens the page for which the choice was made, however it was spelt',
      ['/brands/Ale & Stout'],
      { storage: chosen, tab: { ffc_select_redirect_url: '/brands/Ale & Stout' } },
      '/brands/Ale%20&%20Stout',
    ],
    [
      'opens the page that stands in for the wanted one',
      ['/brands/all'],
      {
        features: [{ name: 'BrandsPage', isActive: false }],
        storage: chosen,
        tab: { ffc_select_redirect_url: '/brands' },
      },
      '/brands/all',
    ],
    [
      'lets users walk about in the catalogue',
      ['/orders', '/promotions', '/brands/all'],
      { storage: chosen, tab: { ffc_select_redirect_url: '/promotions' } },
      '/brands/all',
    ],
    [
      'asks again once the chosen depot no longer delivers, whatever waits in its cart',
      ['/brands/all'],
      { cart: lineOf(south), depots: [north], storage: chosen },
      '/warehouses',
    ],
    ['needs no depot for templates', ['/order-templates'], {}, '/order-templates'],
    ['asks for one where nobody delivers yet', ['/order-suggestions'], {}, '/warehouses'],
    [
      'suggests orders from the one chosen',
      ['/order-suggestions'],
      { storage: chosen },
      '/order-suggestions',
    ],
    ['suggests orders from the only one', ['/order-suggestions'], { depots: [north] }, '/order-suggestions'],
    ['returns empties to the one chosen', ['/empties'], { storage: chosen }, '/empties'],
    [
      'needs one where templates come from several suppliers',
      ['/order-templates'],
      { features: [{ name: 'SplitOrdersBySuppliersWhenCheckout', isActive: true }] },
      '/warehouses',
    ],
    [
      'goes on with the cart from before when a change of it was refused',
      ['/brands/all'],
      { cart: { fetched: false, data: { cart: { id: 'c', items: [] } } } },
      '/warehouses',
    ],
    [
      'goes home when the cart cannot be read',
      ['/brands/all'],
      { cart: { fetched: false, error: true } },
      '/home',
    ],
  ])('%s', async (_, urls, circumstances, url) => {
    expect(await visit(urls, circumstances)).toBe(url);
  });

  // The stored choice goes before the cart: in the last row the cart belongs to store-1 of north,
  // yet south from the storage is expected.
  it.each<[string, Circumstances, object]>([
    ['the only one', { depots: [north], settings: { skipDistributorSelection: true } }, north],
    ['the one that the cart belongs to', { cart: lineOf(south) }, south],
    ['the first one after a shortcut', { storage: { skip_warehouse_selection_page: 'true' } }, north],
    ['the one already chosen', { cart: lineOf(north), storage: chosen }, south],
  ])('takes %s without asking', async (_, circumstances, depot) => {
    expect(await visit(['/brands/all'], circumstances)).toBe('/brands/all');
    // The address would not tell which depot was taken, so the stored one is compared too.
    expect(readJson('fulfillment_center')).toEqual(depot);
  });

  it('remembers the wanted page, and uses a shortcut up with the first page', async () => {
    // The templates need no depot, yet opening them spends the shortcut, so /promotions finds none
    // and its address is remembered for after the choice. The remembered address for rewards is
    // expected to be gone as well, and the empty localStorage shows that no depot was stored on
    // the way.
    const storage = { skip_warehouse_selection_page: 'true' };
    const tab = { ffc_rewards_select_redirect_url: '/rewards' };
    await visit(['/order-templates', '/promotions'], { storage, tab });
    expect([{ ...localStorage }, { ...sessionStorage }]).toEqual([
      {},
      { ffc_select_redirect_url: '/promotions' },
    ]);
  });
});
