import {
  HttpClient,
  HttpErrorResponse,
  HttpEventType,
  provideHttpClient,
  withInterceptors,
} from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideRouterStore, routerReducer } from '@ngrx/router-store';
import { provideStore, Store } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import { deleteCachedReplies } from '#app/api/cache/response-cache';
import { authUserLogout } from '#app/core/auth-state/actions';
import { authReducer } from '#app/core/auth-state/reducer';
import { selectLoadedPage } from '#app/core/auth-state/selectors';
import { onOwnClock } from '#app/core/dates/server-clock';
import { Attendance } from '#app/core/inactivity/attendance';
import { LoaderService } from '#app/core/loader/loader-service';
import { RouterUrlSerializer } from '#app/core/router-state/router-state';
import { serverErrorReducer } from '#app/core/server-error/reducer';
import { selectCartOrFfcFailing, selectShowApiServerError } from '#app/core/server-error/selectors';
import { Session } from '#app/core/session/session';
import { offlineSince } from '#app/core/settings/app-mode';
import { settingsToggleOnline } from '#app/core/settings/actions';
import { settingsReducer } from '#app/core/settings/reducer';
import { interceptors } from './interceptors';

@Component({ template: '' })
class Page {}

const api = '/storefrontapi/kav/';
const id = '0123456789abcdef0123456789abcdef';

