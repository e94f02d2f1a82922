/*
 * Runs the depot store, its effects and `WarehouseService` together, with only the network, the
 * cookies and the navigation replaced. Some tests dispatch a load, answer the request and read the
 * state. Others choose a depot through the service and read what ends up in storage, in the trace
 * and in the address navigated to.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { Action, ScannedActionsSubject, Store } from '@ngrx/store';
import { filter, firstValueFrom } from 'rxjs';
import { AnalyticService, AppInsightsService } from '#app/core/analytics/index';
import { settingsFetched } from '#app/core/settings/actions';
import { initialSettingsState } from '#app/core/settings/state';
import { CookiesService } from '#app/core/storage/cookies-service';
import { readJson } from '#app/core/storage/storage-service';
import { startStore } from '../../testing/store-test-bed';
import { warehousesPending, warehousesRewardsPending } from './actions';
import { WarehousesEffects } from './effects';
import { KnownDepots } from './known-depots';
import { selectWarehousesState } from './selectors';
import { WarehouseService } from './warehouse-service';

/**
 * The two differ in their store as well, so a mixed-up depot and store would show.
 */
const north = { id: 'north', name: 'North Depot', storeId: 'store-1' };
const south = { id: 'south', name: 'South Depot', storeId: 'store-2' };
const depotsUrl = (isForRewards: boolean) =>
  `/storefrontapi/kav/fulfillment-centers?rewardCentersOnly=${isForRewards}`;

