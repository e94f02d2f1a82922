import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import type { Cart, LineItem } from '#app/api/carts/types';
import type { Product, UnitOfMeasure } from '#app/api/catalog/types';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import type { Shipment } from '#app/api/orders/types';
import type { CurrentUser } from '#app/api/security/types';
import type { PaymentMethod } from '#app/api/settings/types';
import { authUserEdit } from '#app/core/auth-state/actions';
import { FeatureName } from '#app/core/config/feature-name';
import { serverErrorCartApi } from '#app/core/server-error/actions';
import { settingsFetched } from '#app/core/settings/actions';
import { warehousesFetched } from '#app/depots/index';
import { depotInForce } from '../../../testing/depot-in-force';
import { settingsWith } from '../../../testing/settings-with';
import { shownAlert } from '../../../testing/shown-alert';
import { read, startStore } from '../../../testing/store-test-bed';
import * as cart from './actions';
import * as checkout from './checkout-actions';
import { CartChangeEffects } from './change-effects';
import { CartReadEffects } from './read-effects';
import * as selectors from './selectors';

const path = '/storefrontapi/kav/cart';
const cartOf = (more: Partial<Cart>) => ({ id: 'cart-1', items: [], total: 0, ...more }) as Cart;
const line = (productId: string, more: Partial<LineItem> = {}) =>
  ({ productId, quantity: 48, packageSize: 24, extendedPrice: 900, ...more }) as LineItem;

