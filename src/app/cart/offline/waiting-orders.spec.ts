/*
 * Plays whole journeys of an order placed offline against a fake server, with the real cart
 * effects running and time moved by hand. Each test starts on a page that has been opened online
 * and then cut off; it keeps an order, spoils something through the server, the clock or the
 * stored data, and goes online again. What counts in the end is how many orders the server has
 * placed, what still waits in the browser and what is left in the server's cart. The server object
 * and localStorage outlive open(), while the store and all services are built anew, so open()
 * serves as a reload.
 */
import { HttpBackend, HttpErrorResponse, HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { addDays, format } from 'date-fns';
import { concat, ignoreElements, throwError } from 'rxjs';
import type { CreateOrderRequest } from '#app/api/carts/types';
import { authUserEdit } from '#app/core/auth-state/actions';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched, settingsToggleOnline } from '#app/core/settings/actions';
import { isAppOnline } from '#app/core/settings/app-mode';
import { depotChosen, warehousesFetched } from '#app/depots/index';
import { FaultyServer } from '../../../testing/faulty-server';
import { depotInForce } from '../../../testing/depot-in-force';
import { settingsWith } from '../../../testing/settings-with';
import { shownAlert } from '../../../testing/shown-alert';
import { read, startStore } from '../../../testing/store-test-bed';
import { cartFeatures } from '../features';
import { OrderNotices } from '../order-record/order-notices';
import { cartInProgress, cartPending } from '../store/actions';
import { cartItemsRemoveGifts } from '../store/offline-actions';
import { selectCart, selectCheckoutCart } from '../store/selectors';
import { OfflineOrders } from './offline-orders';
import { SmsOrder } from './sms-order';
import { WaitingOrders } from './waiting-orders';

const queue = 'PUT cart/items/offline-order-queue';
const orders = 'GET orders/latest';