describe('request chain', () => {
  let client: HttpClient;
  let http: HttpTestingController;
  let store: Store;
  const session = { getToken: () => ({ access_token: 'at-1' }), logout: vi.fn(), renewPassword: vi.fn() };

  beforeEach(() => {
    session.logout.mockClear();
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
        provideRouterStore({ serializer: RouterUrlSerializer }),
        { provide: Session, useValue: session },
      ],
    });
    client = TestBed.inject(HttpClient);
    http = TestBed.inject(HttpTestingController);
    store = TestBed.inject(Store);
  });

  const answer = (url: string, status = 200) => {
    client.get(url).subscribe({ error: () => undefined });
    http.expectOne((request) => request.urlWithParams === url).flush({}, { status, statusText: 'Status' });
  };

  /** Without an answer a request fails after a minute, in whichever test runs by then. */
  const sent = (url: string) => {
    const found = http.expectOne(url);
    found.flush(null);
    return found.request;
  };

  it.each([
    [`${api}cart`, {}, 'Bearer at-1'],
    [`${location.origin}${api}cart`, {}, 'Bearer at-1'],
    [`${api}cart`, { skip: 'true' }, null],
    ['https://elsewhere.test/storefrontapi/kav/cart', {}, null],
    ['//elsewhere.test/storefrontapi/kav/cart', {}, null],
  ])('sends the token to the own host only: %s %j', (url, headers, expected) => {
    client.get(url, { headers }).subscribe();
    expect(sent(url).headers.get('Authorization')).toBe(expected);
  });

  it('sends the words of a text without the signs that hold them together on the screen', () => {
    const file = new FormData();
    client.post(`${api}reasons`, { reason: 'အ\u2060ခြား: late', count: 2 }).subscribe();
    client.post(`${api}files`, file).subscribe();
    expect(sent(`${api}reasons`).body).toEqual({ reason: 'အခြား: late', count: 2 });
    expect(sent(`${api}files`).body).toBe(file);
  });

  it.each([
    ['GET', `${api}order-templates`, true],
    ['POST', `${api}orders/search`, true],
    ['POST', `${api}distributor/orders/export/new`, true],
    ['POST', `${api}orders`, false],
    ['GET', `${api}settings`, false],
    ['GET', './assets/localizations/en-US.json', false],
  ])('keeps what was read for one user from the next: %s %s', (method, url, isKept) => {
    const reply = vi.fn();
    client.request(method, url).subscribe(reply);
    const request = http.expectOne(url);
    store.dispatch(authUserLogout());
    expect(request.cancelled).toBe(isKept);
    if (!isKept) request.flush({});
    expect(reply).toHaveBeenCalledTimes(isKept ? 0 : 1);
  });

  it('waits for the server with the network, however slow it is', async () => {
    vi.stubGlobal('caches', { match: async () => new Response('"kept"') });
    vi.useFakeTimers();
    const answered = vi.fn();
    client.get(`${api}orders/o-1`).subscribe(answered);
    await vi.advanceTimersByTimeAsync(10_000);
    expect(answered).not.toHaveBeenCalled();
  });

  it('answers whoever works offline with what was kept, but for what must be new', async () => {
    localStorage.setItem('mode', JSON.stringify(offlineSince(0)));
    vi.stubGlobal('caches', { match: async () => new Response('"kept"') });
    vi.useFakeTimers();
    const [usual, live] = [vi.fn(), vi.fn()];
    client.get(`${api}orders/o-1`).subscribe(usual);
    client.get(`${api}orders/o-1`, { headers: { 'ngsw-bypass': 'true' } }).subscribe(live);
    await vi.advanceTimersByTimeAsync(10_000);
    expect(usual).toHaveBeenCalledWith('kept');
    expect(live).not.toHaveBeenCalled();
    vi.useRealTimers();
    vi.unstubAllGlobals();
  });

  it.each([
    ['an answer', 'POST', 'orders/o-1', {}, 200, true],
    ['a refusal', 'POST', 'orders/o-1', {}, 400, true],
    [
      'a read that passes the background worker by',
      'GET',
      'orders/o-1',
      { 'ngsw-bypass': 'true' },
      200,
      true,
    ],
    ['no reply that it may have kept', 'GET', 'orders/o-1', {}, 200, false],
    ['none that the browser may have kept', 'GET', 'store-settings', { 'ngsw-bypass': 'true' }, 200, false],
  ])('learns the server’s time from %s', (_, method, path, headers, status, isLearnt) => {
    client.request(method, api + path, { headers }).subscribe({ error: () => undefined });
    const time = new Date(Date.now() - 3 * 3_600_000).toUTCString();
    http.expectOne(api + path).flush({}, { headers: { Date: time }, status, statusText: 'Status' });
    expect(onOwnClock(time) > Date.parse(time)).toBe(isLearnt);
  });

  it('gives up where nothing is heard of an answer, not while it is coming', () => {
    vi.useFakeTimers();
    const failed = vi.fn();
    client.get(`${api}orders/o-1`).subscribe({ error: failed });
    const answer = http.expectOne(`${api}orders/o-1`);
    for (const loaded of [1, 2]) {
      vi.advanceTimersByTime(50_000);
      answer.event({ type: HttpEventType.DownloadProgress, loaded });
    }
    expect(failed).not.toHaveBeenCalled();
    vi.advanceTimersByTime(70_000);
    expect(failed).toHaveBeenCalledOnce();
    vi.useRealTimers();
  });

  describe('waiting glass', () => {
    const isShown = () => TestBed.inject(LoaderService).isLoading();
    const shows = (url: string) => {
      client.get(url).subscribe();
      const wasShown = isShown();
      http.expectOne((request) => request.urlWithParams === url).flush({});
      return wasShown;
    };

    it.each([
      ['orders/o-1', true],
      [`cart/items/${id}?isConsignment=true`, false],
      ['cart/items/select', false],
      ['orders/latest?pageSize=1', false],
      ['legal-agreements/privacy-policy/en-US', false],
      ['orders/latest?pageSize=1&sort=Total', true],
      ['orders/latest?startDate=2026/01/01&pageSize=100&endDate=2026/04/01', false],
      ['productrecommendation/evaluate/o-1/s-1', false],
      [`vsm/orders/${id}/recalculate`, false],
    ])('of %s: %s', (path, expected) => {
      expect(shows(api + path)).toBe(expected);
      expect(isShown()).toBe(false);
    });

    it.each<[string, string, object, object]>([
      ['a list while it begins, not while it grows', 'search', { pageNumber: 1 }, { pageNumber: 2 }],
      [
        'an order while it is saved, not while it changes',
        'o-1/edit',
        { saveOrder: true },
        { saveOrder: false },
      ],
    ])('covers %s', (_, path, ...bodies) => {
      const covers = bodies.map((body) => {
        client.post(`${api}orders/${path}`, body).subscribe();
        const wasShown = isShown();
        http.expectOne(`${api}orders/${path}`).flush({});
        return wasShown;
      });
      expect(covers).toEqual([true, false]);
    });

    it.each([
      ['GET', 'order-templates'],
      ['POST', 'orders/search'],
      ['POST', 'distributor/order/statistics'],
      ['POST', 'cart/order'],
      ['PUT', 'vsm/orders/o-1/confirm'],
      ['PUT', 'orders/o-1/edit'],
      ['POST', 'distributor/orders/export/new'],
    ])('lets people go on where an answer takes a minute: %s %s', (method, path) => {
      vi.useFakeTimers();
      const { isLate } = TestBed.inject(LoaderService);
      client.request(method, api + path, { body: {} }).subscribe();
      vi.advanceTimersByTime(9000);
      expect([isShown(), isLate()]).toEqual([true, false]);
      vi.advanceTimersByTime(2000);
      expect(isLate()).toBe(true);
      expect([isShown(), shows(`${api}orders/o-1`), isShown()]).toEqual([false, true, false]);
      http.expectOne(api + path).flush(null);
      expect(isLate()).toBe(false);
      expect([shows(`${api}orders/o-1`), isShown()]).toEqual([true, false]);
      vi.useRealTimers();
    });

    it('lets people go on while the page looks what has become of something', () => {
      const order = `${api}distributor/orders/o-1`;
      TestBed.inject(Attendance).unasked(client.get(order)).subscribe();
      expect(isShown()).toBe(false);
      http.expectOne(order).flush({});
      expect(shows(order)).toBe(true);
    });

    it('stays away from a background load after the start and after each sign-in', () => {
      const status = `${api}loyalty/status`;
      expect([shows(status), shows(status)]).toEqual([false, true]);
      localStorage.setItem('re_initialize_first_time_api_call', 'true');
      expect([shows(status), shows(status)]).toEqual([false, true]);
    });

    it('stays until the last request has ended, however it ends, and then names the loaded page', async () => {
      await TestBed.inject(Router).navigateByUrl('/orders');
      const abandoned = client.get(`${api}orders/o-1`).subscribe();
      client.get(`${api}orders/o-2`).subscribe({ error: () => undefined });
      http.expectOne(`${api}orders/o-2`).error(new ProgressEvent('error'));
      expect(isShown()).toBe(true);
      expect(store.selectSignal(selectLoadedPage)()).toBe('');
      abandoned.unsubscribe();
      expect(isShown()).toBe(false);
      expect(store.selectSignal(selectLoadedPage)()).toBe('/orders');
    });
  });

  describe('the reply that the page has asked for itself', () => {
    const path = `${api}security/user`;
    const ask = (token: string, reply?: Response) => {
      window.earlyReplies = { [path]: { token, reply: Promise.resolve(reply) } };
      return firstValueFrom(client.get(path)).catch(({ status, error }: HttpErrorResponse) => [
        status,
        error,
      ]);
    };

    it.each([
      ['serves in place of a request', new Response('{"id":"u-1"}'), { id: 'u-1' }],
      ['keeps its refusal', new Response('No store', { status: 403 }), [403, 'No store']],
    ])('%s, once', async (_, reply, expected) => {
      expect(await ask('at-1', reply)).toEqual(expected);
      client.get(path).subscribe();
      sent(path);
    });

    it.each([
      ['was for another session', 'at-0', new Response('{}')],
      ['did not arrive', 'at-1', undefined],
    ])('is asked for again when it %s', async (_, token, reply) => {
      const answer = ask(token, reply);
      (await vi.waitFor(() => http.expectOne(path))).flush({ id: 'u-2' });
      expect(await answer).toEqual({ id: 'u-2' });
    });

    it('is forgotten with those that the background worker keeps', async () => {
      window.earlyReplies = { [path]: { token: 'at-1', reply: Promise.resolve(new Response('{}')) } };
      await deleteCachedReplies([]);
      client.get(path).subscribe();
      sent(path);
    });
  });

  it('blocks ordering only while the cart itself fails, and nobody who works without the network', () => {
    const isOrderingBlocked = store.selectSignal(selectCartOrFfcFailing);
    answer(`${api}cart/items`, 503);
    answer(`${api}fulfillment-centers?rewardCentersOnly=true`, 503);
    expect(isOrderingBlocked()).toBe(false);
    answer(`${api}cart`, 503);
    expect(isOrderingBlocked()).toBe(true);
    answer(`${api}fulfillment-centers?rewardCentersOnly=false`);
    expect(isOrderingBlocked()).toBe(true);
    store.dispatch(settingsToggleOnline(false));
    expect(isOrderingBlocked()).toBe(false);
    store.dispatch(settingsToggleOnline(true));
    expect(isOrderingBlocked()).toBe(true);
    answer(`${api}cart`);
    expect(isOrderingBlocked()).toBe(false);
    expect(store.selectSignal(selectShowApiServerError)()).toBe(false);
  });

  it('has an expired password renewed', () => {
    answer(`${api}cart`, 409);
    expect(session.renewPassword).toHaveBeenCalledOnce();
  });

  it('reads an export as a file, but a job of the price list as usual', () => {
    client.post(`${api}distributor/orders/export/new`, {}).subscribe();
    client.get(`${api}distributor/prices/export/latest`).subscribe();
    expect(sent(`${api}distributor/orders/export/new`).responseType).toBe('blob');
    expect(sent(`${api}distributor/prices/export/latest`).responseType).toBe('json');
  });
});
