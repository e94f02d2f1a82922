/*
 * Follows a depot's settings from the request to the selector, including what happens when they
 * don't arrive: repeats, the notice of failure and the ways out of it. It also covers a logout, a
 * change of depot and the emptying of cached replies. `load` is the shared path for a request that
 * succeeds.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import type { StoreSettings } from '#app/api/settings/types';
import { authUserLogout } from '#app/core/auth-state/actions';
import { LoadFailureService } from '#app/core/load-failure/load-failure-service';
import { clearServerErrorApi } from '#app/core/server-error/actions';
import { startStore } from '../../../testing/store-test-bed';
import { settingsStorePending } from './actions';
import { selectStoreSettings } from './selectors';
import { SettingsService } from './settings-service';
import { StoreSettingsEffects } from './store-effects';

const path = '/storefrontapi/kav/store-settings';

describe('store settings', () => {
  let store: Store;
  let http: HttpTestingController;
  const storeSettings = () => store.selectSignal(selectStoreSettings)();

  beforeEach(() => {
    ({ store, http } = startStore(provideEffects(StoreSettingsEffects)));
  });
  afterEach(() => vi.useRealTimers());

  // Waits at the end because the effect passes each reply through an async function, so the state
  // changes only after `flush` has returned.
  async function load(settings: StoreSettings): Promise<void> {
    store.dispatch(settingsStorePending());
    http.expectOne(path).flush(settings);
    await vi.waitFor(() => expect(storeSettings()).toEqual(settings));
  }

  it.each([
    ['at a press', () => TestBed.inject(LoadFailureService).tryAgain()],
    ['once it answers anything', () => store.dispatch(clearServerErrorApi('isApiFailed'))],
  ])('say so when the server does not answer, and are asked for again %s', async (_, goOn) => {
    vi.useFakeTimers();
    const failure = TestBed.inject(LoadFailureService);
    store.dispatch(settingsStorePending());
    // One request and three repeats. The check at the start of each round shows that the notice
    // holds back until the last has failed.
    for (let attempt = 0; attempt < 4; attempt++) {
      expect(failure.hasFailed()).toBe(false);
      http.expectOne(path).flush(null, { status: 503, statusText: 'Busy' });
      vi.runAllTimers();
    }
    expect(failure.hasFailed()).toBe(true);

    vi.useRealTimers();
    goOn();
    // Holds before the new request is answered: `settingsStorePending` itself withdraws the
    // notice.
    expect(failure.hasFailed()).toBe(false);
    http.expectOne(path).flush({ minimumOrderQuantity: 3 });
    await vi.waitFor(() => expect(storeSettings()).toEqual({ minimumOrderQuantity: 3 }));
  });

  it('are not asked for again once the session is over', () => {
    vi.useFakeTimers();
    store.dispatch(settingsStorePending());
    http.expectOne(path).flush(null, { status: 401, statusText: 'Refused' });
    store.dispatch(authUserLogout());
    // Would send any repeat that was still planned; `verify` then fails on a request left open.
    vi.runAllTimers();
    http.verify();
  });

  it('are those of the depot that was chosen last', async () => {
    store.dispatch(settingsStorePending());
    const former = http.expectOne(path);
    // The background worker may hold those of another one.
    expect(former.request.headers.has('ngsw-bypass')).toBe(true);
    await load({ minimumOrderQuantity: 5 });
    // A late reply from the former depot can't overwrite the newer settings, since `switchMap` has
    // dropped its request.
    expect(former.cancelled).toBe(true);
  });

  it('empty the cached replies once when the server asks for it', async () => {
    // Only the emptying is replaced. The effect still records the time of it in local storage,
    // which the last step relies on.
    const clear = vi.spyOn(TestBed.inject(SettingsService), 'clearSettingCache').mockResolvedValue();
    await load({ invalidateBrowserCache: false, cacheClearanceEffectiveTime: '2024-05-01T00:00:00Z' });
    // The flag alone is not enough: `soon` gives no time to compare with, so nothing is emptied.
    await load({ invalidateBrowserCache: true, cacheClearanceEffectiveTime: 'soon' });
    expect(clear).not.toHaveBeenCalled();
    // No emptying is on record yet, which counts as time 0 and lies before 1 May 2024, so the
    // cache is emptied and the present time recorded.
    await load({ invalidateBrowserCache: true, cacheClearanceEffectiveTime: '2024-05-01T00:00:00Z' });
    // A later date than before, but still earlier than the time just recorded, so the cache stays.
    await load({ invalidateBrowserCache: true, cacheClearanceEffectiveTime: '2024-05-02T00:00:00Z' });
    expect(clear).toHaveBeenCalledOnce();
  });
});
