/*
 * Checks the shop events by what arrives in two globals, the `digitalData` object and the
 * `callBootstrapperTrigger` function, and the item locations by their cookie. `start` switches on
 * the features a test names and hands out the service, so analytics stay off unless
 * GoogleAnalytics is among them. Both globals are renewed before each test, since records would
 * otherwise carry over.
 */
import { TestBed } from '@angular/core/testing';
import type { LineItem } from '#app/api/carts/types';
import type { Order } from '#app/api/orders/types';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { AnalyticService } from './analytic-service';
import { ItemLocationService } from './item-location-service';

const page = globalThis as { digitalData?: Record<string, unknown>; callBootstrapperTrigger?: unknown };
const trigger = vi.fn();
/**
 * Prices are in minor units, so 1005 is expected as '10.05' with two decimal digits.
 */
const lager = {
  sku: '1',
  name: 'Lager',
  salePrice: 1005,
  placedPrice: 1005,
  quantity: 2,
  validationErrors: [],
} as unknown as LineItem;

/**
 * The settings are in the store before the service is first injected.
 */
const start = (...features: FeatureName[]) => {
  startStore().store.dispatch(settingsFetched(settingsWith(...features)));
  return TestBed.inject(AnalyticService);
};

beforeEach(() => {
  trigger.mockReset();
  page.callBootstrapperTrigger = trigger;
  page.digitalData = {};
});

// globalThis outlives the tests, so the two properties are taken off again.
afterAll(() => {
  delete page.digitalData;
  delete page.callBootstrapperTrigger;
});

it('says nothing while the country has no analytics', () => {
  start().sendAddCartEventInfo([lager], 'cart');
  expect(page.digitalData).toEqual({});
  expect(trigger).not.toHaveBeenCalled();
});

it('tells what went into the cart, from where, and for how much', () => {
  const analytics = start(FeatureName.GoogleAnalytics);
  // Stored without a list name, so `item_list_name` falls back to the location, 'brand page'.
  TestBed.inject(ItemLocationService).addItemLocation('1', 'brand page');
  // A line with this price error is expected to be reported as 'NoStock'.
  const invalid = { ...lager, sku: '2', validationErrors: [{ errorCode: 'KavPriceError' }] };
  analytics.sendAddCartEventInfo([lager, invalid], 'cart', true, 'plus button');
  // Two products make one record, and therefore one trigger.
  expect(trigger).toHaveBeenCalledExactlyOnceWith('eecAddToCart');
  expect(page.digitalData).toMatchObject({
    ecommerce: {
      add: {
        products: [
          { id: '1', price: '10.05', item_list_name: 'brand page', cartUpdate: 1, addMethod: 'plus button' },
          { id: '2', availability: 'NoStock' },
        ],
      },
    },
  });
});

it('tells no amounts that the customer may not see, and nothing that he has written', () => {
  // With CustomerPermissions on, the amounts need a permission that nobody has been given here.
  // `price` then returns undefined, and fields without a value disappear.
  const analytics = start(FeatureName.GoogleAnalytics, FeatureName.CustomerPermissions);
  const order = { number: 'CO-1', items: [lager], extendedPriceTotal: 500, comment: 'Ring Tom, 0777 123' };
  analytics.sendCheckoutEventInfo([lager], 1, 500, 2);
  // Searching the whole serialized record also finds a forbidden key in a nested product entry.
  expect(JSON.stringify(page.digitalData)).not.toMatch(/price|subtotal/);
  analytics.sendPurchaseEventInfo(order as unknown as Order, 'card');
  expect(JSON.stringify(page.digitalData)).not.toMatch(/price|revenue|tax|Tom/);
  // Of the written remark only its existence is told, as 'yes'; the name and number in it stay
  // out.
  expect(page.digitalData).toMatchObject({
    ecommerce: { purchase: { actionField: { distributorRemarks: 'yes' } } },
  });
});

