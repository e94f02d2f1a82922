import { TestBed } from '@angular/core/testing';
import { ScannedActionsSubject, Store } from '@ngrx/store';
import { of } from 'rxjs';
import { type CurrentUser, UserType } from '#app/api/security/types';
import { SecurityService } from '#app/auth/index';
import { authUserEdit } from '#app/core/auth-state/actions';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { ArbitraryNotificationService } from '#app/notifications/index';
import { warehousesFetched } from '#app/depots/actions';
import { LoyaltyService } from '#app/loyalty/index';
import { depotInForce } from '../../testing/depot-in-force';
import { settingsWith } from '../../testing/settings-with';
import { startStore } from '../../testing/store-test-bed';
import { AreaLoads } from './area-loads';
import { OfflineWork } from './offline-work';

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
  const bringCart = vi.fn();

  function load(userType: UserType, mode?: string): string[] {
    const { store } = startStore(
      { provide: ArbitraryNotificationService, useValue: { subscribeToArbitraryNotificationPush: vi.fn() } },
      { provide: LoyaltyService, useValue: { loyaltyBalanceEnable: () => of(true) } },
      { provide: OfflineWork, useValue: { handOver: vi.fn(), bringCart } },
      { provide: SecurityService, useValue: { setSubDistrType } },
    );
    if (mode) localStorage.setItem('subdistributor_mode', mode);
    store.dispatch(settingsFetched(settingsWith('Insights')));
    store.dispatch(
      settingsStoreFetched([{ id: '', settings: { notificationForPromotionAndInsights: true } }]),
    );
    const loads = TestBed.inject(AreaLoads);
    const user = { userType } as CurrentUser;
    loads.begin(user);
    const types: string[] = [];
    TestBed.inject(ScannedActionsSubject).subscribe(({ type }) => types.push(type));
    loads.load(user);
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

  it.each<[UserType, boolean]>([
    ['Customer', true],
    ['Distributor', false],
  ])('of a %s include the last order before the store settings are there: %s', (userType, expected) => {
    load(userType);
    const types: string[] = [];
    TestBed.inject(ScannedActionsSubject).subscribe(({ type }) => types.push(type));
    TestBed.inject(AreaLoads).begin({ userType } as CurrentUser);
    expect(types.includes('ORDERS_LAST_PENDING')).toBe(expected);
  });

  it.each<[UserType, boolean]>([
    ['Customer', true],
    ['Distributor', false],
    ['VanSalesMan', false],
  ])('of a %s catch up with a time without the network: %s', (type, expected) => {
    load(type);
    const store = TestBed.inject(Store);
    store.dispatch(depotInForce('north', 'ales'));
    store.dispatch(authUserEdit({ userType: type } as CurrentUser));
    bringCart.mockReset();
    const types: string[] = [];
    TestBed.inject(ScannedActionsSubject).subscribe((action) => types.push(action.type));
    TestBed.inject(AreaLoads).toOnline();
    expect(bringCart).toHaveBeenCalledTimes(Number(expected));
    // What he has ordered since may be missing in the list for the next time.
    expect(types.includes('ORDERS_PREVIOUS_PENDING')).toBe(expected);
  });

  it('tell the server in which mode a sub-distributor begins', () => {
    load('SubDistributor');
    expect(setSubDistrType).toHaveBeenLastCalledWith('distributor');
    expect(localStorage['subdistributor_mode']).toBe('Distributor');
  });
});
