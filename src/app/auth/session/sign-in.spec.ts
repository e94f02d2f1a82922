import { HttpErrorResponse, provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideStore, Store } from '@ngrx/store';
import { ClearCacheService } from '#app/api/cache/clear-cache-service';
import type { CurrentUser } from '#app/api/security/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { authReducer } from '#app/core/auth-state/reducer';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { OPCO_CONFIGURATION, opcoConfiguration } from '#app/core/config/opco-configuration';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsReducer } from '#app/core/settings/reducer';
import { initialSettingsState } from '#app/core/settings/state';
import { SignInOptions, SignInService } from './sign-in-service';

@Component({ template: '' })
class Page {}

const tokens = '/storefrontapi/kav/security/tokens';
const reply = { access_token: 'at-1', refresh_token: 'rt-1', expires_in: 3600 };

describe('SignInService', () => {
  const clearCache = { deleteCacheByAPIUrl: () => Promise.resolve() };
  let http: HttpTestingController;
  let service: SignInService;
  let store: Store;

  const load = (id: string, homePageUrl = '/') =>
    store.dispatch(authUserLoginSuccess({ user: { id } as CurrentUser, homePageUrl }));

  beforeEach(() => {
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideRouter([{ path: '**', component: Page }]),
        provideStore({ auth: authReducer, settings: settingsReducer }),
        provideEffects(),
        { provide: ClearCacheService, useValue: clearCache },
      ],
    });
  });

  function start(): void {
    http = TestBed.inject(HttpTestingController);
    store = TestBed.inject(Store);
    const features = [{ name: 'EnableTwoFactorAuthentification', isActive: true }];
    vi.spyOn(console, 'error').mockReturnValue();
    store.dispatch(settingsFetched({ ...initialSettingsState.data, features }));
    service = TestBed.inject(SignInService);
  }

  const bodyOf = (user: string | null, secret: string, options: SignInOptions): string => {
    void service.authenticate(user, secret, '/', options);
    return String(http.expectOne(tokens).request.serializeBody());
  };

  it.each<[string | null, string, SignInOptions, string]>([
    [
      'ann',
      'a+b&c=1 ',
      {},
      'grant_type=password&scope=offline_access&username=ann&password=a%2Bb%26c%3D1%20',
    ],
    [
      '+420777123456',
      '123456',
      { isSmsToken: true, loginRequestType: 'LoginRequestForTwoFA' },
      'grant_type=sms_token&scope=offline_access&username=%2B420777123456&password=123456&token=123456',
    ],
    [
      'ann',
      '123456',
      { loginRequestType: 'LoginRequestForTwoFA', impersonateUserId: 'u-2' },
      'grant_type=twofactor_authentication&scope=offline_access&username=ann&password=123456&token=123456&impersonateUserId=u-2',
    ],
    [
      null,
      'x-1',
      { isExternal: true },
      'grant_type=external_authentication&scope=offline_access&username=null&password=null&token=x-1&redirect_uri=%2F',
    ],
  ])('asks for the tokens of %s with %s %j', (user, secret, options, body) => {
    start();
    expect(bodyOf(user, secret, options)).toBe(body);
  });

  it('lets an administrator of the country VN skip the second factor, and him alone', () => {
    const currentConfigurationName = 'VN';
    TestBed.overrideProvider(OPCO_CONFIGURATION, {
      useValue: { ...opcoConfiguration, currentConfigurationName },
    });
    start();
    const grant = () => bodyOf('ann', '1', { loginRequestType: 'LoginRequestForTwoFA' }).split('&')[0];
    localStorage.setItem('impersonate-user-id', 'u-2');
    expect(grant()).toBe('grant_type=password');
    localStorage.removeItem('impersonate-user-id');
    expect(grant()).toBe('grant_type=twofactor_authentication');
  });

  it('begins a session only after all that was kept of the former user is gone', async () => {
    start();
    load('former');
    localStorage.setItem('bearer_token', '{"access_token":"at-0","refresh_token":"rt-0"}');
    localStorage.setItem('rememberMe', 'true');
    localStorage.setItem('own-account', 'true');
    let finishDeletion: () => void = () => undefined;
    const deletion = new Promise<void>((resolve) => (finishDeletion = resolve));
    vi.spyOn(clearCache, 'deleteCacheByAPIUrl').mockReturnValueOnce(deletion);

    const result = service.authenticate(null, 'x-1', '/', { isExternal: true });
    const withoutRefreshToken = { access_token: 'at-1', expires_in: 3600 };
    http.expectOne(tokens).flush(withoutRefreshToken);
    await Promise.resolve();
    expect(localStorage.getItem('bearer_token')).toContain('at-0');
    finishDeletion();
    expect(await result).toEqual(withoutRefreshToken);
    expect(JSON.parse(localStorage.getItem('bearer_token') ?? '')).toEqual(withoutRefreshToken);
    expect([localStorage.getItem('rememberMe'), localStorage.getItem('own-account')]).toEqual([null, null]);
    expect(store.selectSignal(selectAuthUser)()).toBeNull();
  });

  it('hands a refusal back and keeps nothing', async () => {
    start();
    const result = service.authenticate('ann', 'wrong', '/');
    http.expectOne(tokens).flush({ error: 'invalid_grant' }, { status: 400, statusText: 'Refused' });
    expect(await result).toBeInstanceOf(HttpErrorResponse);
    expect(await result).toMatchObject({ error: { error: 'invalid_grant' } });
    expect(localStorage.getItem('bearer_token')).toBeNull();
  });

  it.each([
    ['/', '/promotions'],
    ['/distributor', '/distributor'],
  ])('goes home once the user is loaded: home page %s, page %s', async (homePageUrl, page) => {
    start();
    const result = service.authenticate('ann', 'secret', '/promotions');
    http.expectOne(tokens).flush(reply);
    await result;
    const { url } = TestBed.inject(Router);
    load('u-1', homePageUrl);
    expect(url).toBe('/');
    await vi.waitFor(() => expect(TestBed.inject(Router).url).toBe(page));
  });
});
