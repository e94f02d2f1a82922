/*
 * Tests two things on a mock store: the names of the pages that `MainNavigation` offers in various
 * circumstances, and the menu entry that `RouterService` marks for a URL. `start` puts the whole
 * state in place, so each test calls it before it injects a service. The expectations depend on
 * the page table and the country rules too, so a change there can break rows here.
 */
import { TestBed } from '@angular/core/testing';
import { provideMockStore } from '@ngrx/store/testing';
import { firstValueFrom } from 'rxjs';
import { type Contact, UserType } from '#app/api/security/types';
import type { StoreSettings } from '#app/api/settings/types';
import { initialAuthState } from '#app/core/auth-state/state';
import {
  type ConfigurationName,
  OPCO_CONFIGURATION,
  opcoConfiguration,
} from '#app/core/config/opco-configuration';
import { initialSettingsState } from '#app/core/settings/state';
import { MainNavigation } from './main-navigation';
import { RouterService } from './router-service';

/**
 * What a row changes from the defaults; whatever is left out is filled in by `start`.
 */
interface Circumstances {
  country?: ConfigurationName;
  contact?: Contact;
  /** A minus stands before what the server lists as off. */
  features?: string[];
  settings?: StoreSettings;
  isOnline?: boolean;
  /**
   * Goes into local storage, not into the store.
   */
  side?: string;
}

/**
 * The least that counts as an outlet: the rules ask whether there is one and how many, not which.
 */
const bar = { id: 'bar' };

/**
 * Must run before the first `TestBed.inject`, since the test module can't be configured after
 * that.
 */
function start(userType: UserType, circumstances: Circumstances): void {
  const { country = 'CZ', contact, features = [], settings = {}, isOnline = true, side } = circumstances;
  vi.spyOn(console, 'error').mockReturnValue();
  if (side) localStorage.setItem('subdistributor_mode', side);
  // '-Insights' becomes `Insights` with `isActive: false`; a name without a minus is active.
  const listed = ['Reorder', ...features].map((name) => ({
    name: name.replace('-', ''),
    isActive: !name.startsWith('-'),
  }));
  const data = { features: listed, online: isOnline, settingsStore: [{ id: '', settings }] };
  // The mock store starts with user and settings present, so the first emission already holds the
  // finished list.
  TestBed.configureTestingModule({
    providers: [
      provideMockStore({
        initialState: {
          auth: { ...initialAuthState, data: { user: { userType, contact } } },
          settings: { ...initialSettingsState, data: { ...initialSettingsState.data, ...data } },
        },
      }),
      {
        provide: OPCO_CONFIGURATION,
        useValue: { ...opcoConfiguration, currentConfigurationName: country },
      },
    ],
  });
}

describe('navigation', () => {
  const orders = 'new-order previous-orders';
  const distributor = 'distributor-home pending-orders dispatched-orders completed-orders';

  // Each row has a title, the user type, the circumstances and the expected names in menu order.
  // The plain customer has no outlets, which removes the group orders and the summary, and no
  // loyalty feature, which removes the rewards. Two outlets and that feature bring all three back
  // in the second row, while '-Insights' takes the trends away.
  it.each<[string, UserType, Circumstances, string]>([
    [
      'a customer',
      UserType.Customer,
      {},
      `${orders} promotions order-templates performance trends contact-us`,
    ],
    [
      'a customer with several outlets and points, in a country without trends',
      UserType.Customer,
      { contact: { outlet: bar, outlets: [bar, bar] }, features: ['LoyaltyProgram', '-Insights'] },
      `${orders} group-orders order-summary promotions rewards order-templates performance contact-us`,
    ],
    [
      'the manager of other accounts, whose outlet collects no points',
      UserType.Customer,
      {
        contact: { outlet: { ...bar, isLoyaltyDisabled: true }, outlets: [bar, bar], isParentContact: true },
        features: ['LoyaltyProgram'],
      },
      `${orders} promotions order-templates performance trends contact-us`,
    ],
    [
      'a customer without the network',
      UserType.Customer,
      { contact: { outlet: bar }, features: ['LoyaltyProgram'], isOnline: false },
      `${orders} promotions trends`,
    ],
    // The logo leads to their only page.
    ['a sales representative', UserType.SalesRepresentative, {}, ''],
    [
      'a sub-distributor who buys in Vietnam',
      UserType.SubDistributor,
      { country: 'VN', side: 'Customer' },
      `${orders} promotions order-templates performance trends contact-us`,
    ],
    [
      'a sub-distributor who sells',
      UserType.SubDistributor,
      { side: 'Distributor', settings: { showNewOrdersOnDistributorPortal: true } },
      `${distributor} new-orders confirmed-orders my-catalog manage-pricing`,
    ],
    [
      'a distributor with the performance report',
      UserType.Distributor,
      { features: ['DistributorPerformancePage', '-ConfirmedOrdersPageForDistributor'] },
      'distributor-home my-catalog manage-pricing performance-report',
    ],
  ])('offers %s the right pages', async (_, userType, circumstances, names) => {
    start(userType, circumstances);
    const items = await firstValueFrom(TestBed.inject(MainNavigation).getNavigationItems());
    // Joined into one string, so the order is checked as well, and an empty list equals ''.
    expect(items.map(({ name }) => name).join(' ')).toBe(names);
  });

  // The last column is the link to mark, or null for none. A page below an entry marks that entry,
  // and the closest one wins: '/distributor/new-orders/7' gives the new orders, not
  // '/distributor'. The settings are empty here, so an entry is found even when its page is
  // closed.
  it.each<[UserType, string, string | null]>([
    [UserType.Customer, '/orders/48213', '/orders'],
    [UserType.Customer, '/checkout', '/brands'],
    [UserType.Customer, '/cart', null],
    [UserType.Customer, '/', null],
    [UserType.Customer, '/warehouses', '/promotions'],
    [UserType.Distributor, '/distributor', '/distributor'],
    [UserType.Distributor, '/distributor/new-orders', '/distributor/new-orders'],
    [UserType.Distributor, '/distributor/new-orders/7', '/distributor/new-orders'],
  ])('shows a %s on %s at %s', (userType, url, link) => {
    start(userType, {});
    // Only the '/warehouses' row ends at this stored address, and without its query:
    // '/promotions?code=1' gives '/promotions'.
    sessionStorage.setItem('ffc_select_redirect_url', '/promotions?code=1');
    expect(TestBed.inject(RouterService).getActualNavItem(url)).toBe(link);
    // The result is also kept for the session. Where no entry fits, the key must be absent, since
    // `getItem` then returns null.
    expect(sessionStorage.getItem('activeRoute')).toBe(link);
  });
});
