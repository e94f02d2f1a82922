/*
 * Checks the link that OfflineOrderMessageBuilder writes for a cart in the store. start() fills
 * the store through actions with a fixed cart of two ordinary lines and a gift, then returns the
 * builder. A case names only what differs from the defaults, and the links are compared decoded so
 * that the expected text stays readable.
 */
import { TestBed } from '@angular/core/testing';
import type { Cart, LineItem } from '#app/api/carts/types';
import type { CurrentUser } from '#app/api/security/types';
import { cartFetched, cartSetDeliveryDate } from '#app/cart/index';
import { authUserEdit } from '#app/core/auth-state/actions';
import { FeatureName } from '#app/core/config/feature-name';
import { MobileService } from '#app/core/device/mobile-service';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { depotInForce } from '../../../testing/depot-in-force';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { OfflineOrderMessageBuilder } from './order-message';

/**
 * Whatever a case leaves out takes the default in start(), so an empty case is an Android phone
 * with a number, a day and no features.
 */
interface Case {
  features?: FeatureName[];
  day?: string;
  number?: string;
  device?: 'Android' | 'iOS';
  /** What is special about the line of B7. */
  line?: Partial<LineItem>;
}

function start({
  features = [],
  day = '2024-05-03T00:00:00.000Z',
  number = '+420777',
  device = 'Android',
  line: changes = {},
}: Case) {
  // The device is replaced because the form of the link depends on it.
  const { store } = startStore({
    provide: MobileService,
    useValue: { getMobileOperatingSystem: () => device },
  });
  // Twelve pieces make a package, and the messages count packages: 24 of A1 are expected as 2, and
  // 18 of B7 as 1.5.
  const ticked = { storeId: 'store-1', packageSize: 12, isGift: false, isSelected: true };
  const line = (sku: string, quantity: number, more: Partial<LineItem> = {}) =>
    ({ id: sku, productId: sku, sku, quantity, ...ticked, ...more }) as LineItem;
  // The gift comes from a second depot on purpose. It must neither show up in the message nor
  // empty the link as an ordered line from there would.
  const gift = line('G', 12, { isGift: true, storeId: 'store-2' });
  const items = [line('A1', 24), gift, line('B7', 18, changes)];
  // With this feature the cart also carries a checkoutCart with the same items; otherwise the key
  // is left out altogether.
  const isSplit = features.includes(FeatureName.SplitOrdersBySuppliersWhenCheckout);
  // The store settings carry the id of the depot in force, '7', and bring the number and the
  // prefix.
  const actions = [
    settingsFetched(settingsWith(...features)),
    depotInForce('7', 'store-1'),
    settingsStoreFetched([
      { id: '7', settings: { offlineOrderSmsPhoneNumber: number, offlineOrderMessagePrefix: 'ORD' } },
    ]),
    authUserEdit({ id: '42' } as CurrentUser),
    cartFetched({ id: 'c', items, ...(isSplit && { checkoutCart: { items } }) } as Cart),
    cartSetDeliveryDate(day),
  ];
  for (const action of actions) store.dispatch(action);
  return TestBed.inject(OfflineOrderMessageBuilder);
}

describe('a cart as a text message', () => {
  it.each<[string, Case, string]>([
    [
      'names the chosen day wherever the phone is',
      {},
      'sms:+420777?body=ORD USR:42;FFC:7;PDD:2024-05-03;A1:2;B7:1.5',
    ],
    [
      'has no depot where the outlet has a store',
      { features: [FeatureName.StoreIsRequiredForOutlet] },
      'sms:+420777?body=ORD USR:42;PDD:2024-05-03;A1:2;B7:1.5',
    ],
    [
      'opens on an iPhone',
      { device: 'iOS' },
      'sms://+420777/&body=ORD USR:42;FFC:7;PDD:2024-05-03;A1:2;B7:1.5',
    ],
    ['goes nowhere without a number', { number: '' }, ''],
    [
      'holds what is ticked',
      { features: [FeatureName.SplitOrdersBySuppliersWhenCheckout], line: { isSelected: false } },
      'sms:+420777?body=ORD USR:42;FFC:7;PDD:2024-05-03;A1:2',
    ],
    [
      'orders nothing from a second depot',
      { features: [FeatureName.SplitOrdersBySuppliersWhenCheckout], line: { storeId: 'store-2' } },
      '',
    ],
  ])('%s', (_, given, expected) => {
    const link = start(given).buildOfflineOrderMessage();
    expect(decodeURIComponent(link)).toBe(expected);
    // Semicolons part the fields and have to be encoded in the link itself. The comparison above
    // decodes first and would not notice a bare one.
    expect(link).not.toContain(';');
  });

  it('needs a day', () => {
    expect(start({}).canBuildOfflineOrderMessage()).toBe(true);
    // A test module that has handed out services cannot be configured again, so the second start()
    // needs a fresh one.
    TestBed.resetTestingModule();
    expect(start({ day: '' }).canBuildOfflineOrderMessage()).toBe(false);
  });
});
