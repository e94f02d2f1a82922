/*
 * Plays the whole way through the provider with the real component, exchange, router and store.
 * Only the MSAL client, the cache service and the loading of the user are replaced, and the token
 * endpoint is answered by hand. Each test opens the component, which starts the sign-in by itself,
 * then answers the request and looks at the route, the alert or the calls to the mocks.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideStore } from '@ngrx/store';
import { TranslateService } from '@ngx-translate/core';
import { ClearCacheService } from '#app/api/cache/clear-cache-service';
import { authReducer } from '#app/core/auth-state/reducer';
import { UserDataLoader } from '#app/core/session/user-data-loader';
import { settingsReducer } from '#app/core/settings/reducer';
import { shownAlert } from '../../../testing/shown-alert';
import english from '../i18n/en-US.json';
import { IdentityProviderClientFactory } from './identity-provider-client-factory';
import { SignInOidcComponent } from './sign-in-oidc';

/**
 * The catch-all route shows this for every address, so each navigation succeeds and the tests can
 * compare the router's URL.
 */
@Component({ template: '' })
class Page {}

const tokens = '/storefrontapi/kav/security/tokens';

describe('way through the identity provider', () => {
  const loadAfterSignIn = vi.fn(async () => undefined);
  const client = { handleRedirectPromise: vi.fn(), loginRedirect: vi.fn() };
  // Set anew before each test; calling it resolves the promise that the fake ClearCacheService
  // hands out.
  let forgetReplies: () => void;
  let http: HttpTestingController;

  // A timer fires only after the promise callbacks already queued, so the chain of awaits in the
  // component has run as far as it can.
  const settled = () => new Promise((done) => setTimeout(done));
  const open = () => {
    TestBed.createComponent(SignInOidcComponent);
    return settled();
  };
  const refuse = (status: number, body: object) =>
    http.expectOne(tokens).flush(body, { status, statusText: 'Refused' });

  beforeEach(() => {
    // This also takes away the answers given to the mocks, which is why the redirect's answer is
    // set again right after it.
    vi.resetAllMocks();
    client.handleRedirectPromise.mockResolvedValue({ idToken: 'id-1' });
    const forgotten = new Promise<void>((resolve) => (forgetReplies = resolve));
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideRouter([{ path: '**', component: Page }]),
        provideStore({ auth: authReducer, settings: settingsReducer }),
        { provide: ClearCacheService, useValue: { deleteCacheByAPIUrl: () => forgotten } },
        { provide: IdentityProviderClientFactory, useValue: { create: async () => client } },
        { provide: UserDataLoader, useValue: { loadAfterSignIn } },
      ],
    });
    http = TestBed.inject(HttpTestingController);
    TestBed.inject(TranslateService).setTranslation('en', {
      ...english,
      shared: { errors: { 'request-failed': 'That did not work.' } },
    });
    TestBed.inject(TranslateService).use('en');
  });

  it('loads the user only when the replies to the last one are forgotten', async () => {
    // Stored before the component is created, because the sign-in reads it on its way to the
    // exchange.
    localStorage.setItem('impersonate-user-id', 'u-2');
    await open();
    const exchange = http.expectOne(tokens);
    expect(exchange.request.serializeBody()).toBe(
      'grant_type=id_token&scope=offline_access&token=id-1&impersonateUserId=u-2',
    );
    exchange.flush({ access_token: 'at-1', refresh_token: 'rt-1', expires_in: 3600 });
    await settled();
    // The tokens have been answered by now, yet the user must not be loaded while the promise of
    // the cache service is still open.
    expect(loadAfterSignIn).not.toHaveBeenCalled();
    forgetReplies();
    await settled();
    expect(loadAfterSignIn).toHaveBeenCalledOnce();
  });

  // A code without a text of its own falls back to the general message. For 503 the exchange does
  // not navigate, so it is the component alone that leads to the sign-in page.
  it.each([
    [400, { error: 'unknown_user' }, 'Unknown User'],
    [400, { error: 'something_new' }, 'That did not work.'],
    [503, {}, 'Something is wrong on our side. Try again in a moment.'],
  ])('ends on the sign-in page, which says why: %s %j', async (status, body, text) => {
    await open();
    refuse(status, body);
    await vi.waitFor(() => expect(TestBed.inject(Router).url).toBe('/account/sign-in'));
    await settled();
    expect(shownAlert()).toMatchObject({ text });
    expect(loadAfterSignIn).not.toHaveBeenCalled();
  });

  it('lets the provider ask for another user after one whom the backend does not know', async () => {
    await open();
    refuse(400, { error: 'unknown_user' });
    await settled();
    // Null stands for a visit without an answer from the provider, which makes the component start
    // a new redirect. The second component shares the injector with the first, so the service
    // still remembers the unknown user.
    client.handleRedirectPromise.mockResolvedValue(null);
    await open();
    expect(client.loginRedirect).toHaveBeenCalledWith(expect.objectContaining({ prompt: 'login' }));
  });

  it('says so when the provider has signed nobody in', async () => {
    // The component logs the error, which would otherwise clutter the test output.
    vi.spyOn(console, 'error').mockReturnValue();
    client.handleRedirectPromise.mockRejectedValue(new Error('access_denied'));
    await open();
    await vi.waitFor(() => expect(TestBed.inject(Router).url).toBe('/login-failed'));
  });
});
