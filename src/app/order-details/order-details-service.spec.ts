import { TestBed } from '@angular/core/testing';
import { type Navigation, Router } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import type { Cart, LineItem } from '#app/api/carts/types';
import type { Product } from '#app/api/catalog/types';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import type { Order, OrderLineItem } from '#app/api/orders/types';
import type { CurrentUser } from '#app/api/security/types';
import { cartFetched, cartInProgress, cartOfflineOrdered, selectCart } from '#app/cart/index';
import { OfflineCartEffects } from '#app/cart/store/offline-effects';
import { OfflineCartLines } from '#app/catalog/index';
import { AnalyticService, ItemLocationService } from '#app/core/analytics/index';
import { authUserEdit, authUserLogout } from '#app/core/auth-state/actions';
import { FeatureName } from '#app/core/config/feature-name';
import { LoaderService } from '#app/core/loader/loader-service';
import { settingsFetched, settingsToggleOnline } from '#app/core/settings/actions';
import { DepotChange, selectDepotId, warehousesFetched } from '#app/depots/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { depotInForce } from '../../testing/depot-in-force';
import { settingsWith } from '../../testing/settings-with';
import { shownAlert } from '../../testing/shown-alert';
import { read, startStore } from '../../testing/store-test-bed';
import { OrderDetailsService } from './order-details-service';

const line = (productId: string, quantity: number, isGift = false) =>
  ({ productId, quantity, isGift }) as OrderLineItem;
const order = {
  id: 'o-1',
  fulfillmentCenterId: 'c-1',
  items: [line('beer', 2), line('glass', 1, true), line('gone', 0)],
} as Order;

const north = { id: 'c-1', storeId: 's-1' } as FulfillmentCenter;
const south = { id: 'c-2', storeId: 's-2' } as FulfillmentCenter;

const holding = (...productIds: string[]) => {
  const items = productIds.map((productId) => ({ productId, quantity: 1 }) as LineItem);
  return { id: 'cart', outletId: 'out-1', storeId: 's-1', items } as Cart;
};
const settled = () => new Promise((done) => setTimeout(done));

function start({ isOnline = true, inCart = [] as string[] } = {}) {
  localStorage.setItem('mode', JSON.stringify({ online: isOnline }));
  const toggleModal = vi.fn();
  const ask = vi.fn();
  const keepOfflineCartLineItems = vi.fn();
  const { http, store } = startStore(
    provideEffects(OfflineCartEffects),
    { provide: ModalService, useValue: { ask, toggleModal } },
    { provide: OfflineCartLines, useValue: { keepOfflineCartLineItems } },
  );
  vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
  store.dispatch(settingsFetched(settingsWith(FeatureName.Reorder)));
  store.dispatch(settingsToggleOnline(isOnline));
  store.dispatch(warehousesFetched([north]));
  store.dispatch(cartFetched(holding(...inCart)));
  const dispatch = vi.spyOn(store, 'dispatch');
  return {
    http,
    store,
    service: TestBed.inject(OrderDetailsService),
    ask,
    toggleModal,
    keepOfflineCartLineItems,
    /** What the cart holds by now. */
    answer: async (cart = holding()) => {
      await settled();
      http.expectOne({ method: 'GET', url: '/storefrontapi/kav/cart' }).flush(cart);
      await settled();
    },
    sent: (type: string) =>
      dispatch.mock.calls
        .map(([action]) => action as unknown as { type: string })
        .find((one) => one.type === type),
  };
}

