/*
 * Checks that `SignOut` heeds the network at the moment it is started. One mocked `logout` serves
 * both attempts, so its count covers the offline and the online one together.
 */
import { AuthenticationService } from '#app/auth/index';
import { TestBed } from '@angular/core/testing';
import { settingsToggleOnline } from '#app/core/settings/actions';
import { startStore } from '../../../testing/store-test-bed';
import { SignOut } from './sign-out';

it('signs out only where there is a network', () => {
  const logout = vi.fn();
  const { store } = startStore({ provide: AuthenticationService, useValue: { logout } });
  store.dispatch(settingsToggleOnline(false));
  TestBed.inject(SignOut).start();
  expect(logout).not.toHaveBeenCalled();
  store.dispatch(settingsToggleOnline(true));
  TestBed.inject(SignOut).start();
  // A single call in total also proves that the offline attempt was dropped, not kept back until
  // the network returned.
  expect(logout).toHaveBeenCalledOnce();
});