// The first purchase follows the failure directly and leaves no ecommerce record. After a page
// report the same order counts.
it('counts no purchase right after a failed payment, and forgets recommendations with one', () => {
  const analytics = start(FeatureName.GoogleAnalytics);
  const order = { number: 'CO-1', items: [lager], extendedPriceTotal: 500 } as unknown as Order;
  analytics.setRecommenderKey('1', 'r-1');
  analytics.sendPOPPaymentErrorEventInfo('declined');
  analytics.sendPurchaseEventInfo(order, 'card');
  expect(page.digitalData?.['ecommerce']).toBeUndefined();

  analytics.pageDataEvent('cart', 'cart');
  analytics.sendPurchaseEventInfo(order, 'card');
  // 500 minor units become '5.00'. The quantity is 2, yet `skuMix` is 1, as there is one product
  // line.
  expect(page.digitalData).toMatchObject({
    ecommerce: {
      purchase: {
        actionField: { id: 'CO-1', revenue: '5.00', coupon: null, distributorRemarks: 'no', skuMix: 1 },
        products: [{ pr_recommender_key: 'r-1' }],
      },
    },
  });
  // The key was still in the product entry above, so it may be cleared only after the record is
  // built.
  expect(analytics.getRecommenderKey('1')).toBeUndefined();
});

describe('ItemLocationService', () => {
  const locations = () => TestBed.inject(ItemLocationService);

  it('keeps the latest place, and the old one for a product that comes back', () => {
    locations().addItemLocation('1', 'catalog page');
    locations().addItemLocation('1', 'brand page', 'Lagers');
    // Removal marks the entry with the page and keeps its location, so a product that returns can
    // still be traced to 'brand page'.
    locations().removeItemLocation('1', 'cart');
    expect(locations().getItemLocation('1')).toMatchObject({
      location: 'brand page',
      removedFromPage: 'cart',
    });
    // Adding the product again drops the mark and replaces the entry instead of appending one,
    // hence the length of 1.
    locations().addItemLocation('1', 'brand page');
    expect(locations().getItemLocation('1')).not.toHaveProperty('removedFromPage');
    expect(locations().itemLocation$.value).toHaveLength(1);
  });

  it('keeps the outlets apart', () => {
    document.cookie = 'KAV-Current-Outlet=one';
    locations().addItemLocation('1', 'cart');
    document.cookie = 'KAV-Current-Outlet=two';
    locations().addItemLocation('1', 'noUpdate');
    // The second outlet is current now, so the delete must leave the entry of the first one alone.
    locations().deleteProductUsingOutletId();
    expect(locations().itemLocation$.value).toEqual([{ itemId: '1', location: 'cart', outletId: 'one' }]);
  });

  // The list name has letters outside ASCII, a semicolon and a percent sign, all awkward in a
  // cookie.
  it('fits into a cookie, whatever the names of the lists: the oldest products make room', () => {
    const written = vi.spyOn(document, 'cookie', 'set');
    for (let sku = 0; sku < 100; sku++) locations().addItemLocation(String(sku), 'brand page', 'Ležák; 5 %');
    const [pair = ''] = written.mock.lastCall?.[0].split(';path=') ?? [];
    written.mockRestore();
    // The upper bound is the usual size limit of a cookie, name included. The lower one shows that
    // no more products were dropped than needed.
    expect(pair).toMatch(/^[ -~]{3900,4096}$/);
    // Parsed without any decoding first, so special letters have to be written as JSON escapes.
    const kept = JSON.parse(pair.slice(pair.indexOf('=') + 1)) as object[];
    expect(kept).toEqual(locations().itemLocation$.value);
    // The last product added must be among those kept.
    expect(kept.at(-1)).toMatchObject({ itemId: '99', list_name: 'Ležák; 5 %' });
  });

  it('starts anew over a cookie that cannot be read', () => {
    // Silences the expected message and lets the test check that the failure was logged.
    const error = vi.spyOn(console, 'error').mockReturnValue();
    // Unfinished JSON, written before the service is first asked for in this test.
    document.cookie = 'item_list_name=[{';
    expect(locations().itemLocation$.value).toEqual([]);
    expect(error).toHaveBeenCalled();
  });
});
