/*
 * Puts addresses to the route guards and compares what they answer: open, stay, or go elsewhere. A
 * test calls start first, which builds the store and the configuration, then feeds the guards
 * through store actions and local storage. Several tests ask before the data is there and dispatch
 * it afterwards, to show that a guard waits instead of deciding too early.
 */
import { TestBed } from '@angular/core/testing';
import { ActivatedRouteSnapshot, CanActivateFn, RouterStateSnapshot, UrlTree } from '@angular/router';
import { provideStore, Store } from '@ngrx/store';
import { firstValueFrom, isObservable, of } from 'rxjs';
import { type CurrentUser, UserType } from '#app/api/security/types';
import type { Feature } from '#app/api/settings/types';
import { authUserLoginSuccess, authUserLogout } from '#app/core/auth-state/actions';
import { authReducer } from '#app/core/auth-state/reducer';
import {
  OPCO_CONFIGURATION,
  opcoConfiguration,
  OpcoConfiguration,
} from '#app/core/config/opco-configuration';
import { NavigationService } from '#app/core/navigation/navigation-service';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { settingsReducer } from '#app/core/settings/reducer';
import { initialSettingsState } from '#app/core/settings/state';
import * as guards from './guards';

/**
 * These links stand for the distributor's menu. The catalog is among them and
 * "/distributor/manage-pricing" is not, which decides two of the cases further down.
 */
const navigationItems = ['/distributor', '/distributor/catalog'].map((link) => ({
  name: '',
  link,
  icon: '',
}));

