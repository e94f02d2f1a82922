/*
 * Tests the list below the bell and the targets of its messages. The first group drives
 * NotificationListState through the store, with the real effects, a fake clock and a fake backend,
 * and judges it by what is shown and which ids are sent as read. The second signs in a customer or
 * a distributor and asks NotificationTargets where a message leads and whether its promotion still
 * runs.
 */
import type { Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import type { HttpTestingController } from '@angular/common/http/testing';
import type { Store } from '@ngrx/store';
import { type NotificationMessage, NotificationMessageType as Kind } from '#app/api/notifications/types';
import type { Promotion } from '#app/api/marketing/types';
import { type CurrentUser, UserType } from '#app/api/security/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { settingsStoreFetched } from '#app/core/settings/actions';
import { promotionsFetched } from '#app/marketing/index';
import { startStore } from '../../../testing/store-test-bed';
import { notificationsFetched, notificationsSetPopupShown } from '../actions';
import { NotificationsEffects } from '../effects';
import { selectUnreadNotificationsCount } from '../selectors';
import { NotificationList } from './notification-list';
import { NotificationListState } from './notification-list-state';
import { NotificationTargets } from './notification-targets';

/**
 * Only the id and the read flag matter to the first group, hence the cast.
 */
const message = (id: string, isRead = false) => ({ id, isRead }) as NotificationMessage;

describe('the list below the bell', () => {
  let store: Store;
  let http: HttpTestingController;
  // Collects the ids of each request sent since the last call: match also removes what it finds
  // from the open requests. Calling it twice in a row therefore gives an empty list the second
  // time.
  const marked = () =>
    http
      .match(({ url }) => url.endsWith('/notifications/read'))
      .map(({ request }) => request.body as string[]);
  // The state is created at the first call, so each test decides what is in the store before the
  // list comes to life.
  const begin = () => TestBed.inject(NotificationListState);

  beforeEach(() => {
    // Must come before the store and the list are made, so that timers started by them run on the
    // fake clock.
    vi.useFakeTimers();
    ({ store, http } = startStore(provideEffects(NotificationsEffects), NotificationListState));
    store.dispatch(authUserLoginSuccess({ user: { id: 'u1' } as CurrentUser, homePageUrl: '/' }));
  });
  // Without this the fake clock would stay on for the second group, which waits for real
  // rendering.
  afterEach(() => vi.useRealTimers());

  it('shows the latest unread one once after the sign-in, and marks only that', () => {
    const list = begin();
    expect(list.shown()).toBe('none');
    // The read 'a' is passed over, so 'b' is the latest unread one and 'c' stays out of sight.
    store.dispatch(notificationsFetched([message('a', true), message('b'), message('c')]));
    expect(list.shown()).toBe('latest');
    expect(marked()).toEqual([]);
    list.close();
    expect(marked()).toEqual([['b']]);
    // An unread message after the closing does not open the list again: the one showing is used
    // up.
    store.dispatch(notificationsFetched([message('d')]));
    expect(list.shown()).toBe('none');
  });

  it('opens whole at a press on the bell, which reads none but those that it shows', () => {
    const list = begin();
    store.dispatch(notificationsFetched([message('a'), message('b')]));
    expect(list.shown()).toBe('latest');
    list.toggle();
    // Going from the latest to all is no closing, so nothing is marked yet. The next press closes
    // the list and marks both.
    expect([list.shown(), marked()]).toEqual(['all', []]);
    list.toggle();
    expect([list.shown(), marked()]).toEqual(['none', [['a', 'b']]]);
  });

  it('stays closed over read ones, also when an unread one follows', () => {
    const list = begin();
    // The first reply alone decides: with nothing unread in it, the chance to open by itself is
    // gone before 'b' arrives.
    store.dispatch(notificationsFetched([message('a', true)]));
    store.dispatch(notificationsFetched([message('b')]));
    expect(list.shown()).toBe('none');
  });

  it('opens at once where the notifications are there already, without marking the first', () => {
    // Dispatched before begin, so the list finds the message in the store instead of waiting for
    // it.
    store.dispatch(notificationsFetched([message('a')]));
    expect(begin().shown()).toBe('latest');
    expect(marked()).toEqual([]);
  });

  it('marks the latest one where a page without the bell has covered it', () => {
    store.dispatch(notificationsFetched([message('a'), message('b')]));
    // The flag is set before the list exists. Nothing opens then, yet 'a' counts as seen and is
    // marked, while 'b' stays unread.
    store.dispatch(notificationsSetPopupShown(true));
    expect(begin().shown()).toBe('none');
    expect(marked()).toEqual([['a']]);
  });

  it('marks all when it closes, and from time to time only while it is open', () => {
    // The interval is in seconds: 10 here matches the 10,000 milliseconds by which the clock moves
    // below.
    store.dispatch(
      settingsStoreFetched([{ id: '', settings: { multipleNotificationsAutoReadInterval: 10 } }]),
    );
    // Keeps the latest message from opening by itself, so that the first toggle goes straight from
    // none to all.
    store.dispatch(notificationsSetPopupShown(true));
    const list = begin();
    store.dispatch(notificationsFetched([message('a'), message('b')]));
    list.toggle();
    // Lets pending effects run, so that the timer of the open list is set before the clock moves.
    TestBed.tick();
    vi.advanceTimersByTime(10_000);
    expect(marked()).toEqual([['a', 'b']]);
    list.toggle();
    TestBed.tick();
    // Closing sends the same ids again, because the first request was never answered and both are
    // still unread.
    expect(marked()).toEqual([['a', 'b']]);
    // Six intervals pass over the closed list, and none of them sends a request.
    vi.advanceTimersByTime(60_000);
    expect(marked()).toEqual([]);
    // Without a reply from the backend the count stays at two: sending the ids alone does not make
    // them read.
    expect(store.selectSignal(selectUnreadNotificationsCount)()).toBe(2);
  });
});

describe('a notification', () => {
  // Extra providers reach the test bed before the store is used, which lets the last test put in a
  // list state of its own.
  const signIn = (userType: UserType, ...providers: Provider[]) => {
    const { store } = startStore(...providers);
    store.dispatch(authUserLoginSuccess({ user: { userType } as CurrentUser, homePageUrl: '/' }));
    return store;
  };
  // The status comes first because it varies most for orders; tests about other types pass an
  // empty one.
  const about = (orderStatus: string, messageType: Kind = Kind.ORDERSTATUSCHANGED) =>
    ({ id: 'n', messageType, orderNumber: 'CO 1', orderStatus }) as NotificationMessage;

  it('leads customers to the order, the promotions or the articles', () => {
    signIn(UserType.Customer);
    const targets = TestBed.inject(NotificationTargets);
    expect(targets.linkOf(about('Delivered'))).toEqual(['/orders', 'CO 1']);
    expect(targets.linkOf(about('', Kind.PROMOTION))).toEqual(['/promotions']);
    expect(targets.linkOf(about('', Kind.INSIGHT))).toEqual(['/trends']);
    // An unknown type has no page, and null rather than a default link says so.
    expect(targets.linkOf(about('', 'Another' as Kind))).toBeNull();
  });

  it('leads distributors to the page that holds the order, where they have it', () => {
    const store = signIn(UserType.Distributor);
    const targets = TestBed.inject(NotificationTargets);
    // The same message has no link until the store shows new orders on the portal. Afterwards
    // 'Received' leads there, while 'Delivered' still leads nowhere.
    expect(targets.linkOf(about('Received'))).toBeNull();
    store.dispatch(settingsStoreFetched([{ id: '', settings: { showNewOrdersOnDistributorPortal: true } }]));
    expect(targets.linkOf(about('Received'))).toEqual(['/distributor/new-orders', 'CO 1']);
    expect(targets.linkOf(about('Delivered'))).toBeNull();
  });

  it('announces only promotions that the store still holds', () => {
    const store = signIn(UserType.Customer);
    const targets = TestBed.inject(NotificationTargets);
    const news = { ...about('', Kind.PROMOTION), notificationData: 'p1', body: 'New!' };
    // Before any promotions have been fetched, the message neither announces one nor counts as
    // over.
    expect([targets.announcedBy(news), targets.endOf(news)]).toEqual([null, null]);
    // An empty reply is an answer too: now 'p1' is known to be missing, and the message is over.
    store.dispatch(promotionsFetched([{ id: '', promotions: [] }]));
    expect(targets.endOf(news)).toBe('notification.promotion-is-over');
    const promotion = {
      id: 'p1',
      displayName: 'Ten and one',
      showOnStorefront: true,
      desktopBannerUrl: '/wide.png',
    } as Promotion;
    store.dispatch(promotionsFetched([{ id: '', promotions: [promotion] }]));
    expect(targets.endOf(news)).toBeNull();
    expect(targets.announcedBy(news)).toMatchObject({ title: 'New!', picture: '/wide.png' });
    // The title comes from the message's body, and from the promotion's display name where there
    // is no body.
    expect(targets.announcedBy({ ...news, body: undefined })).toMatchObject({ title: 'Ten and one' });
  });

  it('has a row of its own where its promotion is over', async () => {
    const list = { provide: NotificationListState, useValue: { shown: () => 'all' } };
    const store = signIn(UserType.Customer, list);
    // The promotions must have been fetched, even if there are none, for the message to count as
    // over.
    store.dispatch(promotionsFetched([{ id: '', promotions: [] }]));
    store.dispatch(notificationsFetched([about('', Kind.PROMOTION)]));
    const fixture = TestBed.createComponent(NotificationList);
    await fixture.whenStable();
    const element = fixture.nativeElement as HTMLElement;
    expect(element.querySelector('.rows')?.textContent).toContain('notification.promotion-is-over');
  });
});