describe('an order without the network', () => {
  let server: FaultyServer;
  let store: Store;
  // Read by open() when it hands out the settings, so a change here takes effect with the next
  // open().
  let features: FeatureName[] = [];
  // The async variant lets promises settle between the timers, which the chained requests need.
  // The default of 3000 is longer than the first retry pause of 2000, so one further attempt fits
  // into it; goOnline() without an argument falls back to it too.
  const wait = (ms = 3000) => vi.advanceTimersByTimeAsync(ms);
  const told = () => TestBed.inject(OrderNotices).own();
  const waiting = () => TestBed.inject(WaitingOrders);
  const offlineOrders = () => TestBed.inject(OfflineOrders);
  const keep = (request: CreateOrderRequest = {}) => offlineOrders().keepOrder(request);

  // Changes the cart as the customer would. The product is taken from the server's state at that
  // moment, so it has to be added before a test deletes it there.
  const add = (id: string) =>
    store.dispatch(cartInProgress({ productId: id, quantity: 20, product: server.state.products[id] }));

  /** Another page of the same browser. */
  async function open(outletId = 'out-1', userId = 'u-1'): Promise<void> {
    TestBed.resetTestingModule();
    ({ store } = startStore(provideEffects(...cartFeatures.effects), {
      provide: HttpBackend,
      useValue: server,
    }));
    const account = server.state.accounts.find(({ user }) => user.userName === 'customer');
    if (!account) throw new Error('Nobody can sign in');
    // Cloned, because the account belongs to the server's state and is used again by the next
    // open() under another outlet or user.
    const user = structuredClone(account.user);
    const contact = user.contact && { ...user.contact, outlet: { ...user.contact.outlet, id: outletId } };
    store.dispatch(settingsFetched(settingsWith(...features)));
    store.dispatch(settingsToggleOnline(isAppOnline()));
    store.dispatch(warehousesFetched(server.state.fulfillmentCenters));
    store.dispatch(authUserEdit({ ...user, contact, id: userId } as typeof user));
    store.dispatch(cartPending());
    await wait(100);
  }

  async function goOffline(): Promise<void> {
    // Stored as well as dispatched, since the store is lost with the next open() and the stored
    // mode is not.
    localStorage.setItem('mode', '{"online":false}');
    for (const action of [settingsToggleOnline(false), cartItemsRemoveGifts()]) store.dispatch(action);
    await wait(0);
  }

  async function goOnline(ms?: number): Promise<void> {
    localStorage.setItem('mode', '{"online":true}');
    store.dispatch(settingsToggleOnline(true));
    await wait(ms);
  }

  beforeEach(async () => {
    // Before the server and the page exist, so that their timers and dates are the fake ones from
    // the start.
    vi.useFakeTimers();
    localStorage.clear();
    localStorage.setItem('bearer_token', '{}');
    server = new FaultyServer();
    features = [];
    // Opened before the network goes, so that the tests begin with the server's cart, 48 pieces of
    // p-1, already loaded.
    await open();
    await goOffline();
  });

  afterEach(() => void vi.useRealTimers());

  it('goes out once, and leaves neither its lines nor what was taken out before in the cart', async () => {
    add('p-2');
    store.dispatch(cartInProgress({ productId: 'p-1', quantity: 0 }));
    // The first call moves the lines out of the cart into the waiting order, so the second finds
    // nothing to order and gives false.
    expect([keep(), keep()]).toEqual([true, false]);
    await goOnline();
    expect([server.placed, waiting().own().length]).toEqual([1, 0]);
    await wait();
    expect(server.lines).toEqual({});
  });

  it('is one for each depot with what is ticked of its goods, and each is found when its answer was lost', async () => {
    // The new cart and settings below have to be loaded from the server, which needs the network.
    await goOnline();
    features = [FeatureName.SplitOrdersBySuppliersWhenCheckout];
    server.state.settings.features.push({ name: features[0] ?? '', isActive: true });
    localStorage.setItem('fulfillment_center', '{"id":"ffc-1","storeId":"store-1"}');
    const line = { purchaseOrderNumber: '', isSelected: true, seenPrice: 54_900 };
    // The 120 pieces name store-2 and become the order of the South Depot. The 20 that add() puts
    // in below name no store and go to the North Depot. The line that is not ticked belongs to
    // neither order and must still be in both carts at the end.
    const lines = [
      { ...line, id: 'l-1', productId: 'p-4', quantity: 120, storeId: 'store-2' },
      { ...line, id: 'l-2', productId: 'p-2', quantity: 40, storeId: 'store-1', isSelected: false },
    ];
    server.state.carts = { 'out-1': { id: 'cart-1', lines } };
    await open();
    await goOffline();
    add('p-4');
    const listed = read(selectCheckoutCart).total;
    keep();
    expect(read(selectCart).items.map(({ productId }) => productId)).toEqual(['p-2']);
    expect(
      waiting()
        .own()
        .reduce((sum, { total = 0 }) => sum + total, 0),
    ).toBe(listed);
    // This fate stays for the rest of the test, so both orders are written by the server without
    // the browser hearing of it. Each has to be recognised in the list of latest orders, and the
    // minute leaves room for both rounds.
    server.fates.set(queue, 'answer lost');
    await goOnline(60_000);
    expect([server.placed, waiting().own()]).toEqual([2, []]);
    const placed = server.state.orders.slice(0, 2);
    expect(
      placed.map(({ fulfillmentCenterName, items }) => [fulfillmentCenterName, items[0]?.quantity]),
    ).toEqual([
      ['North Depot', 20],
      ['South Depot', 120],
    ]);
    expect(server.state.carts['out-1']?.lines.map(({ id }) => id)).toEqual(['l-2']);
  });

  it('is looked for when its answer was lost, also after a reload, and sent again only when it is not there', async () => {
    keep();
    server.fates.set(queue, 'answer lost');
    // The latest orders are read before an order leaves, to know later which ones are new. While
    // that request fails nothing is sent, hence the count of 0.
    server.fates.set(orders, 'refused');
    await goOnline();
    expect(server.placed).toBe(0);
    server.fates.delete(orders);
    await wait(10_000);
    expect([server.placed, waiting().own().length]).toEqual([1, 0]);

    await goOffline();
    add('p-2');
    keep();
    // Now the order does not reach the server at all, which the browser can't tell from a lost
    // answer.
    server.fates.set(queue, 'unreachable');
    await goOnline();
    server.fates.clear();
    await wait(30_000);
    await open();
    await wait(20_000);
    // About 53 seconds after the network came back the order may still arrive, so it is looked for
    // but not repeated. The time of the loss is stored with its departure, so the reload in
    // between does not start the waiting anew; a minute later it is sent again.
    expect([server.placed, waiting().own().length]).toEqual([1, 1]);
    await wait(60_000);
    expect([server.placed, waiting().own().length]).toEqual([2, 0]);
  });

  it.each([
    ['is asked for while it may still arrive', 50_000, 1, []],
    ['is told of beside the one that took its place', 100_000, 2, [{ outcome: 'order-late' }]],
  ])('%s, when its gateway gives up', async (_, lag, placed, notes) => {
    keep();
    server.fates.set(queue, 'outlasts its gateway');
    // The lag decides the case. After 50 seconds the order turns up while it is still being looked
    // for. After 100 it has been given up and sent once more, so two are placed and the customer
    // is told.
    server.lag = lag;
    await goOnline();
    server.fates.clear();
    await wait(200_000);
    expect([server.placed, waiting().own().length, told()]).toMatchObject([placed, 0, notes]);
    expect(shownAlert()).toMatchObject({ type: 'success', key: 'cart.waiting.sent' });
  });

  it('holds up no other one while the server stumbles over it, and can go back into the cart', async () => {
    keep();
    add('p-2');
    keep();
    const { handle } = server;
    // Fails whatever request mentions the first product. The closing quote belongs to the search,
    // so that a longer number such as SKU10 would not match.
    vi.spyOn(server, 'handle').mockImplementation((request) =>
      JSON.stringify(request.body).includes('SKU1"')
        ? throwError(() => new HttpErrorResponse({ status: 500 }))
        : handle.call(server, request),
    );
    await goOnline();
    const [stuck] = waiting().own();
    expect([server.placed, waiting().own().length, stuck?.lines[0]?.productId]).toEqual([1, 1, 'p-1']);
    vi.mocked(server.handle).mockRestore();
    // With the server well again the order could go out at the next attempt; taken back first, its
    // 48 pieces return to the cart and the count stays at 1.
    if (stuck) offlineOrders().takeBack(stuck, false).subscribe();
    await wait();
    expect([server.placed, waiting().own().length, server.lines]).toEqual([1, 0, { 'p-1': 48 }]);
  });

  it('leaves nothing in the cart where an earlier change had arrived unheard', async () => {
    await goOnline();
    server.fates.set('PUT cart/items', 'answer lost');
    store.dispatch(cartInProgress({ productId: 'p-1', quantity: 60 }));
    await wait(600);
    store.dispatch(cartInProgress({ productId: 'p-1', quantity: 80 }));
    // The server holds 60 while the browser, which heard no answer, already shows 80. The order
    // must carry the 80 and still clear the 60 from the server's cart.
    expect(server.lines).toEqual({ 'p-1': 60 });
    await goOffline();
    server.fates.clear();
    keep();
    await goOnline();
    expect([server.state.orders[0]?.items[0]?.quantity, server.lines]).toEqual([80, {}]);
  });

  it('leaves in the cart what a colleague has added to it, also after a sign-out', async () => {
    keep();
    server.set('p-1', 72);
    server.set('p-3', 2);
    // Without these two entries the new page knows the former cart only from the waiting order.
    // That has to be enough to take off its 48 pieces: 72 - 48 leaves 24, and p-3 was not ordered
    // here.
    localStorage.removeItem('products_buffer');
    localStorage.removeItem('offline_cart');
    await open();
    await goOnline();
    expect([server.placed, server.lines]).toEqual([1, { 'p-1': 24, 'p-3': 2 }]);
  });

  it('leaves in the cart what a colleague has changed, also where it was taken out here twice', async () => {
    // Taken out when the line held 48. The colleague's 72 is a newer wish, which the removal must
    // not wipe out, however often it was repeated.
    for (const quantity of [0, 0]) store.dispatch(cartInProgress({ productId: 'p-1', quantity }));
    server.set('p-1', 72);
    await goOnline();
    expect(server.lines).toEqual({ 'p-1': 72 });
  });

  it.each([
    ['the same cart', false],
    ['the same from a cart of his own days later', true],
  ])('asks the customer first where a colleague has ordered %s online', async (_, isOwnBasket) => {
    if (isOwnBasket) store.dispatch(cartInProgress({ productId: 'p-1', quantity: 0 }));
    if (isOwnBasket) add('p-2');
    keep();
    if (isOwnBasket) {
      // The order was kept two days earlier, and the colleague fills and orders a cart of his own
      // with the same 20 pieces. Orders are compared from the time the waiting one was kept, so
      // this one counts.
      vi.setSystemTime(addDays(new Date(), 2));
      server.cart.lines = [];
      server.set('p-2', 20);
    }
    // The colleague's order and the emptying of the cart go straight to the server, past the
    // browser. This is the 1 in the counts below; the customer's own order makes it 2 after he has
    // agreed.
    server.handle(new HttpRequest('POST', '/storefrontapi/kav/cart/order', {})).subscribe();
    server.handle(new HttpRequest('DELETE', '/storefrontapi/kav/cart/items')).subscribe();
    await wait();
    if (isOwnBasket) vi.setSystemTime(addDays(new Date(), 1));
    await goOnline(10_000);
    const [asked] = waiting().undecided();
    expect([server.placed, asked?.isMissed]).toEqual([1, true]);
    // The question is stored with the order, so a reload neither drops it nor lets the order go.
    await open();
    await wait();
    expect(server.placed).toBe(1);
    if (asked) waiting().agree(asked);
    await wait(5000);
    expect([server.placed, waiting().own().length]).toEqual([2, 0]);
  });

  it('waits for its outlet while its lines may stand in the cart there', async () => {
    keep();
    await open('out-2');
    await goOnline(10_000);
    // Still listed, because own() goes by the user and not by the outlet that is open.
    expect([server.placed, waiting().own().length]).toEqual([0, 1]);
    await open();
    await wait();
    expect([server.placed, server.lines]).toEqual([1, {}]);
  });

  it.each([
    ['goes out and leaves its cart while another depot is open', false],
    ['asks the customer first where a colleague has ordered it from a depot that is no longer open', true],
  ])('%s', async (_, isOrderedBefore) => {
    store.dispatch(depotInForce('ffc-1', 'store-1'));
    keep();
    // No order is written here, as the count of 0 shows. That the lines are gone from the cart of
    // store-1 is reason enough to ask.
    if (isOrderedBefore) server.state.carts['out-1/store-1'] = { id: 'cart-1', lines: [] };
    document.cookie = 'KAV-Current-Store=store-2';
    store.dispatch(depotInForce('ffc-2', 'store-2'));
    // No time passes, so the cart of store-2 is requested while the order may be on its way.
    // Clearing the cart of store-1 needs that store for a moment, and afterwards the page must
    // show store-2 again.
    await goOnline(0);
    store.dispatch(cartPending());
    await wait(10_000);
    const [asked] = waiting().undecided();
    expect([server.placed, asked?.isMissed]).toEqual(isOrderedBefore ? [0, true] : [1, undefined]);
    expect([server.lines, read(selectCart).storeId]).toEqual([{}, 'store-2']);
    if (!asked) return;
    waiting().agree(asked);
    await wait(5000);
    expect([server.placed, waiting().own().length]).toEqual([1, 0]);
  });

  it('does not go out for a day that has passed while another depot is open, whose list of days is old', async () => {
    const [tomorrow, later] = [1, 9].map((days) => format(addDays(new Date(), days), 'yyyy-MM-dd'));
    const depots = server.state.fulfillmentCenters.map((depot) => ({
      ...depot,
      availableDeliveryDates: [tomorrow, later] as string[],
    }));
    store.dispatch(warehousesFetched(depots));
    store.dispatch(depotInForce('ffc-1', 'store-1'));
    keep({ preferredDeliveryDate: `${tomorrow}T00:00:00.000Z` });
    store.dispatch(depotInForce('ffc-2', 'store-2'));
    // Three days on, the first day of the list has passed and the one nine days ahead has not. The
    // list of a depot that is not open isn't fetched anew, so past days have to be dropped from
    // it.
    vi.setSystemTime(addDays(new Date(), 3));
    await goOnline();
    expect([server.placed, waiting().undecided()]).toMatchObject([0, [{ days: [later] }]]);
  });

  it('asks first where it costs more, goes out only at its own outlet, and says then where it costs less', async () => {
    const product = server.state.products['p-1']!;
    keep();
    // A change of 1000 in the product moves this order by 2000, from 54,000 to 56,000. The later
    // drop of 3000 brings it to 50,000, which is compared with the 56,000 he agreed to and not
    // with the first total.
    product.salePrice += 1000;
    await goOnline(10_000);
    const [asked] = waiting().undecided();
    expect([server.placed, asked]).toMatchObject([0, { total: 54_000, newTotal: 56_000 }]);
    await open('out-2');
    if (asked) waiting().agree(asked);
    await wait(5000);
    expect(server.placed).toBe(0);
    product.salePrice -= 3000;
    await open();
    await wait(5000);
    expect(told()).toMatchObject([
      { outcome: 'order-price', numbers: ['CO1101'], total: 50_000, seenTotal: 56_000 },
    ]);
  });

  it('tells the customer when the browser has sent it twice', async () => {
    keep();
    const { handle } = server;
    // Subscribes to the same answer twice in a row, so the server handles the order twice, while
    // the browser hears the second answer alone.
    vi.spyOn(server, 'handle').mockImplementation((request) => {
      const answer = handle.call(server, request);
      return request.url.endsWith('offline-order-queue')
        ? concat(answer.pipe(ignoreElements()), answer)
        : answer;
    });
    await goOnline();
    expect([server.placed, told()]).toMatchObject([2, [{ outcome: 'order-twice' }]]);
  });

  it('waits for its own user, and after a lost answer for its outlet', async () => {
    store.dispatch(cartInProgress({ productId: 'p-1', quantity: 0 }));
    add('p-2');
    keep();
    await open('out-1', 'u-2');
    await goOnline();
    expect([server.placed, waiting().own().length]).toEqual([0, 0]);
    server.fates.set(queue, 'unreachable');
    // The lists read here are those of out-2 and say nothing about an order of out-1. So it is
    // neither sent nor given up for over a minute, until its own outlet is open again.
    await open('out-2');
    await wait();
    server.fates.clear();
    await wait(60_000);
    expect([server.placed, waiting().own().length]).toEqual([0, 1]);
    await open();
    await wait(60_000);
    expect([server.placed, waiting().own().length]).toEqual([1, 0]);
  });

  it('stays with the customer when the server refuses it, or when its day has gone', async () => {
    add('p-3');
    const product = server.state.products['p-3'];
    delete server.state.products['p-3'];
    store.dispatch(cartInProgress({ productId: 'p-1', quantity: 0 }));
    keep();
    await goOnline();
    const [refused] = waiting().refused();
    expect(refused?.errors).toEqual(['SKU3 is unknown']);
    // A refused order leaves the queue and is kept apart with its lines, so it is not tried again
    // by itself.
    expect([server.placed, waiting().own().length]).toEqual([0, 0]);
    expect(refused?.order.lines).toMatchObject([{ productId: 'p-3', quantity: 20 }]);
    if (product) server.state.products['p-3'] = product;

    await goOffline();
    add('p-2');
    keep({ preferredDeliveryDate: '2020-01-01T00:00:00.000Z' });
    await goOnline();
    const [late] = waiting().undecided();
    expect([server.placed, late?.days]).toEqual([
      0,
      expect.arrayContaining([format(addDays(new Date(), 1), 'yyyy-MM-dd')]),
    ]);
    // Without a preferred day any day will do, and with the offered days gone nothing is left to
    // ask, so the order goes out.
    waiting().change(late?.id ?? '', {
      days: undefined,
      orderRequests: { paymentMethod: '', purchaseOrderNumber: '' },
    });
    await wait(5000);
    expect(server.placed).toBe(1);
  });

  it('is not placed in another way while nobody knows whether its text message has gone', async () => {
    TestBed.inject(SmsOrder).begin();
    expect([offlineOrders().findObstacle(), keep()]).toEqual(['sms-unanswered', false]);
    await open();
    expect(offlineOrders().findObstacle()).toBe('sms-unanswered');
    // The answer no frees the cart with its lines; the answer yes, further down, empties it.
    offlineOrders().endSms(false);
    expect(offlineOrders().findObstacle()).toBeNull();
    TestBed.inject(SmsOrder).begin();
    offlineOrders().endSms(true);
    expect(offlineOrders().findObstacle()).toBe('empty');
  });

  it('goes out with its cart as older releases have kept them', async () => {
    add('p-2');
    await wait();
    const kept = JSON.parse(localStorage.getItem('offline_cart') ?? '') as object;
    // JSON leaves out undefined values, so the entry is stored as if it had no such field.
    localStorage.setItem('offline_cart', JSON.stringify({ ...kept, served: undefined }));
    await open();
    keep();
    const { id = '', lines = [] } = waiting().own()[0] ?? {};
    // Without a total there is no price to compare with, so the order goes out unasked. The
    // missing payment texts are filled in when the request is written.
    const older = {
      lines: lines.map(({ name, productId, quantity }) => ({ id: productId, name, productId, quantity })),
      orderRequests: { paymentMethod: null },
      total: undefined,
    };
    waiting().change(id, older as object);
    await goOnline();
    expect([server.placed, server.lines, waiting().own()]).toEqual([1, {}, []]);
  });

  it('waits for the answer about a text message that an older release has kept alone', async () => {
    TestBed.inject(SmsOrder).begin();
    const [written] = JSON.parse(localStorage.getItem('sms-order') ?? '') as object[];
    // One bare object in place of the list. The constructor of SmsOrder turns it into a list of
    // one when the next page opens.
    localStorage.setItem('sms-order', JSON.stringify(written));
    await open();
    expect(offlineOrders().findObstacle()).toBe('sms-unanswered');
    offlineOrders().endSms(false);
    expect(keep()).toBe(true);
  });

  it('has a text message of its own for each cart', () => {
    const turnTo = (id: string, storeId: string) => {
      for (const action of [depotInForce(id, storeId), depotChosen(id, true)]) store.dispatch(action);
    };
    TestBed.inject(SmsOrder).begin();
    turnTo('ffc-2', 'store-2');
    add('p-2');
    expect(offlineOrders().findObstacle()).toBeNull();
    TestBed.inject(SmsOrder).begin();
    // Answers for the cart that is shown, that of store-2. The message begun before the change of
    // depot stays open and blocks its cart again on the way back.
    offlineOrders().endSms(true);
    turnTo('ffc-1', 'store-1');
    expect(offlineOrders().findObstacle()).toBe('sms-unanswered');
  });

  it('names one outlet and one depot, or is not kept', () => {
    // The depot in force changes without the depotChosen that turnTo dispatches in the test above,
    // and the order is held back.
    store.dispatch(depotInForce('ffc-2', 'store-2'));
    expect([offlineOrders().findObstacle(), keep()]).toEqual(['other-depot', false]);
    expect(waiting().own()).toEqual([]);
  });
});
