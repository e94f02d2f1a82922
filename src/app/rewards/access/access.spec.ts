/*
 * Sends a user through the real rewards routes and checks where he ends, which depot is stored for
 * his rewards, and whether the page he wanted is remembered. Each case goes through `visit`, which
 * fills the store, starts the navigation, and only then delivers the two depot lists, as the
 * guards have to wait for them. The depots to order from come by an action, those for rewards by a
 * faked request.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import type { LoyaltyStatement } from '#app/api/loyalty/types';
import type { CurrentUser } from '#app/api/security/types';
import type { AppSettings } from '#app/api/settings/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { FeatureName } from '#app/core/config/feature-name';
import { NavigationService } from '#app/core/navigation/navigation-service';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { readJson } from '#app/core/storage/storage-service';
import { warehousesError, warehousesFetched } from '#app/depots/actions';
import { WarehousesEffects } from '#app/depots/effects';
import { loyaltyFetched } from '#app/loyalty/actions';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { rewardsRoutes } from '../routes';

/**
 * By default north is the depot to order from and south the one that sends rewards, so the id in a
 * result tells which list the choice came from.
 */
const north = { id: 'north', name: 'North Depot', storeId: 'store-1' };
const south = { id: 'south', name: 'South Depot', storeId: 'store-2' };
const { SkipDistributorSelectionAfterSelectedDistributor: TakesFirst, StoreIsRequiredForOutlet } =
  FeatureName;

/**
 * What a case leaves out gets its default in `visit`. The two lists tell undefined from null:
 * undefined takes the default, null stands for a failure.
 */
interface Circumstances {
  /** Null: the request fails. */
  rewardsDepots?: FulfillmentCenter[] | null;
  /**
   * The depots that the outlet orders from. With null, `warehousesError` is dispatched in place of
   * the list.
   */
  depots?: FulfillmentCenter[] | null;
  features?: FeatureName[];
  settings?: Partial<AppSettings>;
  /**
   * A choice from an earlier visit. It lies in the local storage before the store starts, under
   * the key that the result is read from.
   */
  stored?: FulfillmentCenter;
  contractStatus?: LoyaltyStatement['contractStatus'];
  isLoyaltyDisabled?: boolean;
}

describe('the way to the rewards', () => {
  /** Gives the address at which the user ends, and the depot that his rewards come from. */
  async function visit(url: string, circumstances: Circumstances) {
    // Defaults replace undefined only, so a null list gets past this line and still means a
    // failure below.
    const { depots = [north], rewardsDepots = [south], features = [], stored } = circumstances;
    localStorage.setItem('bearer_token', '{}');
    if (stored) localStorage.setItem('fulfillment_center_rewards', JSON.stringify(stored));
    // The empty NavigationService is enough as long as nothing here calls one of its methods. The
    // `**` route lets `/` and `/warehouses` be reached without their pages; without it the router
    // would reject those addresses.
    const { store, http } = startStore(
      provideEffects(WarehousesEffects),
      { provide: NavigationService, useValue: {} },
      provideRouter([
        { path: 'rewards', children: rewardsRoutes },
        { path: '**', children: [] },
      ]),
    );
    // The settings of the case come last, so they win over those that `settingsWith` makes.
    store.dispatch(
      settingsFetched({
        ...settingsWith(FeatureName.LoyaltyProgram, ...features),
        ...circumstances.settings,
      }),
    );
    store.dispatch(settingsStoreFetched([{ id: '', settings: {} }]));
    const outlet = { id: 'o-1', isLoyaltyDisabled: circumstances.isLoyaltyDisabled };
    const user = { userType: 'Customer', contact: { outlet } } as CurrentUser;
    store.dispatch(authUserLoginSuccess({ user, homePageUrl: '/' }));
    store.dispatch(loyaltyFetched({ balance: 0, contractStatus: circumstances.contractStatus }));

    const router = TestBed.inject(Router);
    // Not awaited yet: a guard may be waiting for a list that is delivered only further down, and
    // the test would then never go on.
    const arrived = router.navigateByUrl(url);
    // The page must not open before the lists are there.
    await new Promise((done) => setTimeout(done));
    store.dispatch(depots ? warehousesFetched(depots) : warehousesError('broken'));
    // `match` accepts that there is no request at all, as in a case where the user is turned away
    // before the rewards depots are asked for.
    for (const request of http.match(({ url }) => url.includes('fulfillment-centers'))) {
      if (rewardsDepots) request.flush(rewardsDepots);
      else request.flush(null, { status: 500, statusText: 'Broken' });
    }
    await arrived;
    // The id is undefined where no depot has been stored.
    return [router.url, readJson<FulfillmentCenter>('fulfillment_center_rewards')?.id];
  }

  // Goes with the default list of one rewards depot: `choose` takes south by itself only if the
  // list has one entry and this setting is on.
  const onlyOne = { settings: { skipDistributorSelection: true } };
  // Each row has the name, the address asked for, the circumstances, and the expected address with
  // the depot's id, which is left out where none may be stored.
  it.each<[string, string, Circumstances, [string, string?]]>([
    ['asks who sends them', '/rewards/shop', { rewardsDepots: [north, south] }, ['/warehouses']],
    ['does not ask where there is one', '/rewards/shop', onlyOne, ['/rewards/shop', 'south']],
    ['keeps the choice', '/rewards', { stored: north }, ['/rewards', 'north']],
    ['needs none in some countries', '/rewards', { features: [StoreIsRequiredForOutlet] }, ['/rewards']],
    ['goes on when the list fails', '/rewards/history', { rewardsDepots: null }, ['/rewards/history']],
    ['takes the first depot', '/rewards/shop', { features: [TakesFirst] }, ['/rewards/shop', 'north']],
    ['leads home without depots', '/rewards/shop', { features: [TakesFirst], depots: [] }, ['/']],
    ['leads home from a failed list', '/rewards', { features: [TakesFirst], depots: null }, ['/']],
    ['closes the shop with the contract', '/rewards/shop', { contractStatus: 'cancelled' }, ['/']],
    [
      'leaves the first page open then',
      '/rewards',
      { ...onlyOne, contractStatus: 'cancelled' },
      ['/rewards', 'south'],
    ],
    ['asks nothing of who takes no part', '/rewards', { isLoyaltyDisabled: true }, ['/']],
  ])('%s', async (_, url, circumstances, end) => {
    const [address, depotId] = await visit(url, circumstances);
    // Both sides are written out to two entries because `toEqual` compares lengths. A missing id
    // thus becomes undefined, and the case also proves that no depot was stored.
    expect([address, depotId]).toEqual([end[0], end[1]]);
    const isAsked = address === '/warehouses';
    // The wanted address is kept only for users sent off to choose; in the other cases the key
    // must be absent, which `getItem` reports as null.
    expect(sessionStorage.getItem('ffc_rewards_select_redirect_url')).toBe(isAsked ? url : null);
  });
});
