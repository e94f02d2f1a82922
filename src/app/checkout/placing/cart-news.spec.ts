import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { tap } from 'rxjs';
import type { LineItem } from '#app/api/carts/types';
import {
  cartInProgress,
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
import { CartNews } from './cart-news';

describe('a cart that changes under the checkout', () => {
  let server: FaultyServer;

  beforeEach(async () => {
    vi.useFakeTimers();
    localStorage.clear();
    localStorage.setItem('bearer_token', '{}');
    server = new FaultyServer();
    await openOrderPage(server);
    const page = createEnvironmentInjector([CartNews], TestBed.inject(EnvironmentInjector));
    page.get(CartNews);
  });
  afterEach(() => vi.useRealTimers());

  /** A colleague has accepted it. */
  const raisePrice = (amount: number) => {
    server.state.products['p-1']!.salePrice += amount;
    server.cart.lines[0]!.seenPrice += amount;
  };

  it.each<[string, () => unknown, string[]]>([
    ['a colleague adds a line', () => server.set('p-2', 20), ['checkout.changed']],
    ['a price has risen', () => raisePrice(2000), ['checkout.new-prices']],
    ['a price has fallen', () => raisePrice(-2000), ['checkout.new-prices']],
    [
      'the deposit has risen',
      () => (server.state.products['p-1']!.emptiesDeposit = 9000),
      ['checkout.changed'],
    ],
    [
      'there are several things to tell',
      () => [server.set('p-2', 20), raisePrice(2000)],
      ['checkout.changed', 'checkout.new-prices'],
    ],
    ['nothing has changed', () => undefined, []],
  ])('is read once more, and %s', async (_, change, news) => {
    change();
    TestBed.inject(Store).dispatch(cartPending());
    await wait();
    expect(shownAlert()?.text ?? '').toBe(news.join(' '));
  });

  it.each([
    ['is told', true, 'checkout.changed'],
    ['is none where the network has only been left', false, undefined],
  ])('brings no free crate any more, which %s', async (_, isOnline, news) => {
    const store = TestBed.inject(Store);
    server.set('p-2', 200);
    store.dispatch(cartPending());
    await wait();
    expect(read(selectCart).items.some(({ isGift }) => isGift)).toBe(true);
    TestBed.inject(AlertService).reset();
    server.state.products['p-2']!.shelf.gift = undefined;
    localStorage.setItem('mode', JSON.stringify({ online: isOnline }));
    store.dispatch(isOnline ? cartPending() : cartItemsRemoveGifts());
    await wait();
    expect(read(selectCart).items.some(({ isGift }) => isGift)).toBe(false);
    expect(shownAlert()?.text).toBe(news);
  });

  it('is told without what its customer has read and closed', async () => {
    for (const change of [() => raisePrice(2000), () => server.set('p-2', 20)]) {
      TestBed.inject(AlertService).reset();
      change();
      TestBed.inject(Store).dispatch(cartPending());
      await wait();
    }
    expect(shownAlert()?.text).toBe('checkout.changed');
  });

  it('is none where its customer has changed it himself, but for a price that comes with it', async () => {
    server.set('p-2', 20);
    TestBed.inject(Store).dispatch(cartPending());
    await wait();
    TestBed.inject(AlertService).reset();
    TestBed.inject(Store).dispatch(cartInProgress({ productId: 'p-2', quantity: 40 }));
    await wait(3000);
    expect([server.lines['p-2'], shownAlert()]).toEqual([40, null]);
    raisePrice(2000);
    TestBed.inject(Store).dispatch(cartInProgress({ productId: 'p-2', quantity: 60 }));
    await wait(3000);
    expect(shownAlert()?.text).toContain('checkout.new-prices');
  });

  it('is none where its customer has given a purchase order another number', async () => {
    const cart = read(selectCart);
    const items = cart.items.map((line) => ({ ...line, purchaseOrderNumber: 'PO-2' }));
    TestBed.inject(Store).dispatch(cartRestored({ ...cart, items }));
    await wait();
    expect(read(selectCart).items).toMatchObject([{ purchaseOrderNumber: 'PO-2' }]);
    expect(shownAlert()).toBeNull();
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
