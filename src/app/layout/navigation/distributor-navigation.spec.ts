/*
 * Checks which pages `DistributorNavigation` offers for a type of user, a set of features and the
 * store settings. It uses the real reducers and dispatches actions, so the selectors are tested
 * along with the service.
 */
import { TestBed } from '@angular/core/testing';
import { provideStore, Store } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import { type CurrentUser, UserType } from '#app/api/security/types';
import type { StoreSettings } from '#app/api/settings/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { authReducer } from '#app/core/auth-state/reducer';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { settingsReducer } from '#app/core/settings/reducer';
import { initialSettingsState } from '#app/core/settings/state';
import { DistributorNavigation } from './distributor-navigation';

describe('DistributorNavigation', () => {
  // Each row holds the user type, the features, the store settings and the expected links in
  // order, without their '/distributor' prefix; '' is the home page itself. A minus marks a
  // feature as inactive. The second row has no settings, so new orders are missing from it.
  it.each<[UserType, string[], StoreSettings, string[]]>([
    [
      UserType.OpcoDistributor,
      [],
      { showNewOrdersOnDistributorPortal: true },
      ['', '/new-orders', '/confirmed-orders'],
    ],
    [
      UserType.Distributor,
      ['DistributorPerformancePage', 'ConfirmedOrdersPageForDistributor'],
      {},
      ['', '/confirmed-orders', '/catalog', '/manage-pricing', '/performance-report'],
    ],
    [
      UserType.Distributor,
      ['-ConfirmedOrdersPageForDistributor'],
      {},
      ['', '/pending-orders', '/dispatched-orders', '/completed-orders', '/catalog', '/manage-pricing'],
    ],
  ])(
    'offers a %s with the features %o and settings %o its pages',
    async (userType, features, settings, links) => {
      TestBed.configureTestingModule({
        providers: [provideStore({ auth: authReducer, settings: settingsReducer }), DistributorNavigation],
      });
      vi.spyOn(console, 'error').mockReturnValue();
      const store = TestBed.inject(Store);
      // '-ConfirmedOrdersPageForDistributor' becomes that name with `isActive: false`, which hides
      // its link in the third row.
      store.dispatch(
        settingsFetched({
          ...initialSettingsState.data,
          features: ['Reorder', ...features].map((name) => ({
            name: name.replace('-', ''),
            isActive: !name.startsWith('-'),
          })),
        }),
      );
      // Subscribes before the settings and the user arrive and is awaited after them. Awaiting
      // here would wait for a view that only the next dispatches bring about.
      const items = firstValueFrom(TestBed.inject(DistributorNavigation).getNavigationItems());
      store.dispatch(settingsStoreFetched([{ id: '', settings }]));
      store.dispatch(authUserLoginSuccess({ user: { userType } as CurrentUser, homePageUrl: '/' }));
      expect((await items).map(({ link }) => link)).toEqual(links.map((link) => `/distributor${link}`));
    },
  );
});
