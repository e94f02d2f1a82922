import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { ROUTER_REQUEST } from '@ngrx/router-store';
import { Action, Store } from '@ngrx/store';
import type { CartValidationResult } from '#app/api/carts/types';
import { type Order, OrderStatus } from '#app/api/orders/types';
import {
  cartCreateOrderSuccess,
  cartInProgress,
  cartOrderFound,
  cartRestored,
  OrderNotices,
  selectCart,
} from '#app/cart/index';
import { authUserLogout } from '#app/core/auth-state/actions';
import { settingsFetched, settingsStoreFetched, settingsToggleOnline } from '#app/core/settings/actions';
import { offlineSince } from '#app/core/settings/app-mode';
import { settingsWith } from '../../../testing/settings-with';
import { shownAlert } from '../../../testing/shown-alert';
import { read, startStore } from '../../../testing/store-test-bed';
import { PaymentRights } from '../payment-rights';
import * as orders from './actions';
import { arePreviousOrdersDue } from './kept-orders';
import { OrderFollowUpEffects } from './follow-up-effects';
import { OrderLoadEffects } from './load-effects';
import * as selectors from './selectors';

const path = '/storefrontapi/kav/orders';
const order = (more: Partial<Order> = {}) =>
  ({
    id: 'o1',
    number: 'CO1',
    status: OrderStatus.Received,
    total: 500,
    items: [],
    ...more,
  }) as unknown as Order;

