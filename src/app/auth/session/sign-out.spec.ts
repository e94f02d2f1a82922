import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting, TestRequest } from '@angular/common/http/testing';
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideStore, Store } from '@ngrx/store';
import type { CurrentUser } from '#app/api/security/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { authReducer } from '#app/core/auth-state/reducer';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { StorageKey } from '#app/core/config/storage-key';
import { LoaderService } from '#app/core/loader/loader-service';
import { AlertService } from '#app/core/messages/alert-service';
import { settingsChangeFfcId } from '#app/core/settings/actions';
import { settingsReducer } from '#app/core/settings/reducer';
import { selectFfcId } from '#app/core/settings/selectors';
import { CookiesService } from '#app/core/storage/cookies-service';
import { StorageService } from '#app/core/storage/storage-service';
import { shownAlert } from '../../../testing/shown-alert';
import { IdTokenExchange } from '../identity-provider/id-token-exchange';
import { IdentityProvider } from '../identity-provider/identity-provider';
import { IdentityProviderClientFactory } from '../identity-provider/identity-provider-client-factory';
import { AuthenticationService } from './authentication-service';
import { BrowserSession } from './browser-session';

@Component({ template: '' })
class Page {}

describe('AuthenticationService', () => {
  let service: AuthenticationService;
  let router: Router;
  let store: Store;
  const deletedCookies: string[] = [];
  const isProviderOn = signal(false);
  const identityProvider = { logoutRedirect: vi.fn() };

  beforeEach(async () => {
    deletedCookies.length = 0;
    isProviderOn.set(false);
    identityProvider.logoutRedirect.mockClear();
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideRouter([{ path: '**', component: Page }]),
        provideStore({ auth: authReducer, settings: settingsReducer }),
        { provide: CookiesService, useValue: { deleteCookie: (name: string) => deletedCookies.push(name) } },
        { provide: IdentityProvider, useValue: { isOn: isProviderOn } },
        { provide: IdentityProviderClientFactory, useValue: { create: async () => identityProvider } },
      ],
    });
    service = TestBed.inject(AuthenticationService);
    router = TestBed.inject(Router);
    store = TestBed.inject(Store);
    store.dispatch(authUserLoginSuccess({ user: { id: 'u-1' } as CurrentUser, homePageUrl: '/' }));
    store.dispatch(settingsChangeFfcId('fc-a'));
    await router.navigateByUrl('/checkout');
  });

  it('leaves nothing of the user to the next one, and shows the sign-in page', async () => {
    for (const key of [...Object.values(StorageKey), 'of-another-maker']) {
      localStorage.setItem(key, '"x"');
      sessionStorage.setItem(key, '"x"');
    }
    const depot = TestBed.inject(StorageService).setItem('fulfillment_center', { id: 'fc-a' });

    TestBed.inject(AlertService).error('Your order may still arrive', true);

    await service.logout();
    expect(shownAlert()).toBeNull();
    const left = Object.keys(localStorage);
    expect(left).toEqual(expect.arrayContaining(['of-another-maker', 'current-language', 'order-records']));
    expect(
      left.filter((key) =>
        /bearer|user_type|last-user|rememberMe|buffer|card[-_][st]|_token|change_language/.test(key),
      ),
    ).toEqual([]);
    expect(sessionStorage.getItem('checkout-remarks')).toBeNull();
    expect(depot.value).toBeNull();
    expect(deletedCookies).toEqual([
      'KAV-Current-Fulfillment-Center',
      'KAV-Current-Store',
      'KAV-Current-User-Type',
      'item_list_name',
      'KAV-Optimizely-EndUserID',
      'KAV-Current-Outlet',
    ]);
    expect(store.selectSignal(selectAuthUser)()).toBeNull();
    expect(store.selectSignal(selectFfcId)()).toBe('');
    await vi.waitFor(() => expect(router.url).toBe('/account/sign-in'));
    expect(identityProvider.logoutRedirect).not.toHaveBeenCalled();
  });

  it('takes the password before the token, at whose end the other tabs open the sign-in form', async () => {
    const removal = vi.spyOn(Storage.prototype, 'removeItem');
    await service.logoutWithoutRedirection();
    const keys = removal.mock.calls.flat();
    removal.mockRestore();
    expect(keys.indexOf('password')).toBeGreaterThanOrEqual(0);
    expect(keys.indexOf('password')).toBeLessThan(keys.indexOf('bearer_token'));
  });

  it('leaves nothing for one press either where the server refuses the old token at the sign-out itself', async () => {
    Object.assign(localStorage, { bearer_token: '{"access_token":"at-1"}', password: 'sealed' });
    const end = service.logout();
    expect(await TestBed.inject(BrowserSession).end('refused')).toBe(false);
    // At its end the other tabs open the sign-in form, which would offer the password.
    expect(localStorage.getItem('bearer_token')).not.toBeNull();
    TestBed.inject(HttpTestingController).expectOne('/storefrontapi/kav/security/sign-out').flush({});
    await end;
    expect({ ...localStorage }).toEqual({});
  });

  it('leads back to the page, and leaves what was written there, when the session has run out', async () => {
    sessionStorage.setItem('checkout-remarks', '{}');
    const written = {
      fulfillment_center: '{}',
      // An administrator had signed in for his customer, who may be the next one here.
      'impersonate-user-id': 'u-1',
      'left-baskets': '[]',
      products_buffer: '{}',
      userId: 'u-1',
    };
    Object.assign(localStorage, { ...written, 'last-user': '{}' });
    await service.runOut();
    await vi.waitFor(() => expect(router.url).toBe('/account/sign-in?returnUrl=%2Fcheckout'));
    expect(Object.keys({ ...localStorage, ...sessionStorage }).sort()).toEqual([
      'checkout-remarks',
      'fulfillment_center',
      'impersonate-user-id',
      'left-baskets',
      'products_buffer',
      'session-run-out',
      'userId',
    ]);
  });

  it('leaves what waits for its owner where nobody could sign in after a session that has run out', async () => {
    Object.assign(localStorage, { 'session-run-out': 'true', products_buffer: '{}', userId: 'u-1' });
    await service.logout();
    expect({ ...localStorage }).toEqual({ products_buffer: '{}', userId: 'u-1' });
  });

  it.each([
    ['a refusal', (call: TestRequest) => call.flush({}, { status: 500, statusText: 'Failed' })],
    ['two seconds of silence', () => vi.advanceTimersByTime(2000)],
  ])(
    'ends the session on the server first, takes no product meanwhile, and goes on after %s',
    async (_, answer) => {
      vi.useFakeTimers();
      const { isLoading } = TestBed.inject(LoaderService);
      localStorage.setItem('bearer_token', '{"access_token":"at-1"}');
      const ends = [service.logout(), service.logout()];
      const call = TestBed.inject(HttpTestingController).expectOne('/storefrontapi/kav/security/sign-out');
      expect([localStorage.getItem('bearer_token'), isLoading()]).toEqual([expect.any(String), true]);
      answer(call);
      await Promise.all(ends);
      expect([localStorage.getItem('bearer_token'), isLoading()]).toEqual([null, false]);
      vi.useRealTimers();
    },
  );

  it.each([
    [{ devicetoken: 'own', fcm_token: 'push' }, 'own'],
    [{ fcm_token: 'push' }, 'push'],
  ])('first ends the push messages to the phone that holds %j', async (stored, token) => {
    Object.assign(localStorage, { bearer_token: '{"access_token":"at-1"}', ...stored });
    const http = TestBed.inject(HttpTestingController);
    const end = service.logout();
    const messages = http.expectOne('/storefrontapi/kav/customer/DeleteDeviceToken');
    expect(messages.request.body).toEqual({ token });
    http.expectNone('/storefrontapi/kav/security/sign-out');
    messages.flush({}, { status: 500, statusText: 'Failed' });
    await vi.waitFor(() => http.expectOne('/storefrontapi/kav/security/sign-out').flush({}));
    await end;
    expect(localStorage.getItem('devicetoken')).toBeNull();
  });

  it('holds for who closes the page before the server has answered', async () => {
    localStorage.setItem('bearer_token', '{"access_token":"at-1"}');
    const end = service.logout();
    dispatchEvent(new Event('pagehide'));
    expect(localStorage.getItem('bearer_token')).toBeNull();
    TestBed.inject(HttpTestingController).expectOne('/storefrontapi/kav/security/sign-out').flush({});
    await end;
  });

  it('can stay on the page and keep the choice to stay signed in', async () => {
    localStorage.setItem('rememberMe', 'true');
    localStorage.setItem('bearer_token', '{}');
    await service.logoutWithoutRedirection();
    expect({ ...localStorage }).toEqual({ rememberMe: 'true' });
    expect(router.currentNavigation()).toBeNull();
  });

  it('ends the session at the identity provider too, while the server has one', async () => {
    isProviderOn.set(true);
    await service.logout();
    await vi.waitFor(() => expect(identityProvider.logoutRedirect).toHaveBeenCalledOnce());
  });

  it.each([
    // Another tab has signed somebody in.
    [401, 'bearer_token', ['bearer_token', 'products_buffer'], '/account/sign-in'],
    // The crates wait for somebody else, whose session has run out.
    [400, 'session-run-out', ['products_buffer', 'session-run-out'], '/account/sign-in'],
    [403, 'bearer_token', [], '/account/sign-in'],
    [500, 'bearer_token', ['bearer_token', 'products_buffer', 'refresh_token'], '/checkout'],
  ])('answers a refused exchange with status %s beside "%s"', async (status, session, kept, page) => {
    for (const key of [session, 'products_buffer', 'refresh_token']) localStorage.setItem(key, '"x"');
    const failures: number[] = [];
    TestBed.inject(IdTokenExchange)
      .getToken('id-1', 'u-2')
      .catch(({ status }) => failures.push(status));
    const exchange = TestBed.inject(HttpTestingController).expectOne('/storefrontapi/kav/security/tokens');
    expect(exchange.request.serializeBody()).toBe(
      'grant_type=id_token&scope=offline_access&token=id-1&impersonateUserId=u-2',
    );
    exchange.flush({}, { status, statusText: 'Refused' });
    await vi.waitFor(() => expect(failures).toEqual([status]));
    expect(Object.keys(localStorage).sort()).toEqual(kept);
    await vi.waitFor(() => expect(router.url).toBe(page));
  });
});
