import { AuthenticationService } from '#app/auth/index';
import { TestBed } from '@angular/core/testing';
import { NativeShell } from '#app/core/device/native-shell';
import { settingsToggleOnline } from '#app/core/settings/actions';
import { startStore } from '../../../testing/store-test-bed';
import { SignOut } from './sign-out';

describe('SignOut', () => {
  const logout = vi.fn(() => localStorage.clear());
  const start = (...providers: Parameters<typeof startStore>[1][]) =>
    startStore({ provide: AuthenticationService, useValue: { logout } }, ...(providers as []));
  beforeEach(() => logout.mockClear());

  it.each([
    [{ devicetoken: 'own', fcm_token: 'push' }, 'own'],
    [{ fcm_token: 'push' }, 'push'],
    [{}, null],
  ])('ends the push messages to the phone that holds %j', (stored, token) => {
    const { http } = start({ provide: NativeShell, useValue: { platform: 'ios' } });
    Object.assign(localStorage, stored);
    TestBed.inject(SignOut).start();
    const requests = http.match('/storefrontapi/kav/customer/DeleteDeviceToken');
    expect(requests.map(({ request }) => request.body)).toEqual(token ? [{ token }] : []);
    expect(logout).toHaveBeenCalledOnce();
  });

  it('waits for the network', () => {
    const { store } = start();
    store.dispatch(settingsToggleOnline(false));
    TestBed.inject(SignOut).start();
    expect(logout).not.toHaveBeenCalled();
  });
});