describe('cart', () => {
  let store: Store;
  let http: HttpTestingController;

  beforeEach(() => {
    ({ store, http } = startStore(provideEffects(CartChangeEffects, CartReadEffects)));
  });

  afterEach(() => http.verify());
  const start = (...features: FeatureName[]) => store.dispatch(settingsFetched(settingsWith(...features)));

  it('is read once for two wishes in a row, and can keep what the server does not send', () => {
    start();
    const selectedPaymentMethod = { code: 'CASH' } as PaymentMethod;
    store.dispatch(checkout.cartSetPaymentMethod(selectedPaymentMethod));
    store.dispatch(cart.cartPending());
    store.dispatch(cart.cartPending(true));
    http.expectOne(path).flush(cartOf({ total: 6 }));
    expect(read(selectors.selectCartFetched)).toBe(false);
    http.expectOne(path).flush(cartOf({ total: 7 }));
    expect(read(selectors.selectCart)).toMatchObject({ total: 7, selectedPaymentMethod });
    store.dispatch(cart.cartFetched(cartOf({ total: 8 })));
    expect(read(selectors.selectCart)).toMatchObject({ total: 8, selectedPaymentMethod });
  });

  it('forgets how the customer wanted to pay once the cart of another depot is open', () => {
    store.dispatch(cart.cartFetched(cartOf({ storeId: 'ales' })));
    for (const show of [cart.cartFetched, cart.cartDataUpdated]) {
      store.dispatch(checkout.cartSetPaymentMethod({ code: 'CARD' } as PaymentMethod));
      store.dispatch(show(cartOf({ storeId: 'ales' })));
      expect(read(selectors.selectCartSelectedPaymentMethod)?.code).toBe('CARD');
      store.dispatch(show(cartOf({ storeId: 'stouts' })));
      expect(read(selectors.selectCartSelectedPaymentMethod)).toBeUndefined();
      store.dispatch(show(cartOf({ storeId: 'ales' })));
    }
  });

  it('shows nothing of another depot under the name of the chosen one, also when its own cannot be read', () => {
    start();
    const fail = () => {
      store.dispatch(cart.cartPending());
      http.expectOne(path).flush(null, { status: 404, statusText: 'No' });
      return read(selectors.selectCart).items.length;
    };
    store.dispatch(cart.cartFetched(cartOf({ storeId: 'ales', items: [line('p-1')] })));
    store.dispatch(depotInForce('north', 'ales'));
    expect(fail()).toBe(1);
    store.dispatch(depotInForce('south', 'stouts'));
    expect(fail()).toBe(0);
  });

  it('is read anew by whoever opens it, for colleagues fill it too, and stays as it is where that fails', async () => {
    vi.useFakeTimers({ now: Date.now() });
    start();
    TestBed.inject(Router).resetConfig([{ path: '**', children: [] }]);
    const open = (url: string) => TestBed.inject(Router).navigateByUrl(url);
    await open('/cart');
    store.dispatch(cart.cartFetched(cartOf({ total: 6 })));
    await open('/orders');
    http.expectNone(path);
    await open('/cart');
    http.expectOne(path).flush(cartOf({ total: 7 }));
    expect(read(selectors.selectCart).total).toBe(7);
    await open('/checkout');
    http.expectNone(path);
    vi.advanceTimersByTime(60_000);
    document.dispatchEvent(new Event('visibilitychange'));
    http.expectOne(path).flush(null, { status: 503, statusText: 'busy' });
    expect(read(selectors.selectCart)).toMatchObject({ id: 'cart-1', total: 7 });
    expect(shownAlert()).toBeFalsy();
    vi.useRealTimers();
  });

  it('is looked at again until the server works, since nobody can order before', () => {
    vi.useFakeTimers({ now: Date.now() });
    start();
    store.dispatch(cart.cartFetched(cartOf({ total: 6 })));
    document.dispatchEvent(new Event('visibilitychange'));
    store.dispatch(serverErrorCartApi());
    for (const pause of [3000, 6000]) {
      http.expectOne(path).flush(null, { status: 503, statusText: 'busy' });
      vi.advanceTimersByTime(pause);
    }
    http.expectOne(path).flush(cartOf({ total: 7 }));
    expect(read(selectors.selectCart).total).toBe(7);
    vi.useRealTimers();
  });

  it('follows what colleagues do where its page stays in view all day', () => {
    vi.useFakeTimers();
    TestBed.resetTestingModule();
    ({ store, http } = startStore(provideEffects(CartReadEffects)));
    start();
    store.dispatch(cart.cartFetched(cartOf({ total: 6 })));
    vi.advanceTimersByTime(10 * 60_000);
    http.expectOne(path).flush(cartOf({ total: 7 }));
    expect(read(selectors.selectCart).total).toBe(7);
    vi.useRealTimers();
  });

  it('keeps each tick of a line, also one made before the answer to the last', () => {
    start();
    const lines = (...selected: string[]) =>
      ['beer', 'crate', 'ale'].map((id) => line(id, { id, isSelected: selected.includes(id) }));
    store.dispatch(cart.cartFetched(cartOf({ items: lines('beer', 'crate') })));
    store.dispatch(cart.cartItemsSelect({ itemIds: ['ale'], isSelected: true }));
    store.dispatch(cart.cartItemsSelect({ itemIds: ['beer'], isSelected: false }));
    const ticked = () =>
      read(selectors.selectCartItems)
        .filter(({ isSelected }) => isSelected)
        .map(({ id }) => id);
    const first = http.expectOne(`${path}/items/select`);
    expect(first.request.body).toEqual({ itemIds: ['beer', 'crate', 'ale'] });
    first.flush(cartOf({ items: lines('beer', 'crate', 'ale') }));
    expect(ticked()).toEqual(['crate', 'ale']);
    // Nobody knows yet what it comes to, so a new total is no news.
    const isSettled = () => [
      read(selectors.selectSettledCart) !== null,
      !read(selectors.selectCartHasPendingChanges),
    ];
    expect(isSettled()).toEqual([false, false]);
    const second = http.expectOne(`${path}/items/select`);
    expect(second.request.body).toEqual({ itemIds: ['crate', 'ale'] });
    second.flush(null, { status: 503, statusText: 'busy' });
    // Without a network the cart can't be read again.
    expect(ticked()).toEqual(['beer', 'crate', 'ale']);
    expect(isSettled()).toEqual([true, true]);
    http.expectOne(path);
  });

  it.each<[FeatureName[], string | undefined]>([
    [[], 'south'],
    [[FeatureName.SplitOrdersBySuppliersWhenCheckout], undefined],
  ])('says with the features %j that the customer’s depot is %s', (features, depotId) => {
    start(...features);
    localStorage.setItem('bearer_token', '{}');
    store.dispatch(authUserEdit({ id: 'u', userType: 'Customer' } as CurrentUser));
    store.dispatch(cart.cartPending());
    http.expectOne(path).flush(cartOf({ storeId: 'store-2', items: [line('a')] }));
    const depots = [
      { id: 'north', storeId: 'store-1' },
      { id: 'south', storeId: 'store-2' },
    ];
    store.dispatch(warehousesFetched(depots as FulfillmentCenter[]));
    expect(JSON.parse(localStorage.getItem('fulfillment_center') ?? '{}').id).toBe(depotId);
  });

  it.each([500, 503])('ends the wait when reading fails with status %i', (status) => {
    start();
    store.dispatch(cart.cartPending());
    http.expectOne(path).flush(null, { status, statusText: 'No' });
    expect(read(selectors.selectCartState)).toMatchObject({ pending: false, fetched: false, error: true });
    expect(shownAlert()?.key).toBe('shared.errors.request-failed');
  });

  it('is read again with the network’s return, and soon once more where that fails', () => {
    vi.useFakeTimers({ now: Date.now() });
    start();
    store.dispatch(cart.cartPending());
    const fail = () => http.expectOne(path).error(new ProgressEvent('error'));
    for (const pause of [3000, 6000, 12_000, 24_000]) {
      fail();
      vi.advanceTimersByTime(pause);
    }
    fail();
    window.dispatchEvent(new Event('online'));
    fail();
    vi.advanceTimersByTime(6000);
    http.expectOne(path).flush(cartOf({ total: 6 }));
    expect(shownAlert()).toBeNull();
  });

  it('shows the server’s cart again when a change of it has failed', () => {
    start();
    const full = cartOf({ items: [line('a')] });
    store.dispatch(cart.cartFetched(full));
    store.dispatch(cart.cartClearWithApiRequest());
    expect(read(selectors.selectCartHasItems)).toBe(false);
    http.expectOne(path).flush(full);
    http.expectOne(`${path}/items`).flush(null, { status: 500, statusText: 'No' });
    expect(shownAlert()?.key).toBe('shared.errors.request-failed');
    http.expectOne(path).flush(full);
    expect(read(selectors.selectCartHasItems)).toBe(true);
  });

  it('keeps its recommendations, each with what the cart holds of it', () => {
    start(FeatureName.EnableCrossSelling);
    const porter = { id: 'porter', unitsOfMeasure: [{ id: 'case' }, { id: 'pallet' }] as UnitOfMeasure[] };
    store.dispatch(cart.cartFetched(cartOf({ items: [line('lager')] })));
    store.dispatch(cart.cartRecommendedProducts());
    const request = http.expectOne('/storefrontapi/kav/dynamicassociations/evaluate');
    expect(request.request.body.productsToMatch).toEqual(['lager']);
    request.flush([{ id: 'lager' }, porter] as Product[]);
    const quantities = () =>
      read(selectors.selectCartRecommendedProducts).map(({ quantity, packageTypeQel }) => [
        quantity,
        packageTypeQel,
      ]);
    expect(quantities()).toEqual([
      [2, undefined],
      [0, undefined],
    ]);
    store.dispatch(cart.cartFetched(cartOf({ items: [line('pallet')] })));
    expect(quantities()).toEqual([
      [0, undefined],
      [2, ' '],
    ]);

    store.dispatch(cart.cartRecommendedProductsLoadingStatus(true));
    store.dispatch(cart.cartRecommendedProducts([{ productId: 'ale' }]));
    http
      .expectOne('/storefrontapi/kav/dynamicassociations/evaluate')
      .flush(null, { status: 500, statusText: 'No' });
    expect(read(selectors.selectCartRecommendationsLoading)).toBe(false);
  });

  it.each<[FeatureName[], number]>([
    [[], 2],
    [[FeatureName.UsePackagesWithCartsAndOrders], 48],
  ])(
    'shows the cart and the part for the next order with the features %j in the quantity %d',
    (features, quantity) => {
      start(...features);
      store.dispatch(cart.cartFetched(cartOf({ items: [line('a'), line('b')], total: 9 })));
      expect(read(selectors.selectCartItems)).toMatchObject([{ quantity }, { quantity }]);
      expect(read(selectors.selectCheckoutCart).total).toBe(9);
      expect(read(selectors.selectCheckoutCartItems)).toEqual([]);
      const checkoutCart = cartOf({ items: [line('b')], total: 4 });
      store.dispatch(cart.cartFetched(cartOf({ items: [line('a'), line('b')], total: 9, checkoutCart })));
      expect(read(selectors.selectCheckoutCart).total).toBe(4);
      expect(read(selectors.selectCheckoutCartItems)).toMatchObject([{ productId: 'b', quantity }]);
    },
  );

  it('shows products what has just been chosen of them, until the cart has its own line', () => {
    start();
    store.dispatch(cart.cartFetched(cartOf({ items: [line('a')] })));
    const added = { productId: 'b', quantity: 120, packageSize: 24 };
    const buffer = { pending: [], processing: [added], changedItems: [{ ...added, quantity: 24 }] };
    const chosen = () =>
      read(selectors.selectChosenLines).map(({ productId, quantity }) => `${productId}:${quantity}`);
    store.dispatch(cart.cartAddPendingChanges(buffer));
    expect(chosen()).toEqual(['a:2', 'b:5']);
    expect(read(selectors.selectCartItems)).toHaveLength(1);
    store.dispatch(cart.cartAddPendingChanges({ ...buffer, pending: [{ ...added, quantity: 0 }] }));
    expect(chosen()).toEqual(['a:2']);
    store.dispatch(cart.cartFetched(cartOf({ items: [line('a'), line('b')] })));
    store.dispatch(cart.cartClearChangedItems({ pending: [], processing: [], changedItems: [] }));
    expect(chosen()).toEqual(['a:2', 'b:2']);
  });

  it('keeps the records of lines that stay as they are, so that only the changed one is drawn anew', () => {
    start();
    const answer = (quantity: number) =>
      cartOf({ items: [line('a', { id: 'l-1', validationErrors: [] }), line('b', { id: 'l-2', quantity })] });
    store.dispatch(cart.cartFetched(answer(24)));
    const [same, old] = read(selectors.selectCartItems);
    const pending = [{ productId: 'b', quantity: 48 }];
    store.dispatch(cart.cartAddPendingChanges({ pending, processing: [], changedItems: [] }));
    expect(read(selectors.selectCartItems)[0]).toBe(same);
    // The old one beside the new quantity would look like a discount.
    expect(read(selectors.selectCart).items[1]).toMatchObject({ quantity: 48, extendedPrice: 1800 });
    store.dispatch(cart.cartFetched(answer(48)));
    const [stillSame, changed] = read(selectors.selectCartItems);
    expect(stillSame).toBe(same);
    expect(changed).not.toBe(old);
  });

  it('changes no list for an answer that says the same again, and shows what a colleague has changed', () => {
    start();
    const answer = (quantity: number) =>
      cartOf({ items: [line('a', { id: 'l-1' }), line('b', { id: 'l-2', quantity })] });
    store.dispatch(cart.cartFetched(answer(24)));
    const shown = read(selectors.selectCartItems);
    store.dispatch(cart.cartDataUpdated(answer(24)));
    expect(read(selectors.selectCartItems)).toBe(shown);
    store.dispatch(cart.cartDataUpdated(answer(72)));
    expect(read(selectors.selectCartItems)).toMatchObject([{ quantity: 2 }, { quantity: 3 }]);
  });

  it('knows how the order can reach the outlet, and misses the choice only when it is due', () => {
    start();
    const pickUp: Shipment = {
      shipmentMethodCode: 'CustomerPickUp',
      deliveryAddress: { firstName: 'North Depot', countryName: 'Česko', line1: 'Skladová 12' },
    };
    const delivery: Shipment = {
      shipmentMethodCode: 'FixedRate',
      shipmentMethodOption: 'Ground',
      deliveryAddress: { firstName: 'Bar', lastName: 'One', city: 'Praha', line1: 'Nábřežní 4' },
    };
    store.dispatch(cart.cartFetched(cartOf({ shipments: [pickUp] })));
    expect(read(selectors.selectCartPickUpOnly)).toBe(true);
    store.dispatch(cart.cartFetched(cartOf({ shipments: [delivery, pickUp] })));
    expect(read(selectors.selectCartPickUpOnly)).toBe(false);
    expect(read(selectors.selectCartShipmentAddresses)).toEqual({
      depot: pickUp.deliveryAddress,
      outlet: delivery.deliveryAddress,
    });

    const isMissing = () => read(selectors.selectCartShipmentMethodMissing);
    expect(isMissing()).toBe(false);
    store.dispatch(checkout.cartValidateShipmentMethod(true));
    expect(isMissing()).toBe(true);
    store.dispatch(checkout.cartSetShipmentMethod('FixedRate'));
    expect(isMissing()).toBe(false);
  });
});
