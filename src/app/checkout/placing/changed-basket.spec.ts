import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { tap } from 'rxjs';
import type { LineItem } from '#app/api/carts/types';
import {
  cartItemsRemoveGifts,
  cartItemsSelect,
  CartLinesService,
  cartPending,
  cartRestored,
  OfflineOrders,
  selectCart,
  type WaitingOrder,
  WaitingOrders,
} from '#app/cart/index';
import { AlertService } from '#app/core/messages/alert-service';
import { stepKind, UnfinishedSteps } from '#app/core/session/unfinished-steps';
import { settingsFetched, settingsToggleOnline } from '#app/core/settings/actions';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { FaultyServer } from '../../../testing/faulty-server';
import { openOrderPage, wait } from '../../../testing/order-page';
import { settingsWith } from '../../../testing/settings-with';
import { shownAlert } from '../../../testing/shown-alert';
import { read } from '../../../testing/store-test-bed';
import { BasketNews } from './basket-news';
import { ChangedBasket } from './changed-basket';

describe('a basket that changes under the checkout', () => {
  let server: FaultyServer;

  beforeEach(async () => {
    vi.useFakeTimers();
    localStorage.clear();
    localStorage.setItem('bearer_token', '{}');
    server = new FaultyServer();
    await openOrderPage(server);
    const page = createEnvironmentInjector([BasketNews, ChangedBasket], TestBed.inject(EnvironmentInjector));
    page.get(ChangedBasket);
  });
  afterEach(() => vi.useRealTimers());

  it('is news where a colleague has changed it', async () => {
    server.set('p-2', 20);
    TestBed.inject(Store).dispatch(cartPending());
    await wait();
    expect(shownAlert()?.text).toBe('checkout.changed');
  });

  it('is none where an order comes back that its customer has not paid for', async () => {
    const { id, outletId, storeId } = read(selectCart);
    expect(id).toBeTruthy();
    server.set('p-2', 20);
    const filled = TestBed.inject(CartLinesService)
      .readCart()
      .pipe(tap((cart) => TestBed.inject(Store).dispatch(cartRestored(cart))));
    TestBed.inject(UnfinishedSteps)
      .during(stepKind('order-return'), { outletId, storeId }, null, filled)
      .subscribe();
    await wait();
    expect(read(selectCart).items).toHaveLength(2);
    expect(shownAlert()).toBeNull();
  });

  it('is none where its customer has unticked a line without the network', async () => {
    const store = TestBed.inject(Store);
    store.dispatch(settingsFetched(settingsWith('SplitOrdersBySuppliersWhenCheckout')));
    const [line] = read(selectCart).items;
    const turn = (isOnline: boolean) => {
      localStorage.setItem('mode', JSON.stringify({ online: isOnline }));
      store.dispatch(settingsToggleOnline(isOnline));
    };
    turn(false);
    store.dispatch(cartItemsRemoveGifts());
    store.dispatch(cartItemsSelect({ itemIds: [line?.id ?? ''], isSelected: false }));
    turn(true);
    store.dispatch(cartPending());
    await wait();
    expect(server.cart.lines).toMatchObject([{ isSelected: false }]);
    expect(shownAlert()).toBeNull();
  });

  it('is none where its customer keeps an order for each of two depots on the device', async () => {
    const store = TestBed.inject(Store);
    store.dispatch(settingsFetched(settingsWith('SplitOrdersBySuppliersWhenCheckout')));
    const [line] = read(selectCart).items;
    const lines = ['store-1', 'store-2'].map((storeId) => ({ ...line, id: storeId, storeId }) as LineItem);
    store.dispatch(cartRestored({ ...read(selectCart), items: lines }));
    localStorage.setItem('mode', '{"online":false}');
    store.dispatch(settingsToggleOnline(false));
    store.dispatch(cartItemsRemoveGifts());
    await wait();
    const dialogs = TestBed.inject(ModalService);
    dialogs.toggleModal(ModalId.offlineNotification, true);
    expect(TestBed.inject(OfflineOrders).keepOrder({})).toBe(true);
    dialogs.toggleModal(ModalId.offlineNotification, false);
    TestBed.inject(AlertService).say('success', 'offline.kept');
    await wait();
    expect(TestBed.inject(WaitingOrders).own()).toHaveLength(2);
    expect(shownAlert()).toMatchObject({ key: 'offline.kept' });
  });

  it('gets no lines back of an order that has just left', async () => {
    const lines = [{ id: 'l-2', productId: 'p-2', quantity: 20, storeId: 'store-1' }];
    const place = { outletId: 'out-1', storeId: 'store-1' };
    const order = { id: 'w-1', userId: 'u-1', ...place, lines, orderRequests: {} } as unknown as WaitingOrder;
    TestBed.inject(OfflineOrders).takeBack(order, false).subscribe();
    await wait(3000);
    expect(server.lines['p-2']).toBeUndefined();
  });

  it.each([
    ['waits', false],
    ['was refused', true],
  ])('is none where its customer puts back an order that %s', async (_, isRefused) => {
    const lines = [{ id: 'l-2', productId: 'p-2', quantity: 20, storeId: 'store-1' }];
    const place = { outletId: 'out-1', storeId: 'store-1' };
    const order = { id: 'w-1', userId: 'u-1', ...place, lines, orderRequests: {} } as unknown as WaitingOrder;
    const dialogs = TestBed.inject(ModalService);
    dialogs.toggleModal(ModalId.waitingOrders, true);
    TestBed.inject(WaitingOrders).add(order);
    TestBed.inject(OfflineOrders)
      .takeBack(order, isRefused)
      .subscribe({ complete: () => dialogs.toggleModal(ModalId.waitingOrders, false) });
    await wait(3000);
    expect(read(selectCart).items).toHaveLength(2);
    expect([server.lines['p-2'], shownAlert()]).toEqual([20, null]);
  });
});
