/*
 * Runs the feature flags, selectors and route lists against a real store with the settings
 * reducer. Each test dispatches a list of features as if the server had sent it, then reads the
 * answers. The first test shows how the flags of the service differ from selectors after a second
 * load; the table shows which routes close and which links disappear.
 */
import { TestBed } from '@angular/core/testing';
import { provideStore, Store } from '@ngrx/store';
import type { Feature } from '#app/api/settings/types';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsReducer } from '#app/core/settings/reducer';
import { initialSettingsState } from '#app/core/settings/state';
import { selectFeatureRedirects, selectHiddenNavLinks } from './feature-routes';
import { selectReturnsEmpties } from './feature-selector';
import { FeaturesService } from './features-service';

describe('features', () => {
  let store: Store;
  const load = (...features: Feature[]) =>
    store.dispatch(settingsFetched({ ...initialSettingsState.data, features }));

  beforeEach(() => {
    vi.spyOn(console, 'error').mockReturnValue();
    TestBed.configureTestingModule({ providers: [provideStore({ settings: settingsReducer })] });
    store = TestBed.inject(Store);
  });

  it('answers once the settings are there, ignoring letter case, and keeps its flags', () => {
    const service = TestBed.inject(FeaturesService);
    const answers: boolean[] = [];
    service.checkFeatures(FeatureName.EnableRating).subscribe((isOn) => answers.push(isOn));
    // The early read of the flag gives false but is not kept, since no features are there yet.
    // Otherwise the flag could not turn true below.
    expect([answers, service.EnableRating]).toEqual([[], false]);

    load({ name: 'enablerating', isActive: true }, { name: 'EnableCustomerPickUp', isActive: true });
    expect([answers, service.EnableRating, service.EnableCustomerPickup]).toEqual([[true], true, true]);

    // The second list turns EnableRating off, but the service keeps its first list and the flag
    // already read. The selector reads the store directly and sees the new list.
    load({ name: 'EnableRating', isActive: false }, { name: 'returnempties', isActive: true });
    expect(service.EnableRating).toBe(true);
    expect(store.selectSignal(selectReturnsEmpties)()).toBe(true);
  });

  // The last two columns are the closed addresses and the hidden links. The brands keep their link
  // although their route closes. The vouchers close through the feature they need, which does not
  // hide a link. Names must match to the letter here, unlike in FeaturesService.
  it.each<[string, Feature[], string[], string[]]>([
    [
      'closes the routes of a feature that is off',
      [{ name: 'Insights', isActive: false }],
      ['/trends'],
      ['/trends'],
    ],
    ['leaves the routes of an unlisted feature open', [{ name: 'Reorder', isActive: false }], [], []],
    ['keeps the link to the brands', [{ name: 'BrandsPage', isActive: false }], ['/brands'], []],
    ['needs coupons for the vouchers', [{ name: 'Coupons', isActive: false }], ['/vouchers'], []],
    ['compares route names exactly', [{ name: 'insights', isActive: false }], [], []],
  ])('%s', (_, features, closed, hidden) => {
    load(...features);
    expect(
      store
        .selectSignal(selectFeatureRedirects)()
        .map(({ url }) => url),
    ).toEqual(closed);
    expect(store.selectSignal(selectHiddenNavLinks)()).toEqual(hidden);
  });
});
