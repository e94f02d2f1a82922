/*
 * Drives the order list of a distributor, its ticked orders and the steps for several orders
 * against a faked server. start() fills the store, sets the page and sends the first search, which
 * answer() then answers. Events on DistributorOrdersService stand for the presses of the buttons,
 * and its isWaiting tells when a step is through. The steps run in promises, so the tests often
 * poll for the next request, answer it, and look at last at what is still ticked. Some keep a user
 * in local storage, and clear it to sign him out.
 */
import { HttpErrorResponse } from '@angular/common/http';
import { createEnvironmentInjector, EnvironmentInjector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { ofType } from '@ngrx/effects';
import { ActionsSubject, Store } from '@ngrx/store';
import { format } from 'date-fns';
import { defer, throwError } from 'rxjs';
import { KavApiDistributorsService } from '#app/api/distributor/client';
import type {
  DistributorOrderSearchCriteria,
  DistributorOrderSearchResult,
} from '#app/api/distributor/types';
import type { Order, OrderLineItem } from '#app/api/orders/types';
import { type CurrentUser, UserType } from '#app/api/security/types';
import type { StoreSettings } from '#app/api/settings/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { StorageKey } from '#app/core/config/storage-key';
import { Attendance } from '#app/core/inactivity/attendance';
import { isAskedBeforeUnload } from '#app/core/session/ask-before-unload';
import { settingsStoreFetched } from '#app/core/settings/actions';
import { DistributorOrdersService } from '#app/layout/index';
import { leftOrders, UnansweredOrders } from '#app/order-details/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { HeaderNotificationsService } from '#app/ui/toast/notifications-service';
import { shownAlert } from '../../../testing/shown-alert';
import { startStore } from '../../../testing/store-test-bed';
import { portalOrderAnswered } from '../order-dialog/step-news';
import { DistributorOrders } from './distributor-orders';
import type { DistributorPageType } from './order-pages';
import { TickedOrders } from './ticked-orders';

const root = '/storefrontapi/kav/distributor/orders';
const code = 'sent-to-distributor.distributor.default';

const dated = (value: string) => ({ preferredDeliveryDate: { value, formattedValue: 'Set' } });

/**
 * The day lies far ahead, so such an order has a day of its own and is confirmed together with
 * others. A test that wants it held back or confirmed singly overrides the day through more.
 */
const order = (id: string, more: Partial<Order> = {}) =>
  ({
    ...dated('2999-01-04T00:00:00Z'),
    id,
    number: id,
    status: 'Sent to distributor',
    extendedStatus: code,
    items: [],
    ...more,
  }) as unknown as Order;

function start(pageType: DistributorPageType = 'NewOrders', userType: UserType = UserType.Distributor) {
  const route = { provide: ActivatedRoute, useValue: { snapshot: { data: { pageType } } } };
  const { http, store } = startStore(DistributorOrders, TickedOrders, route);
  store.dispatch(settingsStoreFetched([{ id: '', settings: {} }]));
  store.dispatch(authUserLoginSuccess({ user: { userType } as CurrentUser, homePageUrl: '/' }));
  const orders = TestBed.inject(DistributorOrders);
  const ticked = TestBed.inject(TickedOrders);
  const service = TestBed.inject(DistributorOrdersService);
  /** Answers the search that is on its way, and gives what it has asked for. */
  const answer = (ids: string, totalCount = ids.length): DistributorOrderSearchCriteria => {
    // expectOne fails on none and on two, so each answer also proves that exactly one search was
    // open. Only the start of the path is compared, since it goes on by page, as in /search/new.
    const search = http.expectOne(({ url }) => url.startsWith(`${root}/search`));
    // Each letter is an order: 'abc' gives a, b and c. A totalCount above that, such as 99, tells
    // the list that there are more pages.
    search.flush({ orders: [...ids].map((id) => order(id)), totalCount, statuses: [code, 'pending'] });
    TestBed.tick();
    return search.request.body as DistributorOrderSearchCriteria;
  };
  const selected = () => {
    // Pending effects have to run first, or the service could still hold the selection from
    // before.
    TestBed.tick();
    return service.selectedOrders.value.map(({ id }) => id).join('');
  };
  // Settings and user are in the store by now, since the search depends on the user type. The
  // request stays open until the test answers it.
  orders.restart();
  return { answer, http, orders, selected, service, ticked };
}

describe('ticked orders', () => {
  it('are those that the list shows, and after "select all" also those of its next pages', () => {
    const { answer, orders, selected, ticked } = start();
    answer('abc', 99);
    ticked.tickAll(orders.list.rows(), true);
    orders.list.next();
    answer('de', 99);
    expect(selected()).toBe('abcde');

    // Searches through the list itself and not through ticked. Nothing counts as selected until
    // the new rows are there.
    orders.search({ ...orders.criteria(), sort: 'OutletName' });
    expect(selected()).toBe('');
    // b and e were ticked before and are so again. x and y are not, so "select all" has ended with
    // the old search.
    answer('bexy');
    expect(selected()).toBe('be');
  });

  it('stay when the list is only sorted anew, also on its pages to come, but not as others are looked for', () => {
    const { answer, orders, selected, ticked } = start();
    answer('abc', 99);
    ticked.tick(order('a'), true);
    ticked.tick(order('b'), true);
    // Goes through ticked, and only the sort differs. So a and b stay selected even before the
    // rows arrive, unlike after orders.search in the test above.
    ticked.search({ ...orders.criteria(), sort: 'OutletName' });
    expect(selected()).toBe('ab');
    // a is missing from these rows but stays selected; it turns up on the next page.
    answer('cxb', 99);
    expect(selected()).toBe('ab');
    orders.list.next();
    answer('yza', 99);
    expect(selected()).toBe('ab');

    // Another status looks for other orders, so a tick lasts only where its row is found again: b
    // is, a is not.
    ticked.search({ ...orders.criteria(), statuses: [code] });
    answer('by', 99);
    expect(selected()).toBe('b');
  });

  it('stay those that a search has found when the search ends', () => {
    const { answer, orders, selected, ticked } = start();
    answer('abc', 99);
    // Hands over two of the three rows, as when a search shows only these. That is not the whole
    // list, so d and e of the next page stay without a tick.
    ticked.tickAll(orders.list.rows().slice(0, 2), true);
    orders.list.next();
    answer('de', 99);
    expect(selected()).toBe('ab');
  });

  // The second field holds the ids that the server reports as confirmed, or the status of a
  // request that failed. The fourth holds those that read as confirmed when they are looked up
  // singly, and this decides: where 'a' is reported but 'ab' read as confirmed, b counts as done,
  // too, and nothing is left.
  it.each([
    ['all of them', 'ab', '', 'ab', ModalId.distributorOrdersConfirmedModal],
    ['a part of them', 'a', 'b', 'a', ModalId.notifyMe],
    ['all of them, one by an earlier press', 'a', '', 'ab', ModalId.distributorOrdersConfirmedModal],
    ['all of them, though the answer was lost', 504, '', 'ab', ModalId.distributorOrdersConfirmedModal],
    ['a part of them, and then the server broke', 500, 'b', 'a', ModalId.notifyMe],
  ])('are confirmed once, and what failed stays ticked: %s', async (_, done, left, confirmed, notice) => {
    const { answer, http, orders, selected, service, ticked } = start();
    answer('abc');
    ticked.tickAll(orders.list.rows(), true);
    ticked.tick(order('c'), false);
    expect(selected()).toBe('ab');
    service.confirmAllEvent.next(true);
    // A second press while the first is being worked on must send nothing, or expectOne would find
    // two requests.
    service.confirmAllEvent.next(true);
    // confirmFree awaits the check for changes before it sends anything, so this request has to be
    // waited for. dispatch sends its own at once, and its tests need no waiting here.
    const request = await vi.waitFor(() => http.expectOne(`${root}/confirm`));
    expect(request.request.body).toEqual(['a', 'b']);
    if (typeof done === 'number') request.flush(null, { status: done, statusText: 'No' });
    else request.flush(['a', 'b'].map((id) => ({ orderId: id, succeeded: done.includes(id) })));
    // An order that is reported as done is not looked up, so match may well find nothing. What it
    // has returned is no longer open, so no poll answers a request twice.
    await vi.waitFor(() => {
      for (const id of 'ab') {
        const status = confirmed.includes(id) ? 'Confirmed' : 'Sent to distributor';
        for (const look of http.match(`${root}/${id}`)) look.flush(order(id, { status } as Partial<Order>));
      }
      expect(service.isWaiting()).toBe(false);
    });
    // The step is followed by a new search. c was unticked and d is new, so only what has failed
    // is selected.
    answer(`${left}cd`);
    expect(selected()).toBe(left);
    expect(TestBed.inject(ModalService).modalState$.value).toMatchObject({ id: notice, isOpened: true });
  });

  it('stay ticked where somebody else has confirmed them with other lines', async () => {
    const { answer, http, orders, selected, service, ticked } = start();
    answer('ab');
    ticked.tickAll(orders.list.rows(), true);
    service.confirmAllEvent.next(true);
    const request = await vi.waitFor(() => http.expectOne(`${root}/confirm`));
    request.flush(['a', 'b'].map((id) => ({ orderId: id, succeeded: false })));
    // The list showed b without lines, and now it is confirmed with two pieces of an article. Its
    // status alone would pass for success; the other lines keep it among the failed. a reads as it
    // was listed and counts as done.
    const items = [{ sku: '1', quantity: 2 }] as OrderLineItem[];
    await vi.waitFor(() => http.expectOne(`${root}/a`).flush(order('a', { status: 'Confirmed' })));
    http.expectOne(`${root}/b`).flush(order('b', { status: 'Confirmed', items }));
    await vi.waitFor(() => expect(service.isWaiting()).toBe(false));
    answer('b');
    expect(selected()).toBe('b');
  });

  it('are on their way without a dialog over the order at which their distributor is by then', async () => {
    const { answer, http, orders, service, ticked } = start();
    answer('ab');
    ticked.tickAll(orders.list.rows(), true);
    service.dispatchAllEvent.next(true);
    const told = vi.fn();
    TestBed.inject(HeaderNotificationsService).getNotifications().subscribe(told);
    const modals = TestBed.inject(ModalService);
    // The dialog of c opens before the answer comes. As a modal is open by then, dispatch only
    // shows a notification, and c stays in front of its user.
    modals.toggleModal(ModalId.distributorOrder, true, { order: order('c') });
    http.expectOne(`${root}/ship`).flush(['a', 'b'].map((orderId) => ({ orderId, succeeded: true })));
    await vi.waitFor(() => expect(service.isWaiting()).toBe(false));
    expect(modals.modalState$.value?.id).toBe(ModalId.distributorOrder);
    expect(told).toHaveBeenCalledExactlyOnceWith('distributor.distributor-orders-dispatched-modal.title');
  });

  it('are confirmed only as they were seen, and for a day that is still to come', async () => {
    const { answer, http, orders, selected, service, ticked } = start();
    const store = TestBed.inject(Store);
    // With this setting the distributor has to name a day. An order without a usable one is then
    // held back, where it would otherwise be confirmed singly.
    store.dispatch(
      settingsStoreFetched([{ id: '', settings: { distributorPortalSelectDeliveryDate: true } }]),
    );
    // As long as its customer can still edit an order, it may differ from what the list shows, so
    // it is read again before it is confirmed.
    const soon = { editEndDate: '2999-01-01T00:00:00Z' };
    const lines = (quantity: number) => ({ items: [{ sku: '1', quantity }] as OrderLineItem[] });
    // a reads as it was listed and is confirmed. b comes back with 42 pieces instead of 6 and is
    // left out as changed. The day of c has passed and d has none, so neither is read or sent. e
    // is sent without being read.
    const listed = [
      order('a', { ...soon, ...lines(6) }),
      order('b', { ...soon, ...lines(6) }),
      order('c', dated('2020-01-04T00:00:00Z')),
      order('d', { preferredDeliveryDate: undefined }),
      order('e', { editEndDate: '2020-01-01T00:00:00Z' }),
    ];
    http
      .expectOne(`${root}/search/new`)
      .flush({ orders: listed, totalCount: 5, statuses: [code] } satisfies DistributorOrderSearchResult);
    TestBed.tick();
    ticked.tickAll(orders.list.rows(), true);
    service.confirmAllEvent.next(true);
    for (const [id, quantity] of Object.entries({ a: 6, b: 42 })) {
      http.expectOne(`${root}/${id}`).flush(order(id, { ...soon, ...lines(quantity) }));
    }
    // Nobody could change the last one any more, so it is not read again. There may be hundreds like it.
    const request = await vi.waitFor(() => http.expectOne(`${root}/confirm`));
    expect(request.request.body).toEqual(['a', 'e']);
    request.flush(['a', 'e'].map((orderId) => ({ orderId, succeeded: true })));
    await vi.waitFor(() => expect(service.isWaiting()).toBe(false));
    answer('bcd');
    expect(selected()).toBe('bcd');
  });

  // The third field is the day that goes along with each single confirmation, the fourth the one
  // on which the delivery is expected. Null means that the request is sent all the same, with
  // deliveryDate null.
  it.each<[string, StoreSettings, string | null, string?]>([
    ['for today, where the store asks for no day', {}, `${format(new Date(), 'yyyy-MM-dd')}T00:00:00.000Z`],
    ['for the day that their customer expects', {}, '2999-01-07T00:00:00.000Z', '2999-01-07T00:00:00Z'],
    [
      'without a day, where it may be left open',
      { distributorPortalSelectDeliveryDate: true, allowEstimatedDeliveryDateOptional: true },
      null,
    ],
  ])('are confirmed singly once their day has passed: %s', async (_, settings, deliveryDate, value = '') => {
    const { answer, http, orders, selected, service, ticked } = start();
    TestBed.inject(Store).dispatch(settingsStoreFetched([{ id: '', settings }]));
    const estimatedDeliveryDate = { value, formattedValue: value };
    const past = { ...dated('2020-01-04T00:00:00Z'), estimatedDeliveryDate };
    // The preferred day of a and b has passed, so ownDay gives null and each needs a request of
    // its own. c goes by the common one, which has to be answered first: confirmFree awaits move
    // before it starts with confirmSingly.
    const listed = [order('a', past), order('b', past), order('c')];
    http.expectOne(`${root}/search/new`).flush({ orders: listed, totalCount: 3, statuses: [code] });
    TestBed.tick();
    ticked.tickAll(orders.list.rows(), true);
    service.confirmAllEvent.next(true);
    const together = await vi.waitFor(() => http.expectOne(`${root}/confirm`));
    expect(together.request.body).toEqual(['c']);
    together.flush([{ orderId: 'c', succeeded: true }]);
    const first = await vi.waitFor(() => http.expectOne(`${root}/a/confirm`));
    expect(first.request.body).toEqual({ deliveryDate });
    first.flush({});
    http.expectOne(`${root}/b/confirm`).flush(null, { status: 400, statusText: 'No' });
    // The refusal alone does not settle it. The order is read again, and as it is still not
    // confirmed, b stays ticked.
    http.expectOne(`${root}/b`).flush(order('b', past));
    await vi.waitFor(() => expect(service.isWaiting()).toBe(false));
    answer('b');
    expect(selected()).toBe('b');
  });

  it('are sent without the one of which a step is on its way already, and others can be ticked meanwhile', async () => {
    const { answer, http, orders, selected, service, ticked } = start();
    answer('abc');
    ticked.tickAll(orders.list.rows().slice(0, 2), true);
    const unanswered = TestBed.inject(UnansweredOrders);
    // The function that add returns is never called here, so a stays barred until the end of the
    // test.
    unanswered.add(order('a'));
    const told: string[] = [];
    TestBed.inject(ActionsSubject)
      .pipe(ofType(portalOrderAnswered))
      .subscribe(({ payload }) => told.push(payload.id));
    service.dispatchAllEvent.next(true);
    const request = http.expectOne(`${root}/ship`);
    expect([request.request.body, unanswered.has(order('b'))]).toEqual([['b'], true]);
    // c is ticked after the request has left, so its answer must not take this tick away.
    ticked.tick(order('c'), true);
    request.flush([{ orderId: 'b', succeeded: true }]);
    await vi.waitFor(() => expect(service.isWaiting()).toBe(false));
    answer('ac');
    // a was busy and counts as failed, so it keeps its tick, and tellLists has no news of it. Only
    // b has moved on.
    expect([selected(), told]).toEqual(['ac', ['b']]);
  });

  it('are confirmed without the one whose changes were left, and all are barred until the last is answered', async () => {
    localStorage.setItem(StorageKey.userId, 'u-1');
    leftOrders.keep({ id: 'a', number: 'a', changes: { before: [], after: [] } });
    const { answer, http, orders, selected, service, ticked } = start();
    // c has no day and the settings do not ask for one, so it is confirmed singly, after b.
    const listed = [order('a'), order('b'), order('c', { preferredDeliveryDate: undefined })];
    http.expectOne(`${root}/search/new`).flush({ orders: listed, totalCount: 3, statuses: [code] });
    TestBed.tick();
    ticked.tickAll(orders.list.rows(), true);
    service.confirmAllEvent.next(true);
    const together = await vi.waitFor(() => http.expectOne(`${root}/confirm`));
    const unanswered = TestBed.inject(UnansweredOrders);
    // The turn of c has not come yet, but it is barred already: hold adds all free orders before
    // the first request. a is left out from the start, because its changes were left.
    expect([together.request.body, unanswered.has(order('c'))]).toEqual([['b'], true]);
    together.flush([{ orderId: 'b', succeeded: true }]);
    const last = await vi.waitFor(() => http.expectOne(`${root}/c/confirm`));
    TestBed.tick();
    // One press is still running, so the browser would ask before the tab is closed. After the
    // last answer the count is back at 0, and so is the question.
    expect(isAskedBeforeUnload()).toBe(true);
    last.flush({});
    await vi.waitFor(() => expect(service.isWaiting()).toBe(false));
    answer('a');
    expect([selected(), unanswered.has(order('c')), isAskedBeforeUnload()]).toEqual(['a', false, false]);
    // leftOrders belongs to its module and not to TestBed, so its entry has to be taken out by
    // hand.
    leftOrders.take('a');
    localStorage.clear();
  });

  it('are no business of the next user, when theirs has signed out', async () => {
    localStorage.setItem(StorageKey.userId, 'u-1');
    localStorage.setItem(StorageKey.bearerToken, '{}');
    const { answer, http, orders, service, ticked } = start();
    answer('ab');
    ticked.tickAll(orders.list.rows(), true);
    service.dispatchAllEvent.next(true);
    // Signs the user out while the request is on its way. Its answer still ends the waiting, but
    // opens no dialog, which whoever comes next would read.
    localStorage.clear();
    http.expectOne(`${root}/ship`).flush([...'ab'].map((orderId) => ({ orderId, succeeded: true })));
    await vi.waitFor(() => expect(service.isWaiting()).toBe(false));
    expect(TestBed.inject(ModalService).modalState$.value).toBeNull();
  });

  it('wait for their user, when he signs out before the last is confirmed', async () => {
    localStorage.setItem(StorageKey.userId, 'u-1');
    localStorage.setItem(StorageKey.bearerToken, '{}');
    const { http, orders, service, ticked } = start();
    // Without a day all eight go through confirmSingly, which limits how many requests are open at
    // a time.
    const listed = [...'abcdefgh'].map((id) => order(id, { preferredDeliveryDate: undefined }));
    http.expectOne(`${root}/search/new`).flush({ orders: listed, totalCount: 8, statuses: [code] });
    TestBed.tick();
    ticked.tickAll(orders.list.rows(), true);
    service.confirmAllEvent.next(true);
    const confirmations = () => http.match(({ url }) => url.endsWith('/confirm'));
    const sent = await vi.waitFor(() => {
      const requests = confirmations();
      // Six are open together, while g and h wait in mergeMap for a free place.
      expect(requests).toHaveLength(6);
      return requests;
    });
    localStorage.clear();
    // Each answer frees a place, but hasSignedOut is true by now. So g and h are given back as not
    // confirmed, without a request.
    for (const request of sent) request.flush({});
    await vi.waitFor(() => expect(service.isWaiting()).toBe(false));
    // match has taken the first six out already, so an empty list means that none has followed
    // them.
    expect(confirmations()).toEqual([]);
  });

  it('hold back none of another list, once theirs was left', async () => {
    const { answer, http, service, ticked } = start();
    answer('ab');
    // A second TickedOrders in an injector of its own, as for another list. Both hear the presses
    // of the same service, but only this one has a tick so far, so the first press sends a alone.
    const left = createEnvironmentInjector([TickedOrders], TestBed.inject(EnvironmentInjector));
    left.get(TickedOrders).tick(order('a'), true);
    service.dispatchAllEvent.next(true);
    const first = http.expectOne(`${root}/ship`);
    // With its injector the list ends its share in the waiting, although its request is still
    // open.
    left.destroy();
    expect(service.isWaiting()).toBe(false);
    ticked.tick(order('b'), true);
    service.dispatchAllEvent.next(true);
    expect(http.match(`${root}/ship`).map(({ request }) => request.body as unknown)).toEqual([['b']]);
    // The late answer for a leads to a new search, but must not end the waiting for b, whose
    // request has no answer yet.
    first.flush([{ orderId: 'a', succeeded: true }]);
    await vi.waitFor(() => answer('b'));
    expect(service.isWaiting()).toBe(true);
  });

  it('stay ticked when nobody knows what has become of them, and no look at them covers the page', async () => {
    const { answer, http, orders, selected, service, ticked } = start();
    answer('ab');
    ticked.tickAll(orders.list.rows(), true);
    const attendance = TestBed.inject(Attendance);
    const looks: boolean[] = [];
    // defer runs on subscription, so isUnasked is read at the moment when a real request would go
    // out, and not when the observable is made.
    vi.spyOn(TestBed.inject(KavApiDistributorsService), 'getOrderById').mockReturnValue(
      defer(() => {
        looks.push(attendance.isUnasked);
        return throwError(() => new HttpErrorResponse({ status: 403 }));
      }),
    );
    service.dispatchAllEvent.next(true);
    // The connection breaks without an answer, so the orders may have been sent or not. Looking
    // them up fails as well, and therefore both stay ticked.
    http.expectOne(`${root}/ship`).error(new ProgressEvent('error'));
    await vi.waitFor(() => expect(service.isWaiting()).toBe(false));
    // There is one look for two orders: after the first has failed, no other follows. The alert
    // carries the name of the button that was pressed.
    expect([selected(), looks, shownAlert()]).toMatchObject([
      'ab',
      [true],
      { type: 'error', about: 'distributor.distributor-orders-page.dispatch-orders.dispatch' },
    ]);
  });
});

describe('the list of a distributor', () => {
  it('reaches until today on a page that was left open overnight, unless a period was chosen', () => {
    // Only Date is faked, and timers run as usual. Months count from 0, so this is 4 May at 18:00;
    // the list is read anew on 5 May at 6:00 and has to end on the 5th.
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 4, 4, 18) });
    try {
      const { answer, orders } = start();
      answer('a');
      vi.setSystemTime(new Date(2026, 4, 5, 6));
      orders.restart();
      expect(new Date(answer('a').endDate).getDate()).toBe(5);

      // A chosen end, here 2 May, is sent exactly as it was set and does not move on to today.
      const endDate = new Date(2026, 4, 2).toISOString();
      orders.search({ ...orders.criteria(), endDate });
      expect(answer('a').endDate).toBe(endDate);
    } finally {
      // Stands in finally, because a failed expectation would otherwise leave the next tests with
      // the faked date.
      vi.useRealTimers();
    }
  });

  it('names no status when it asks for all: there may be some that it has not met yet', () => {
    const { answer, orders } = start('CompletedOrders');
    expect(answer('a')).toMatchObject({ statuses: [], isBonusPointsOrder: null, isOpcoOrder: false });
    orders.search({ ...orders.criteria(), statuses: ['pending'] });
    expect(answer('').statuses).toEqual(['pending']);
    orders.search({ ...orders.criteria(), statuses: [] });
    // The answers have named two statuses by now. Still neither the search nor the export fills
    // them in where all are wanted.
    expect([answer('ab').statuses, orders.forExport().statuses]).toEqual([[], []]);
  });

  it('asks for the orders in points where its user looks after them', () => {
    expect(start('NewOrders', UserType.OpcoDistributor).answer('a')).toMatchObject({
      isBonusPointsOrder: true,
      isOpcoOrder: true,
    });
  });

  const listed = ({ list }: DistributorOrders) =>
    list
      .rows()
      .map(({ id }) => id)
      .join('');

  // The last field is what the list shows afterwards. No further search is answered, so the list
  // has to follow the news by itself: b goes where its new status does not belong to the page, and
  // otherwise keeps its place.
  it.each<[string, DistributorPageType, Order, string]>([
    ['confirmed', 'NewOrders', order('b', { status: 'Confirmed' }), 'ac'],
    ['confirmed, and had come to this list', 'ConfirmedOrders', order('b', { status: 'Confirmed' }), 'abc'],
    [
      'cancelled, which the page does not list',
      'NewOrders',
      order('b', { extendedStatus: 'cancelled' }),
      'ac',
    ],
    ['changed', 'NewOrders', order('b', { outletName: 'Other' }), 'abc'],
  ])('follows an order that was %s', async (_, pageType, changed, left) => {
    const { answer, orders } = start(pageType);
    answer('abc');
    TestBed.inject(Store).dispatch(portalOrderAnswered({ id: 'b', order: changed }));
    await vi.waitFor(() => expect(listed(orders)).toBe(left));
  });

  it('is read anew for an order that comes to it while it is open, but not under what is ticked', () => {
    const { answer, http, orders, ticked } = start('ConfirmedOrders');
    const confirm = (id: string) =>
      TestBed.inject(Store).dispatch(portalOrderAnswered({ id, order: order(id, { status: 'Confirmed' }) }));
    answer('a');
    confirm('b');
    // The old rows stay on show until the new search is answered.
    expect(listed(orders)).toBe('a');
    answer('ba');
    expect(listed(orders)).toBe('ba');
    ticked.tick(order('a'), true);
    confirm('c');
    // a is ticked now, so the news of c starts no search that would change the rows beneath it.
    http.expectNone(({ url }) => url.startsWith(`${root}/search`));
  });
});
