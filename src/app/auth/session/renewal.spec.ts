/*
 * Sends requests through the real interceptors to a mock server and plays the server's part by
 * hand. The usual path is a request refused with 401, one call for new tokens, and the same
 * request once more with whatever token is stored by then. `expectOne` takes a call off the list,
 * so asking for the same path again finds the repetition. Other tabs and other users are played by
 * writing to the local storage, which the tabs share.
 */
import { HttpClient, HttpErrorResponse, provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting, TestRequest } from '@angular/common/http/testing';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { routerReducer } from '@ngrx/router-store';
import { provideStore, Store } from '@ngrx/store';
import type { CurrentUser } from '#app/api/security/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { authReducer } from '#app/core/auth-state/reducer';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { interceptors } from '#app/core/http/interceptors';
import { serverErrorReducer } from '#app/core/server-error/reducer';
import { Session } from '#app/core/session/session';
import { settingsReducer } from '#app/core/settings/reducer';
import { AuthSession } from './auth-session';

@Component({ template: '' })
class Page {}

const tokens = '/storefrontapi/kav/security/tokens';
const paths = ['/storefrontapi/kav/cart', '/storefrontapi/kav/orders/latest', '/storefrontapi/kav/tutorials'];

describe('renewal of the tokens', () => {
  let http: HttpTestingController;
  let router: Router;
  // A path for a reply and a status for an error, in the order of arrival. Its length also shows
  // that a caller heard of his request just once.
  let outcomes: (string | number)[];

  // Writes past the services, as another tab would. The browser raises no `storage` event for it
  // in the same window.
  const storeTokens = (access_token: string, refresh_token: string) =>
    localStorage.setItem('bearer_token', JSON.stringify({ access_token, refresh_token, expires_in: 3600 }));
  const storedTokens = () => JSON.parse(localStorage.getItem('bearer_token') ?? 'null');
  const request = (path: string) =>
    TestBed.inject(HttpClient)
      .get(path)
      .subscribe({
        next: () => outcomes.push(path),
        error: (error: HttpErrorResponse) => outcomes.push(error.status),
      });
  const refuse = (call: TestRequest, status = 401) => call.flush({}, { status, statusText: 'Refused' });
  const bearer = (call: TestRequest) => call.request.headers.get('Authorization');

  beforeEach(async () => {
    // The tokens are in place before the services are created, so these start with a session.
    storeTokens('at-1', 'rt-1');
    outcomes = [];
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(withInterceptors(interceptors)),
        provideHttpClientTesting(),
        provideRouter([{ path: '**', component: Page }]),
        provideStore({
          auth: authReducer,
          router: routerReducer,
          serverError: serverErrorReducer,
          settings: settingsReducer,
        }),
        { provide: Session, useExisting: AuthSession },
      ],
    });
    http = TestBed.inject(HttpTestingController);
    router = TestBed.inject(Router);
    // The page on which the session may end: the sign-in address gets its `returnUrl` from here.
    await router.navigateByUrl('/checkout');
  });
  // Fails on any call that a test did not ask for, so a second renewal or a needless repetition is
  // noticed without a check of its own.
  afterEach(() => http.verify());

  it('happens once for all who wait, and each request is sent once more with the new token', () => {
    paths.forEach(request);
    const [first, second, late] = paths.map((path) => http.expectOne(path)) as [
      TestRequest,
      TestRequest,
      TestRequest,
    ];
    refuse(first);
    refuse(second);
    const renewal = http.expectOne(tokens);
    expect(renewal.request.serializeBody()).toBe(
      'grant_type=refresh_token&scope=offline_access&refresh_token=rt-1',
    );
    // This reply brings no refresh token, so the stored `rt-1` has to survive beside the new
    // `at-2`.
    renewal.flush({ access_token: 'at-2', expires_in: 3600 });
    expect(storedTokens()).toMatchObject({ access_token: 'at-2', refresh_token: 'rt-1' });
    // It was sent with the old token too, so it needs no renewal of its own.
    refuse(late);

    for (const path of paths) {
      const again = http.expectOne(path);
      expect(bearer(again)).toBe('Bearer at-2');
      again.flush({});
    }
    expect(outcomes).toEqual(paths);
  });

  it('is not tried twice for one request, but again for a later one', () => {
    const [path = ''] = paths;
    request(path);
    refuse(http.expectOne(path));
    http.expectOne(tokens).flush({ access_token: 'at-2', refresh_token: 'rt-2', expires_in: 3600 });
    // The repetition is refused as well. This time the error goes to the caller, or the two would
    // go round in circles.
    refuse(http.expectOne(path));
    expect(outcomes).toEqual([401]);

    request(path);
    refuse(http.expectOne(path));
    // The limit belongs to the request and not to the session: the new one starts a renewal, with
    // the refresh token that the last renewal brought.
    expect(http.expectOne(tokens).request.serializeBody()).toContain('refresh_token=rt-2');
  });

  it.each([400, 401])('leads to the sign-in page when it is refused with status %s', async (status) => {
    const store = TestBed.inject(Store);
    store.dispatch(authUserLoginSuccess({ user: { id: 'u-1' } as CurrentUser, homePageUrl: '/' }));
    paths.forEach(request);
    paths.forEach((path) => refuse(http.expectOne(path)));
    refuse(http.expectOne(tokens), status);
    // Checked before anything is awaited: tokens and user are gone as soon as the refusal has
    // arrived. Only the navigation takes longer.
    expect(storedTokens()).toBeNull();
    expect(store.selectSignal(selectAuthUser)()).toBeNull();
    await vi.waitFor(() => expect(router.url).toBe('/account/sign-in?returnUrl=%2Fcheckout'));
    for (const path of paths) {
      // Those who waited are not left hanging: their requests go out without a token and get an
      // answer of their own.
      const again = http.expectOne(path);
      expect(bearer(again)).toBeNull();
      refuse(again);
    }
    expect(outcomes).toEqual([401, 401, 401]);
  });

  // None of these replies counts as a refusal of the refresh token, so the tokens and the page
  // stay. The request is still repeated once, and its caller gets the 401 of that, not the status
  // of the renewal.
  it.each([0, 403, 429, 503])('leaves the user where he is when it ends with status %s', (status) => {
    const [path = ''] = paths;
    request(path);
    refuse(http.expectOne(path));
    const renewal = http.expectOne(tokens);
    if (status) refuse(renewal, status);
    else renewal.error(new ProgressEvent('error'));
    refuse(http.expectOne(path));
    expect(outcomes).toEqual([401]);
    expect(storedTokens()).toMatchObject({ access_token: 'at-1' });
    expect(router.url).toBe('/checkout');
  });

  it('brings nobody back who has signed out meanwhile', async () => {
    const [path = ''] = paths;
    request(path);
    refuse(http.expectOne(path));
    // The renewal is still open at this point, and its reply comes only after the tokens have been
    // removed.
    TestBed.inject(Session).logout();
    // Unanswered, the sign-out would hold on to the tokens until its time limit of 2000 ms.
    http.expectOne('/storefrontapi/kav/security/sign-out').flush({});
    await vi.waitFor(() => expect(storedTokens()).toBeNull());
    // A reply with good tokens, which must not be stored, since that would open the session again.
    http.expectOne(tokens).flush({ access_token: 'at-2', refresh_token: 'rt-2', expires_in: 3600 });
    expect(storedTokens()).toBeNull();
    const again = http.expectOne(path);
    expect(bearer(again)).toBeNull();
    refuse(again);
  });

  // With false, the next user arrives while the renewal is under way; with true, before the first
  // refusal, and then no renewal is sent at all. In both cases the request is not repeated, as it
  // would carry `at-2`.
  it.each([
    ['waits for it', false],
    ['is refused only then', true],
  ])('sends nothing in the name of the next user that %s', (_, isLate) => {
    const [path = ''] = paths;
    // The id tells a new user from new tokens of the same one. In the last test the tokens change
    // in the same way without it, and there the request is repeated.
    localStorage.setItem('userId', 'u-1');
    request(path);
    const call = http.expectOne(path);
    const signInNext = () => {
      localStorage.setItem('userId', 'u-2');
      storeTokens('at-2', 'rt-2');
    };
    if (isLate) signInNext();
    refuse(call);
    if (!isLate) {
      signInNext();
      refuse(http.expectOne(tokens), 400);
    }
    expect(outcomes).toEqual([401]);
  });

  it('is not for a visitor, who stays on his page', () => {
    // Without tokens there is nothing to renew, so the 401 goes straight to the caller.
    localStorage.clear();
    const [path = ''] = paths;
    request(path);
    refuse(http.expectOne(path));
    expect(outcomes).toEqual([401]);
    expect(router.url).toBe('/checkout');
  });

  // The number is the delay of the news in milliseconds. With 0 they are there before the lock is
  // released; with 100 the renewal gets the lock first and has to wait a little for them.
  it.each([
    ['before', 0],
    ['a moment after', 100],
  ])('waits for that of another tab, whose news arrive %s the end of its lock', async (_, delay) => {
    const otherTab: { end?: () => void } = {};
    const locks = {
      // Plays a lock that another tab holds: the work handed over starts once `end` is called.
      request: async (_: string, __: object, work: () => Promise<void>) => {
        await new Promise<void>((resolve) => (otherTab.end = resolve));
        return work();
      },
    };
    vi.stubGlobal('navigator', { locks });
    const [path = ''] = paths;
    request(path);
    refuse(http.expectOne(path));
    const bringNews = () => {
      storeTokens('at-2', 'rt-2');
      // Raised by hand, because the browser tells only the other windows of a change.
      dispatchEvent(new StorageEvent('storage', { key: 'bearer_token' }));
    };
    if (!delay) bringNews();
    // Gives the renewal time to ask for the lock. Before that `end` is not set, and the call below
    // would do nothing.
    await new Promise((done) => setTimeout(done, 50));
    otherTab.end?.();
    if (delay) setTimeout(bringNews, delay);
    // No call for tokens is expected before this one: the request goes out with those of the other
    // tab.
    const again = await vi.waitFor(() => http.expectOne(path));
    expect(bearer(again)).toBe('Bearer at-2');
    again.flush({});
    vi.unstubAllGlobals();
  });

  it('keeps the tokens of another tab that was faster', () => {
    const [path = ''] = paths;
    request(path);
    refuse(http.expectOne(path));
    storeTokens('at-2', 'rt-2');
    // The renewal was sent with `rt-1`, which is no longer the stored token. Its refusal therefore
    // says nothing about `rt-2`, and the session goes on.
    refuse(http.expectOne(tokens), 400);
    const again = http.expectOne(path);
    expect(bearer(again)).toBe('Bearer at-2');
    again.flush({});
    expect(outcomes).toEqual([path]);
  });
});
