import { TestBed } from '@angular/core/testing';
import type { CurrentUser } from '#app/api/security/types';
import { authUserEdit, authUserLogout } from '#app/core/auth-state/actions';
import { OPCO_CONFIGURATION, opcoConfiguration } from '#app/core/config/opco-configuration';
import { MobileAppEdition, updateAppDetails } from '#app/core/device/native-app-state';
import { NativeShell } from '#app/core/device/native-shell';
import { startStore } from '../../../testing/store-test-bed';
import { AppOpened } from './app-opened';

it('tells the phone app of each sign-in once, and what its edition wants to know', () => {
  const announce = vi.fn();
  const { store } = startStore(
    { provide: NativeShell, useValue: { platform: 'android', announce } },
    { provide: OPCO_CONFIGURATION, useValue: { ...opcoConfiguration, isSfmcSdkEnabledInZubApp: true } },
  );
  const signIn = (changes = {}) =>
    store.dispatch(authUserEdit({ contactId: 'c-1', ...changes } as CurrentUser));
  TestBed.inject(AppOpened);
  signIn();
  signIn({ email: 'new@example.test' });
  store.dispatch(authUserLogout());
  store.dispatch(updateAppDetails({ mobileApp: MobileAppEdition.ZUB } as never));
  signIn();
  expect(announce.mock.calls.map(([, data]) => data)).toEqual([
    { contactId: 'c-1' },
    { contactId: 'c-1', selectedOpco: 'CZ', isProduction: false },
  ]);
});
