/*
 * Runs the settings effects, reducer and selectors together against a real store, with only the
 * HTTP replies and the main routing replaced. Each test dispatches an action, answers the request
 * that follows from it and looks at the resulting state. Time is faked, so the pauses between
 * attempts pass at once.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { MainRouting } from '#app/core/routing/main-routing';
import { startStore } from '../../../testing/store-test-bed';
import { settingsFetched, settingsPending, settingsStoreFetched } from './actions';
import { SettingsEffects } from './effects';
import { settingsFeature } from './reducer';
import { selectStoreSettings } from './selectors';
import { initialSettingsState } from './state';

const settingsPath = '/storefrontapi/kav/settings';

describe('settings', () => {
  let store: Store;
  let http: HttpTestingController;
  const beginWithDashboard = vi.fn();
  // Reads the store anew at each call, so it shows the state after the latest dispatch.
  const state = () => store.selectSignal(settingsFeature.selectSettingsState)();

  beforeEach(() => {
    vi.useFakeTimers();
    ({ store, http } = startStore(provideEffects(SettingsEffects), {
      provide: MainRouting,
      useValue: { beginWithDashboard },
    }));
  });
  afterEach(() => vi.useRealTimers());

  it('stores the server’s settings with readable language names and starts in the first language', () => {
    store.dispatch(settingsPending());
    http.expectOne(settingsPath).flush({
      features: [],
      opcoId: 'cz',
      availableLanguages: [{ code: 'fr-FR', name: 'français (France)', isRightToLeft: false }],
    });
    expect(state()).toMatchObject({ fetched: true, pending: false, data: { opcoId: 'cz' } });
    expect(state().data.currentLanguage).toEqual({ code: 'fr-FR', name: 'Français', isRightToLeft: false });
    // Shows that `settingsFetched` has also set off the language work: `fr-FR` ends up as `fr` on
    // the page.
    expect(document.documentElement.lang).toBe('fr');
  });

  it('tries again before it gives up, and can be asked once more', () => {
    store.dispatch(settingsPending());
    // `retryWithPauses(3, 500)` allows three repeats after the first request, which makes four.
    // `expectOne` fails if a round has sent none.
    for (let attempt = 0; attempt < 4; attempt++) {
      http.expectOne(settingsPath).flush(null, { status: 503, statusText: 'Busy' });
      // Passes the pause, so that the next round finds its request; after the fourth there is
      // nothing left to wait for.
      vi.runAllTimers();
    }
    expect(state()).toMatchObject({ fetched: false, pending: false, error: 'error' });

    // The effect must have outlived the failure, and success must clear the error it left.
    store.dispatch(settingsPending());
    http.expectOne(settingsPath).flush({ features: [], availableLanguages: [] });
    expect(state()).toMatchObject({ fetched: true, error: null });
  });

  // The name must match in upper and lower case, and the feature must be active as well.
  it.each([
    ['DashboardHomePage', true, 1],
    ['DashboardHomePage', false, 0],
    ['dashboardhomepage', true, 0],
  ])('makes the dashboard the home page for %s %s', (name, isActive, calls) => {
    // The mock is shared by all tests here, so calls from earlier rows would be counted too.
    beginWithDashboard.mockClear();
    store.dispatch(settingsPending());
    http.expectOne(settingsPath).flush({ features: [{ name, isActive }], availableLanguages: [] });
    expect(beginWithDashboard).toHaveBeenCalledTimes(calls);
  });

  it('finds the store settings whatever the current depot is', () => {
    expect(store.selectSignal(selectStoreSettings)()).toBeUndefined();
    store.dispatch(settingsFetched({ ...initialSettingsState.data, features: [] }));
    // Both the entry's id and the depot's are empty here, so the selector skips the search by id
    // and falls back on the first entry.
    store.dispatch(settingsStoreFetched([{ id: '', settings: { minimumOrderQuantity: 3 } }]));
    expect(store.selectSignal(selectStoreSettings)()).toEqual({ minimumOrderQuantity: 3 });
  });
});