describe('orders', () => {
  let store: Store;
  let http: HttpTestingController;

  beforeEach(() => {
    ({ store, http } = startStore(provideEffects(OrderLoadEffects, OrderFollowUpEffects)));
    store.dispatch(settingsStoreFetched([{ id: '', settings: {} }]));
  });
  afterEach(() => vi.useRealTimers());

  function search(...found: Order[]): void {
    store.dispatch(orders.ordersResponsePending());
    http.expectOne(`${path}/search`).flush({ orders: found, statuses: [], totalCount: found.length });
  }

  it('are searched up to today, also when the client has been open since yesterday', () => {
    vi.useFakeTimers({ now: new Date(2026, 4, 4, 9) });
    store.dispatch(orders.ordersSetDefaultSearchCriteria());
    vi.setSystemTime(new Date(2026, 4, 5, 6));
    store.dispatch(orders.ordersSetDefaultSearchCriteria());
    const latest = http.match(`${path}/search`).at(-1);
    expect(latest?.request.body).toMatchObject({
      endDate: new Date(2026, 4, 5, 23, 59, 59, 999).toISOString(),
    });
  });

  it('join the list page by page, and a page that failed is asked for again', () => {
    const answer = (ids: string[]) => ({
      orders: ids.map((id) => order({ id })),
      statuses: [],
      totalCount: 120,
    });
    const request = () => http.expectOne(`${path}/search`);
    store.dispatch(orders.ordersSetDefaultSearchCriteria());
    request().flush(answer(['o1', 'o2']));
    store.dispatch(orders.ordersNextPage());
    request().flush(null, { status: 500, statusText: 'Broken' });
    store.dispatch(orders.ordersNextPage());
    const second = request();
    expect(second.request.body).toMatchObject({ pageNumber: 2 });
    second.flush(answer(['o2', 'o3']));
    expect(read(selectors.selectOrders).map(({ id }) => id)).toEqual(['o1', 'o2', 'o3']);
    expect(read(selectors.selectHasMoreOrders)).toBe(true);
    // An order that has arrived late stands on the first page.
    store.dispatch(cartOrderFound([]));
    const renewed = request();
    expect(renewed.request.body).toMatchObject({ pageNumber: 1 });
    renewed.flush(answer(['o3']));
    // Nobody has paid for it, and it has gone back to the cart.
    store.dispatch(cartRestored(read(selectCart)));
    request();
  });

  it('of a user who has signed out meanwhile are not taken for those of the next', () => {
    store.dispatch(orders.ordersResponsePending());
    store.dispatch(orders.ordersLastPending());
    store.dispatch(authUserLogout());
    const answers = [`${path}/search`, `${path}/latest?pageSize=1`].map((url) => http.expectOne(url));
    expect(answers.map(({ cancelled }) => cancelled)).toEqual([true, true]);
  });

  it('come with their total and quantities in packages', () => {
    const items = [{ quantity: 6, packageSize: 24, product: { firstQuantityStep: 0.25 } }] as Order['items'];
    search(order({ items }));
    expect(read(selectors.selectOrders)).toMatchObject([
      { displayedTotalAmount: 500, items: [{ quantity: 0.25, firstQuantityStep: 0.25 }] },
    ]);
  });

  it('show no amount before the store has said which', () => {
    store.dispatch(settingsStoreFetched([]));
    store.dispatch(orders.ordersLastPending());
    http.expectOne(`${path}/latest?pageSize=1`).flush([order({ subTotal: 400 })]);
    expect(read(selectors.selectLatestOrder)).toEqual([]);
    store.dispatch(settingsStoreFetched([{ id: '', settings: { showSubtotalInOrderList: true } }]));
    expect(read(selectors.selectLatestOrder)).toMatchObject([{ displayedTotalAmount: 400 }]);
  });

  it('tell when the latest one cannot be read, and wait anew with the next try', () => {
    const latest = () => http.expectOne(`${path}/latest?pageSize=1`);
    const state = () => [
      read(selectors.selectLatestOrdersFetchStatus),
      read(selectors.selectLatestOrderFailed),
      read(selectors.selectLatestOrder).length,
    ];
    store.dispatch(orders.ordersLastPending());
    latest().flush(null, { status: 500, statusText: 'Broken' });
    expect(state()).toEqual([true, true, 0]);
    store.dispatch(orders.ordersLastPending());
    expect(state()).toEqual([false, false, 0]);
    latest().flush([order()]);
    expect(state()).toEqual([true, false, 1]);
  });

  it('of the last months are there on the days after them too, where no network answers', () => {
    vi.useFakeTimers({ now: new Date(2026, 4, 4, 22) });
    store.dispatch(settingsFetched(settingsWith('PWA')));
    store.dispatch(settingsStoreFetched([{ id: '', settings: {} }]));
    const until = (day: string) =>
      http.expectOne(({ params, url }) => url === `${path}/latest` && params.get('endDate') === day);
    localStorage.setItem('mode', JSON.stringify(offlineSince(Date.now())));
    store.dispatch(settingsToggleOnline(false));
    vi.advanceTimersByTime(0);
    // Ordered in the evening, when it is the next day in universal time already.
    until('2026/05/05').flush([order()]);
    vi.setSystemTime(new Date(2026, 4, 5, 6));
    store.dispatch(orders.ordersPreviousPending());
    vi.advanceTimersByTime(0);
    until('2026/05/06').error(new ProgressEvent('error'));
    until('2026/05/05').flush([order(), order({ id: 'o2' })]);
    expect(read(selectors.selectPreviousOrders)).toHaveLength(2);
  });

  it('of the last months are missing until another try brings them', () => {
    vi.useFakeTimers();
    store.dispatch(settingsFetched(settingsWith('PWA')));
    store.dispatch(settingsStoreFetched([{ id: '', settings: {} }]));
    const reading = () => {
      store.dispatch(orders.ordersPreviousPending());
      vi.advanceTimersByTime(3000);
      return http.expectOne(({ params }) => params.has('endDate'));
    };
    reading().error(new ProgressEvent('error'));
    expect(read(selectors.selectPreviousOrdersFailed)).toBe(true);
    reading().flush([]);
    expect(read(selectors.selectPreviousOrdersFailed)).toBe(false);
  });

  it('of the last months are kept once a day, and anew when one comes or changes', () => {
    vi.useFakeTimers({ now: new Date(2026, 4, 4, 9) });
    store.dispatch(settingsFetched(settingsWith('PWA')));
    store.dispatch(settingsStoreFetched([{ id: '', settings: {} }]));
    const readsAfter = (action: Action) => {
      store.dispatch(action);
      vi.advanceTimersByTime(3000);
      const requests = http.match(({ params }) => params.has('endDate'));
      for (const request of requests) request.flush([]);
      return requests.length;
    };
    const change = { orderId: 'o1', number: 'CO1', status: OrderStatus.Cancelled, extendedStatus: '' };
    expect(arePreviousOrdersDue()).toBe(true);
    const news = [
      orders.ordersPreviousPending(),
      cartCreateOrderSuccess(order()),
      orders.ordersChangeStatus(change),
      orders.updateOrder(order()),
    ];
    expect(news.map(readsAfter)).toEqual([1, 1, 1, 1]);
    expect(arePreviousOrdersDue()).toBe(false);
    // The page may be closed before it has read them.
    store.dispatch(cartCreateOrderSuccess(order()));
    expect(arePreviousOrdersDue()).toBe(true);
    expect(readsAfter(orders.ordersPreviousPending())).toBe(1);
    localStorage.setItem('mode', JSON.stringify(offlineSince(Date.now())));
    expect(arePreviousOrdersDue()).toBe(true);
  });

  it('bring the latest one with the user for his first page, which later visits read again', () => {
    const leave = (url: string) =>
      store.dispatch({ type: ROUTER_REQUEST, payload: { routerState: { url } } } as Action);
    store.dispatch(orders.ordersLastPending());
    http.expectOne(`${path}/latest?pageSize=1`).flush([order()]);
    leave('/account/sign-in?returnUrl=/home');
    expect(read(selectors.selectLatestOrderIsNew)).toBe(true);
    leave('/orders');
    expect(read(selectors.selectLatestOrderIsNew)).toBe(false);
  });

  it('show their new status everywhere once the customer has rejected them', () => {
    store.dispatch(orders.ordersLastPending());
    http.expectOne(`${path}/latest?pageSize=1`).flush([order()]);
    search(order(), order({ id: 'o2' }));
    store.dispatch(orders.rejectOrderByCustomer({ orderId: 'o1', rejectionReason: 'late' }));
    http.expectOne(`${path}/reject-order`).flush({});
    http.expectOne(`${path}/CO1`).flush(order({ status: OrderStatus.Cancelled }));
    expect(read(selectors.selectOrders).map(({ status }) => status)).toEqual(['Cancelled', 'Received']);
    expect(read(selectors.selectLatestOrder)[0]?.status).toBe('Cancelled');
  });

  it('stay as they are when the server refuses, and the customer hears of it', () => {
    search(order());
    store.dispatch(orders.confirmOrderByCustomer({ orderId: 'o1', isDeliveredInFull: true, items: null }));
    http.expectOne(`${path}/confirm-delivery`).flush(null, { status: 400, statusText: 'No' });
    http.expectOne(`${path}/CO1`).flush(order());
    expect(shownAlert()).toMatchObject({ type: 'error', key: 'shared.errors.request-failed' });
  });

  it.each([
    ['the answer is lost', 504],
    ['the browser has asked twice', 400],
  ])('are confirmed also where %s', (_, status) => {
    search(order());
    store.dispatch(orders.confirmOrderByCustomer({ orderId: 'o1', isDeliveredInFull: true, items: null }));
    http.expectOne(`${path}/confirm-delivery`).flush(null, { status, statusText: 'No' });
    const delivered = order({ status: OrderStatus.Delivered });
    http.expectOne(`${path}/CO1`).flush(delivered);
    http.expectOne(`${path}/CO1`).flush(delivered);
    expect([read(selectors.selectOrders)[0]?.status, shownAlert()]).toEqual([OrderStatus.Delivered, null]);
  });

  it('cannot be paid any more after they were cancelled', () => {
    const isPayable = () =>
      read(selectors.selectOrders).map((shown) => TestBed.inject(PaymentRights).isPayable(shown));
    search(order({ hasPaymentProvider: true }));
    expect(isPayable()).toEqual([true]);
    const change = {
      number: 'CO1',
      status: OrderStatus.Cancelled,
      extendedStatus: 'cancelled.customer',
      cancelReason: 'Late',
    };
    store.dispatch(orders.ordersChangeStatus({ orderId: 'o1', ...change }));
    expect(read(selectors.selectOrders)).toMatchObject([change]);
    expect(isPayable()).toEqual([false]);
  });

  it('are named no longer as one of two once they are cancelled, only for what is still to be done', () => {
    const notices = TestBed.inject(OrderNotices);
    notices.add({ outcome: 'order-twice', numbers: ['CO1', 'CO2'] });
    notices.add({ outcome: 'order-late', numbers: ['CO3'], again: ['CO1'] });
    notices.add({ outcome: 'order-part', numbers: ['CO1'] });
    notices.add({ outcome: 'order-elsewhere', numbers: ['CO1', 'CO4'] });
    notices.add({ outcome: 'order-twice', numbers: ['CO11', 'CO12'] });
    const change = { orderId: 'o1', number: 'CO1', extendedStatus: '' };
    store.dispatch(orders.ordersChangeStatus({ ...change, status: OrderStatus.ConfirmedDelivery }));
    expect(notices.own()).toHaveLength(5);
    store.dispatch(orders.ordersChangeStatus({ ...change, status: OrderStatus.Cancelled }));
    expect(notices.own()).toMatchObject([
      { outcome: 'order-part' },
      { outcome: 'order-elsewhere' },
      { numbers: ['CO11', 'CO12'] },
    ]);
  });

  it('keep the totals of the last simulation beside the errors of the next', () => {
    const simulate = (reply: Partial<CartValidationResult>) => {
      store.dispatch(orders.orderSimulationTaxcalculation({ purchaseOrderNumber: '7' }));
      http.expectOne('/storefrontapi/kav/cart/validate').flush({ errorCodes: [], ...reply });
      return read(selectors.selectOrderSimulationTaxDetails);
    };
    const preferredDeliveryDate = '2030-01-07';
    expect(simulate({ succeeded: true, totalWithTax: 121, preferredDeliveryDate })).toMatchObject({
      succeeded: true,
      preferredDeliveryDate,
    });
    expect(
      simulate({ succeeded: false, errorCodes: ['ExternalPriceChange'], totalWithTax: 0 }),
    ).toMatchObject({
      succeeded: false,
      errorCodes: ['ExternalPriceChange'],
      totalWithTax: 121,
    });
    // A line leaves the cart, from whatever screen.
    store.dispatch(cartInProgress({ productId: 'lager', quantity: 0 }));
    expect(read(selectors.selectOrderSimulationTaxDetails).totalWithTax).toBe(0);
  });
});