describe('an earlier order', () => {
  it('fills an empty cart, and replaces one that was given up, also at another depot', async () => {
    const { answer, service, sent, store, keepOfflineCartLineItems } = start();
    store.dispatch(depotInForce('c-3', 's-1'));
    service.reorder(order);
    await answer();
    expect(sent('CART_ADD_PREVIOUS_ORDER')).toBeDefined();
    expect([read(selectDepotId), shownAlert()?.text]).toEqual(['c-1', 'depots.changed']);
    expect(sent('CART_CREATE_REORDER')).toBeUndefined();
    service.replaceCart(order, { id: 'c-2', storeId: 's-2' } as FulfillmentCenter);
    expect(sent('CART_CREATE_REORDER')).toBeDefined();
    expect(read(selectDepotId)).toBe('c-2');
    expect(keepOfflineCartLineItems).not.toHaveBeenCalled();
  });

  it('of another outlet comes into the open cart only when the customer wants it there', async () => {
    localStorage.setItem('outlet-choice', '{"outletId":"out-1"}');
    const { answer, ask, service, sent, store } = start();
    const outlets = [
      { id: 'out-1', name: 'Bar One' },
      { id: 'out-2', name: 'Bar Two' },
    ];
    store.dispatch(authUserEdit({ contact: { outlet: outlets[0], outlets } } as CurrentUser));
    const other = { ...order, outletId: 'out-2', outletName: 'Bar Two' };

    ask.mockResolvedValue({ isAgreed: false });
    service.addToCart(other);
    service.reorder(other);
    await settled();
    expect(sent('CART_ADD_PREVIOUS_ORDER')).toBeUndefined();
    const values = { other: 'Bar Two', outlet: 'Bar One' };
    expect(ask).toHaveBeenLastCalledWith(
      ModalId.confirmationModelCommon,
      expect.objectContaining({ values }),
    );

    ask.mockResolvedValue({ isAgreed: true });
    service.reorder(other);
    await answer();
    expect(sent('CART_ADD_PREVIOUS_ORDER')).toBeDefined();
  });

  it('is told to the reports in the quantities of the server, and ends what they knew of a replaced cart', async () => {
    const { answer, service, sent } = start();
    const places = TestBed.inject(ItemLocationService);
    const report = vi.spyOn(TestBed.inject(AnalyticService), 'sendAddCartEventInfo');
    const inPackages = { ...order, items: [{ ...line('beer', 2), sku: 'beer', storedQuantity: 48 }] };
    places.addItemLocation('wine', 'catalog page');

    service.reorder(inPackages);
    await answer();
    expect(sent('CART_ADD_PREVIOUS_ORDER')).toMatchObject({ payload: { place: 'reorder modal' } });
    expect(places.getItemLocation('wine')).toBeDefined();

    service.replaceCart(inPackages, { id: 'c-1', storeId: 's-1' } as FulfillmentCenter);
    await answer();
    expect(places.itemLocation$.value).toEqual([{ itemId: 'beer', location: 'reorder modal' }]);
    const told = expect.objectContaining({ sku: 'beer', quantity: 48 }) as OrderLineItem;
    expect(report).toHaveBeenCalledExactlyOnceWith([told], 'reorder modal');
  });

  it('is brought once by a double click', () => {
    const { service, toggleModal } = start({ inCart: ['what the first click brought'] });
    vi.spyOn(TestBed.inject(Router), 'currentNavigation').mockReturnValue({ id: 1 } as Navigation);
    service.reorder(order);
    service.replaceCart(order, {} as FulfillmentCenter);
    expect(toggleModal).not.toHaveBeenCalled();
  });

  it('without the network brings what was ordered, as far as the device knows the products', async () => {
    const { service, sent, store, keepOfflineCartLineItems } = start({ isOnline: false, inCart: ['wine'] });
    // The last order has just left it empty.
    store.dispatch(cartOfflineOrdered([]));
    service.reorder(order);
    await settled();
    expect(JSON.stringify(sent('CART_ADD_PREVIOUS_ORDER_OFFLINE'))).toMatch(/^(?!.*(glass|gone)).*beer/);
    expect(keepOfflineCartLineItems).toHaveBeenCalledOnce();
  });

  it('without the network takes the place of what was chosen at its depot, and of nothing else', () => {
    const { service, store } = start({ isOnline: false, inCart: ['wine'] });
    const change = TestBed.inject(DepotChange);
    const shown = () => read(selectCart).items.map(({ productId }) => productId);
    store.dispatch(warehousesFetched([north, south]));
    change.to(south).subscribe();
    store.dispatch(
      cartInProgress({ productId: 'porter', quantity: 1, product: { id: 'porter' } as Product }),
    );
    expect(shown()).toEqual(['porter']);
    change.to(north).subscribe();
    const inStock = { ...order, items: [{ ...line('beer', 2), isInStock: true }] };
    service.replaceCart(inStock, south);
    expect(shown()).toEqual(['beer']);
    change.to(north).subscribe();
    expect(shown()).toEqual(['wine']);
  });

  it('asks before it replaces a cart, and changes nothing for a distributor that is gone', async () => {
    const { service, sent, toggleModal, keepOfflineCartLineItems } = start({ inCart: ['wine'] });
    service.reorder(order);
    await settled();
    expect(toggleModal).toHaveBeenCalledExactlyOnceWith(ModalId.reorderConfirmation, true, expect.anything());
    service.reorder({ ...order, fulfillmentCenterId: 'gone' });
    expect(toggleModal).toHaveBeenCalledOnce();
    expect([sent('CART_CREATE_REORDER'), keepOfflineCartLineItems.mock.calls.length]).toEqual([undefined, 0]);
  });

  it('asks about what a colleague has put into the cart since it looked empty', async () => {
    const { answer, ask, service, sent, store, toggleModal } = start();
    ask.mockResolvedValue(null);
    service.addToCart(order);
    await answer(holding('beer'));
    expect(ask).toHaveBeenCalledOnce();
    expect(sent('CART_ADD_PREVIOUS_ORDER')).toBeUndefined();
    store.dispatch(cartFetched(holding()));
    service.reorder(order);
    await answer(holding('beer'));
    expect(sent('CART_ADD_PREVIOUS_ORDER')).toBeUndefined();
    const asked = { order, ffc: north };
    expect(toggleModal).toHaveBeenCalledExactlyOnceWith(ModalId.reorderConfirmation, true, asked);
  });

  it('asks about what was once left at its own depot', async () => {
    const { answer, service, sent, store, toggleModal } = start();
    store.dispatch(warehousesFetched([north, south]));
    store.dispatch(depotInForce('c-1', 's-1'));
    service.reorder({ ...order, fulfillmentCenterId: 'c-2' });
    await answer();
    await answer({ ...holding('porter'), storeId: 's-2' });
    // Whoever keeps his cart orders where he did.
    expect(read(selectDepotId)).toBe('c-1');
    expect(sent('CART_ADD_PREVIOUS_ORDER')).toBeUndefined();
    expect(toggleModal).toHaveBeenCalledWith(ModalId.reorderConfirmation, true, expect.anything());
  });

  it('goes into no cart that cannot be read, and can be tried again', async () => {
    const { answer, http, service, sent, toggleModal } = start();
    service.reorder(order);
    http.expectOne({ method: 'GET' }).flush(null, { status: 500, statusText: 'No' });
    await settled();
    expect([sent('CART_ADD_PREVIOUS_ORDER'), toggleModal.mock.calls]).toEqual([undefined, []]);
    expect(shownAlert()?.key).toBe('shared.errors.request-failed');
    service.reorder(order);
    await answer();
    expect(sent('CART_ADD_PREVIOUS_ORDER')).toBeDefined();
  });

  it('that waits for a cart when its user signs out comes into no other one, and leaves no glass on the page', async () => {
    const { http, service, sent, store } = start();
    const { isLoading } = TestBed.inject(LoaderService);
    service.reorder(order);
    expect(isLoading()).toBe(true);
    store.dispatch(authUserLogout());
    expect(isLoading()).toBe(false);
    http.match({ method: 'GET' }).forEach((request) => !request.cancelled && request.flush(holding()));
    await settled();
    expect(sent('CART_ADD_PREVIOUS_ORDER')).toBeUndefined();
  });

  it('of a salesman can be added to a cart, but makes none by itself', () => {
    const { service } = start();
    const offers = (more: Partial<Order>) => {
      const offered = { ...order, ...more };
      return [service.canAddToCart(offered), service.canReorder(offered)];
    };
    expect(offers({})).toEqual([true, true]);
    expect(offers({ isOfflineOrder: true })).toEqual([true, false]);
    expect(offers({ isBonusPointsOrder: true })).toEqual([false, false]);
  });
});
