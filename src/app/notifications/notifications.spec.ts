/*
 * Tests the effects, reducer and selectors of the notifications together, with HTTP requests
 * answered by hand. Time is faked as well, so that the refresh comes on demand. Each case loads
 * the same four messages and then checks what the selectors give or which requests went out.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import type { CurrentUser } from '#app/api/security/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { startStore } from '../../testing/store-test-bed';
import { notificationsMarkAsRead, notificationsPending } from './actions';
import { NotificationsEffects } from './effects';
import { selectNotifications, selectUnreadNotificationsCount } from './selectors';

const latestPath = '/storefrontapi/kav/notifications/latest';
const readPath = '/storefrontapi/kav/notifications/read';
/**
 * Without isRead a message counts as unread, as b does below.
 */
const message = (id: string, isRead?: boolean) => ({ id, isRead });

describe('notifications', () => {
  let store: Store;
  let http: HttpTestingController;
  const ids = () =>
    store
      .selectSignal(selectNotifications)()
      .map(({ id }) => id);
  const unread = () => store.selectSignal(selectUnreadNotificationsCount)();

  beforeEach(() => {
    // Must come before the store starts, or the refresh would run on the real timer.
    vi.useFakeTimers();
    ({ store, http } = startStore(provideEffects(NotificationsEffects)));
  });

  afterEach(() => vi.useRealTimers());

  function signInAndLoad(): void {
    store.dispatch(authUserLoginSuccess({ user: { id: 'u1' } as CurrentUser, homePageUrl: '/' }));
    store.dispatch(notificationsPending());
    http
      .expectOne(latestPath)
      .flush([message('a', true), message('b'), message('c', true), message('d', false)]);
  }

  it('stand unread first, and otherwise as the server sends them', () => {
    signInAndLoad();
    expect(ids()).toEqual(['b', 'd', 'a', 'c']);
  });

  it('come anew every few minutes, but not while nobody is signed in', () => {
    // Longer than one refresh of 500,000 ms. The timer fires at 500,000 while nobody is signed in
    // and again at 1,000,000, within the second wait; expectOne would fail on two requests.
    vi.advanceTimersByTime(600_000);
    http.expectNone(latestPath);
    signInAndLoad();
    vi.advanceTimersByTime(600_000);
    http.expectOne(latestPath);
  });

  it.each([
    ['the given ones', ['b'], ['b']],
    ['all unread ones', undefined, ['b', 'd']],
  ])('are marked on the server, %s, and come back read', (_, wanted, sent) => {
    signInAndLoad();
    store.dispatch(notificationsMarkAsRead(wanted));
    const request = http.expectOne(readPath);
    expect(request.request.body).toEqual(sent);
    request.flush({});
    // The reply holds one read message, so nothing is left unread and the next mark sends no
    // request.
    http.expectOne(latestPath).flush([message('b', true)]);
    expect(unread()).toBe(0);
    store.dispatch(notificationsMarkAsRead());
    http.expectNone(readPath);
  });
});