describe('route guards', () => {
  // Set by start, so loadFeatures and any dispatch must come after it.
  let store: Store;

  /** True: the page opens; a text: the address that opens instead; false: the user stays. */
  async function ask(guard: CanActivateFn, url: string): Promise<unknown> {
    // Guards call inject, which works only inside an injection context. The route is an empty
    // object, so the address is all that a guard learns of the navigation.
    const answer = TestBed.runInInjectionContext(() =>
      guard({} as ActivatedRouteSnapshot, { url } as RouterStateSnapshot),
    );
    // A guard may answer with a plain value, a promise or an observable. Of an observable only the
    // first value counts, as for a router that needs one decision.
    const result = isObservable(answer) ? await firstValueFrom(answer) : await answer;
    // A UrlTree writes its query values encoded, such as "returnUrl=%2Forders". Decoding lets the
    // tables hold readable addresses.
    return result instanceof UrlTree ? decodeURIComponent(String(result)) : result;
  }

  // The given settings replace single entries of the standard configuration, so a test names only
  // what matters to it.
  function start(configuration: Partial<OpcoConfiguration> = {}): void {
    TestBed.configureTestingModule({
      providers: [
        provideStore({ auth: authReducer, settings: settingsReducer }),
        { provide: OPCO_CONFIGURATION, useValue: { ...opcoConfiguration, ...configuration } },
        { provide: NavigationService, useValue: { getNavigationItems: () => of(navigationItems) } },
      ],
    });
    store = TestBed.inject(Store);
  }

  const loadFeatures = (...features: Feature[]) =>
    store.dispatch(settingsFetched({ ...initialSettingsState.data, features }));

  // The address is kept with its query for the return after the sign-in. The home page and "/" are
  // left out of it.
  it.each([
    ['/orders', '/account/sign-in?returnUrl=/orders'],
    ['/cart?sort=name', '/account/sign-in?returnUrl=/cart?sort=name'],
    ['/home', '/account/sign-in'],
    ['/', '/account/sign-in'],
  ])(
    'sends a visitor from %s to the sign-in, and a user from there to the home page',
    async (url, signIn) => {
      start();
      expect([await ask(guards.AuthGuard, url), await ask(guards.AnonymousOnlyGuard, url)]).toEqual([
        signIn,
        true,
      ]);
      // Nothing else changes between the two rounds: with this entry in local storage the same
      // guards take the visitor for a signed-in user and swap their answers.
      localStorage.setItem('bearer_token', '{}');
      expect([await ask(guards.AuthGuard, url), await ask(guards.AnonymousOnlyGuard, url)]).toEqual([
        true,
        '/',
      ]);
    },
  );

  it('waits for the settings, then turns away the pages of features that are off', async () => {
    start();
    // Not awaited yet, because the answer comes only after the features are loaded in the next
    // step.
    const early = ask(guards.FeatureRouteGuard, '/rewards/shop');
    loadFeatures({ name: 'LoyaltyProgram', isActive: false }, { name: 'BrandsPage', isActive: false });
    expect(await early).toBe('/');
    // The brands have a target of their own, while other closed pages lead to "/". With a search
    // in the address the same page stays open.
    expect(await ask(guards.FeatureRouteGuard, '/brands')).toBe('/brands/all');
    expect(await ask(guards.FeatureRouteGuard, '/brands?search=ale')).toBe(true);
    expect(await ask(guards.FeatureRouteGuard, '/order-templates')).toBe(true);

    // This list replaces the first one. The closed route has an id in it, so
    // "/distributor/confirmed-orders/812" must match by pattern, while the new orders are not
    // listed and stay open.
    loadFeatures({ name: 'ConfirmedOrdersPageForDistributor', isActive: false });
    expect(await ask(guards.FeatureRouteGuard, '/distributor/confirmed-orders/812')).toBe('/');
    expect(await ask(guards.FeatureRouteGuard, '/distributor/new-orders/812')).toBe(true);
  });

  it('holds a page back until the store settings are there, for each user anew', async () => {
    start();
    // The second round works only if the logout at the end of the first one drops the store
    // settings. If they stayed, the page would open at once for the next user.
    for (const user of ['first', 'next']) {
      // A new mock for each round, or the first user's call would count for the next.
      const opened = vi.fn();
      const opening = ask(guards.StoreSettingsLoadedGuard, '/cart').then(opened);
      await Promise.resolve();
      expect(opened, user).not.toHaveBeenCalled();
      store.dispatch(settingsStoreFetched([{ id: '', settings: {} }]));
      await opening;
      expect(opened, user).toHaveBeenCalledWith(true);
      store.dispatch(authUserLogout());
    }
  });

  // The order suggestions need both the country's switch and the store setting, so either one
  // alone gives false. The summary switch opens the account view but not the suggestions. A
  // refusal here is a plain false, not another address.
  it.each<[string, Partial<OpcoConfiguration>, boolean, boolean]>([
    ['/account-view', {}, true, false],
    ['/account-view', { showAccountSummaryPage: true }, true, true],
    ['/order-suggestions/12', { showAccountSummaryPage: true }, true, false],
    ['/order-suggestions/12', { showOrderSuggestionPage: true }, true, true],
    ['/order-suggestions/12', { showOrderSuggestionPage: true }, false, false],
  ])(
    'opens %s only where the country has it: %o, store setting %s',
    async (url, country, setting, answer) => {
      start(country);
      store.dispatch(settingsStoreFetched([{ id: '', settings: { orderSuggestion: setting } }]));
      expect(await ask(guards.ConfiguredPageGuard, url)).toBe(answer);
    },
  );

  const { DistributorRouteGuard, SalesRepRouteGuard, VanSalesManRouteGuard } = guards;
  // A wrong page leads to the start of the user's own portal, and a query does not matter to the
  // match. Distributors may open the pages of their menu and also order pages such as
  // "/distributor/new-orders/812" that the menu lacks. A guard lets other kinds of user pass, as
  // the van salesman does at SalesRepRouteGuard, whereas portalOf sends strangers to "/".
  it.each<[UserType, CanActivateFn, string, unknown]>([
    [UserType.Customer, DistributorRouteGuard, '/orders', true],
    [UserType.Distributor, DistributorRouteGuard, '/orders', '/distributor'],
    [UserType.OpcoDistributor, DistributorRouteGuard, '/distributor', true],
    [UserType.OpcoDistributor, DistributorRouteGuard, '/distributor/dispatched-orders', true],
    [UserType.Distributor, DistributorRouteGuard, '/distributor/new-orders/812?from=mail', true],
    [UserType.Distributor, DistributorRouteGuard, '/distributor/nowhere', '/distributor'],
    [UserType.Distributor, DistributorRouteGuard, '/distributor/catalog?page=2', true],
    [UserType.OpcoDistributor, DistributorRouteGuard, '/distributor/manage-pricing', '/distributor'],
    [UserType.Distributor, DistributorRouteGuard, '/notifications', true],
    [UserType.SubDistributor, DistributorRouteGuard, '/orders', true],
    [UserType.SalesRepresentative, SalesRepRouteGuard, '/orders', '/sales-rep'],
    [UserType.SalesRepresentative, SalesRepRouteGuard, '/profile?section=language', true],
    [UserType.VanSalesMan, SalesRepRouteGuard, '/orders', true],
    [UserType.VanSalesMan, VanSalesManRouteGuard, '/orders', '/vsm'],
    [UserType.VanSalesMan, VanSalesManRouteGuard, '/vsm?day=1', true],
    [UserType.VanSalesMan, guards.portalOf(UserType.VanSalesMan), '/vsm', true],
    [UserType.Customer, guards.portalOf(UserType.VanSalesMan), '/vsm', '/'],
  ])(
    'keeps a %s on the right pages, whether the user is loaded or not',
    async (userType, guard, url, answer) => {
      start();
      // Set for every row, but meant for the sub-distributor, who may open "/orders" in this mode.
      localStorage.setItem('subdistributor_mode', 'Customer');
      // In the first round no user is in the store, so the guard has to go by the stored type.
      localStorage.setItem('user_type', userType);
      expect(await ask(guard, url)).toBe(answer);

      // The stored type no longer fits, so the second answer can be right only if the guard
      // prefers the user in the store.
      localStorage.setItem('user_type', 'Anonymous');
      store.dispatch(authUserLoginSuccess({ user: { userType } as CurrentUser, homePageUrl: '/' }));
      expect(await ask(guard, url)).toBe(answer);
    },
  );

  // More than one outlet is needed, and even two do not help a contact marked as isParentContact.
  it.each([
    ['one outlet', { outlets: [{ id: '1' }] }, '/'],
    ['two outlets', { outlets: [{ id: '1' }, { id: '2' }] }, true],
    ['outlets that others look after', { outlets: [{ id: '1' }, { id: '2' }], isParentContact: true }, '/'],
  ])('opens the pages of group accounts to contacts with %s', async (_, contact, answer) => {
    start();
    // Asked before the user is loaded: the number of outlets is known only after the dispatch, so
    // the guard must wait for it.
    const early = ask(guards.MultiOutletContactGuard, '/order-summary');
    const user = { userType: UserType.Customer, contact } as CurrentUser;
    store.dispatch(authUserLoginSuccess({ user, homePageUrl: '/' }));
    expect(await early).toBe(answer);
  });

  // No mode is stored here, so the sub-distributor is sent to "/distributor", unlike in the table
  // above where the mode was "Customer". In this country a sales representative is sent to
  // "/self-registration", even from "/sales-rep".
  it('follows the mode of a sub-distributor and the country of a sales representative', async () => {
    start({ currentConfigurationName: 'NG' });
    const early = ask(DistributorRouteGuard, '/orders');
    store.dispatch(
      authUserLoginSuccess({ user: { userType: 'SubDistributor' } as CurrentUser, homePageUrl: '/' }),
    );
    expect(await early).toBe('/distributor');
    // The logout takes the sub-distributor out of the store, so that the type stored next decides
    // the last answer.
    store.dispatch(authUserLogout());
    localStorage.setItem('user_type', 'SalesRepresentative');
    expect(await ask(SalesRepRouteGuard, '/sales-rep')).toBe('/self-registration');
  });
});