describe('depots', () => {
  let store: Store;
  let http: HttpTestingController;
  let cookies: Record<string, string>;
  // Types of the actions that went through the store, without those of NgRx itself.
  let sent: string[];
  const navigated = vi.fn();

  beforeEach(() => {
    vi.spyOn(console, 'error').mockReturnValue();
    cookies = {};
    sent = [];
    ({ store, http } = startStore(provideEffects(WarehousesEffects), {
      provide: CookiesService,
      useValue: {
        getCookie: (name: string) => cookies[name],
        setCookie: (name: string, value: string) => (cookies[name] = value),
      },
    }));
    vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockImplementation(navigated);
    // The mock is shared by all tests here, so calls from the one before must go.
    navigated.mockReset();
    TestBed.inject(ScannedActionsSubject)
      .pipe(filter((action: Action) => !action.type.startsWith('@ngrx')))
      .subscribe(({ type }) => sent.push(type));
  });

  it.each([
    ['SubDistributor', true, ['warehouse', 'setWarehouse', 'NextClick']],
    ['SubDistributor', false, []],
    ['Customer', true, []],
  ])('traces the choice of a %s where the server looks into it: %s', (userType, enableLog, expected) => {
    // Only a 'SubDistributor' with `enableLog` switched on is traced; the other two cases each
    // lack one of these.
    localStorage.setItem('user_type', userType);
    store.dispatch(settingsFetched({ ...initialSettingsState.data, enableLog }));
    const report = vi.spyOn(TestBed.inject(AppInsightsService), 'trackEvent');
    // Goes through `setWarehouse`, which notes its caller and then itself, and ends in
    // `putInForce`, which notes 'NextClick'. That gives the three entries in this order.
    TestBed.inject(WarehouseService).changeInCatalog(south);
    expect(report.mock.calls.map(([, properties]) => properties?.['pageType'])).toEqual(expected);
    if (expected.length) {
      // The last entry already carries the cookies of the new depot, because `putInForce` chooses
      // it before writing the trace.
      const cookies = { cookieFfcId: 'south', cookieStoreId: 'store-2' };
      expect(report).toHaveBeenLastCalledWith(
        'CartItem',
        expect.objectContaining({ Ffc: south, ...cookies }),
      );
    }
  });

  it('lets nobody without a network wait for a list that he cannot get', async () => {
    // The load is already under way when the list is asked for, so its failure has to reach the
    // one who waits.
    store.dispatch(warehousesPending());
    const depots = firstValueFrom(TestBed.inject(KnownDepots).allAtHand());
    // An error event instead of a status stands for a request that got no reply at all.
    http.expectOne(depotsUrl(false)).error(new ProgressEvent('error'));
    await expect(depots).rejects.toThrow('not known');
  });

  it('reports a failed load, also the fourth one, and can be asked again', () => {
    const state = store.selectSignal(selectWarehousesState);
    // Each round needs a request of its own. Had the effect stopped listening after an earlier
    // failure, `expectOne` would find none.
    for (let attempt = 0; attempt < 4; attempt++) {
      store.dispatch(warehousesPending());
      http.expectOne(depotsUrl(false)).flush(null, { status: 500, statusText: 'Broken' });
      expect(state()).toMatchObject({ pending: false, fetched: false, error: { status: 500 } });
    }
    // Both loads are open at once, and neither may cancel the other.
    store.dispatch(warehousesPending());
    store.dispatch(warehousesRewardsPending());
    http.expectOne(depotsUrl(false)).flush([north]);
    http.expectOne(depotsUrl(true)).flush([south]);
    // The error of the failed rounds must be gone too, not only the list be there.
    expect(state()).toMatchObject({
      fetched: true,
      rewardFetched: true,
      error: null,
      data: { warehouses: [north], warehousesRewards: [south] },
    });
  });

  it('asks again for a list that failed, until the server answers', () => {
    // The repeated requests come after a wait, which the test steps through instead of sitting it
    // out.
    vi.useFakeTimers();
    store.dispatch(warehousesPending());
    for (let attempt = 0; attempt < 2; attempt++) {
      http.expectOne(depotsUrl(false)).flush(null, { status: 503, statusText: 'Busy' });
      // After these 15 seconds the next request must be out, or the following `expectOne` fails.
      vi.advanceTimersByTime(15_000);
    }
    http.expectOne(depotsUrl(false)).flush([north]);
    // A further minute passes after the answer, and `verify` fails if that brought yet another
    // request.
    vi.advanceTimersByTime(60_000);
    http.verify();
    vi.useRealTimers();
  });

  it('leads on to the page for which the choice was made', () => {
    // Set by hand, as `askForOrders` would do before the selection page opens.
    sessionStorage.setItem('ffc_select_redirect_url', '/brands/all');
    const service = TestBed.inject(WarehouseService);
    service.setWarehouse(south);
    service.selectFulfillmentCenter();
    expect(readJson('fulfillment_center')).toEqual(south);
    expect(navigated).toHaveBeenCalledWith('/brands/all', { replaceUrl: true });
  });

  it('reports the choice of the depot that sent the latest order, and of no other', () => {
    localStorage.setItem('last_ordered_distributor', 'south');
    const report = vi.spyOn(TestBed.inject(AnalyticService), 'sendLastOrderedDistributorSelectedInfo');
    const service = TestBed.inject(WarehouseService);
    // The check at the head of the second round covers the choice of 'north', which is not the
    // depot stored above. Only 'south' matches it, which makes the single report.
    for (const depot of [north, south]) {
      expect(report).not.toHaveBeenCalled();
      service.setWarehouse(depot);
      service.selectFulfillmentCenter();
    }
    expect(report).toHaveBeenCalledOnce();
  });

  it('keeps the depot for orders while one for the rewards shop is chosen', () => {
    // This entry alone makes `isRewardsFfc` true and sends the choice to the rewards depot.
    sessionStorage.setItem('ffc_rewards_select_redirect_url', '/rewards/shop');
    localStorage.setItem('fulfillment_center', JSON.stringify(north));
    const service = TestBed.inject(WarehouseService);
    service.setWarehouse(south);
    service.selectFulfillmentCenter();
    expect([readJson('fulfillment_center'), readJson('fulfillment_center_rewards')]).toEqual([north, south]);
    // No action at all was dispatched, so nothing that listens for another depot is stirred by a
    // choice for rewards.
    expect([sent, navigated.mock.lastCall?.[0]]).toEqual([[], '/rewards/shop']);

    // `changeInCatalog` first calls `askForOrders`, which removes the rewards entry. The same
    // service therefore puts 'south' in force for orders now, and goes on to the default address.
    service.changeInCatalog(south);
    expect([readJson('fulfillment_center'), navigated.mock.lastCall?.[0]]).toEqual([south, '/brands/all']);
  });
});
