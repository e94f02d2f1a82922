import { TestBed } from '@angular/core/testing';
import { ScannedActionsSubject } from '@ngrx/store';
import { of } from 'rxjs';
import { type CurrentUser, UserType } from '#app/api/security/types';
import { SecurityService } from '#app/auth/index';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { ArbitraryNotificationService } from '#app/notifications/index';
import { warehousesFetched } from '#app/depots/actions';
import { LoyaltyService } from '#app/loyalty/index';
import { settingsWith } from '../../testing/settings-with';
import { startStore } from '../../testing/store-test-bed';
import { OfflineWork } from './offline-work';
import { UserLoads } from './user-loads';

const everybody = ['TUTORIALS_PENDING'];
const distributor = [...everybody, 'NOTIFICATIONS_PENDING', 'WAREHOUSES_PENDING'];
const customer = [
  ...everybody,
  'PROMOTIONS_PENDING',
  'CART_DATA_GET_PENDING',
  'ORDERS_PREVIOUS_PENDING',
  'NOTIFICATIONS_PENDING',
  'WAREHOUSES_PENDING',
  'INSIGHTS_PENDING',
  'LOYALTY_PENDING',
];

describe('loads of a signed-in user', () => {
  const setSubDistrType = vi.fn(() => of({}));

  function load(userType: UserType, mode?: string, goesOver = false): string[] {
    const { store } = startStore(
      { provide: ArbitraryNotificationService, useValue: { subscribeToArbitraryNotificationPush: vi.fn() } },
      { provide: LoyaltyService, useValue: { loyaltyBalanceEnable: () => of(true) } },
      { provide: OfflineWork, useValue: { handOver: vi.fn() } },
      { provide: SecurityService, useValue: { setSubDistrType } },
    );
    if (mode) localStorage.setItem('subdistributor_mode', mode);
    store.dispatch(settingsFetched(settingsWith('Insights')));
    store.dispatch(
      settingsStoreFetched([{ id: '', settings: { notificationForPromotionAndInsights: true } }]),
    );
    const loads = TestBed.inject(UserLoads);
    const user = { userType } as CurrentUser;
    loads.begin(user);
    const types: string[] = [];
    TestBed.inject(ScannedActionsSubject).subscribe(({ type }) => types.push(type));
    if (goesOver) loads.loadSide();
    else loads.load(user);
    store.dispatch(warehousesFetched([]));
    return types.filter((type) => type !== warehousesFetched.type);
  }

  it.each<[UserType, string | undefined, string[]]>([
    ['Customer', undefined, customer],
    ['Distributor', undefined, distributor],
    ['SubDistributor', undefined, distributor],
    ['SubDistributor', 'Customer', customer],
    ['VanSalesMan', undefined, everybody],
  ])('of type %s, mode %s', (type, mode, expected) => {
    expect(load(type, mode).toSorted()).toEqual(expected.toSorted());
  });

  it('follow a sub-distributor to the side that he goes over to', () => {
    const sideLoads = ['OFFLINE_CATALOG_PENDING', 'ORDERS_LAST_PENDING', 'SETTINGS_STORE_PENDING'];
    expect(load('SubDistributor', 'Customer', true).toSorted()).toEqual(
      [...customer, ...sideLoads].filter((type) => type !== 'TUTORIALS_PENDING').toSorted(),
    );
  });

  it.each<[UserType, boolean]>([
    ['Customer', true],
    ['Distributor', false],
  ])('of a %s include the last order before the store settings are there: %s', (userType, expected) => {
    load(userType);
    const types: string[] = [];
    TestBed.inject(ScannedActionsSubject).subscribe(({ type }) => types.push(type));
    TestBed.inject(UserLoads).begin({ userType } as CurrentUser);
    expect(types.includes('ORDERS_LAST_PENDING')).toBe(expected);
  });

  it('tell the server in which mode a sub-distributor begins', () => {
    load('SubDistributor');
    expect(setSubDistrType).toHaveBeenLastCalledWith('distributor');
    expect(localStorage['subdistributor_mode']).toBe('Distributor');
  });
});
