import { HttpTestingController } from '@angular/common/http/testing';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import type { CurrentUser } from '#app/api/security/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { shownAlert } from '../../../testing/shown-alert';
import { startStore } from '../../../testing/store-test-bed';
import { AccountSettingsEffects } from './account-effects';
import { settingsFetched, settingsUpdate } from './actions';
import { SettingsEffects } from './effects';
import { selectSettingsData } from './selectors';
import { initialSettingsState } from './state';

const path = '/storefrontapi/kav/account/settings';
const czech = { code: 'cs-CZ', name: 'Čeština', isRightToLeft: false };
const english = { code: 'en-US', name: 'English', isRightToLeft: false };

describe('account settings', () => {
  let store: Store;
  let http: HttpTestingController;
  const data = () => store.selectSignal(selectSettingsData)();

  beforeEach(() => {
    ({ store, http } = startStore(provideEffects(SettingsEffects, AccountSettingsEffects)));
    store.dispatch(settingsFetched({ ...initialSettingsState.data, availableLanguages: [czech, english] }));
  });

  function signIn(): void {
    const user = { id: 'u1', userName: 'demo', userType: 'Customer' } as CurrentUser;
    store.dispatch(authUserLoginSuccess({ user, homePageUrl: '/' }));
    http.expectOne(path).flush({
      availableLanguages: [czech, { ...english, name: 'english (United States)' }],
      currentLanguage: english,
      enableEmailOrderNotifications: true,
      enableSmsOrderNotifications: false,
    });
  }

  it('bring the account’s language after the sign-in', () => {
    expect(data().currentLanguage).toEqual(czech);
    signIn();
    expect(data().currentLanguage).toEqual(english);
    expect(localStorage.getItem('current-language')).toBe('en-US');
  });

  it('leave alone the language that was picked here, and that the account has yet to hear of', () => {
    localStorage.setItem('current-language', 'cs-CZ');
    localStorage.setItem('unsaved-language', '1');
    signIn();
    expect(data().currentLanguage).toEqual(czech);
  });

  it('change at once, and in the user’s record when the server has them', async () => {
    signIn();
    store.dispatch(settingsUpdate({ enableSmsOrderNotifications: true }));
    expect(data().enableSmsOrderNotifications).toBe(true);
    http.expectOne(path).flush({});
    await vi.waitFor(() =>
      expect(store.selectSignal(selectAuthUser)()).toMatchObject({
        id: 'u1',
        enableSmsOrderNotifications: true,
      }),
    );
  });

  it('go back to what the server holds when it refuses, and the user hears of it', async () => {
    signIn();
    store.dispatch(settingsUpdate({ enableSmsOrderNotifications: true }));
    store.dispatch(settingsUpdate({ enableEmailOrderNotifications: false }));
    const [, latest] = http.match(path);
    expect(latest?.request.body).toEqual({
      enableSmsOrderNotifications: true,
      enableEmailOrderNotifications: false,
    });
    latest?.flush(null, { status: 400, statusText: 'Broken' });
    await vi.waitFor(() =>
      expect(data()).toMatchObject({
        enableSmsOrderNotifications: false,
        enableEmailOrderNotifications: true,
      }),
    );
    expect(shownAlert()).toMatchObject({ type: 'error', key: 'shared.errors.request-failed' });
    store.dispatch(settingsUpdate({ enableSmsOrderNotifications: true }));
    expect(shownAlert()).toBeNull();
  });

  it('stay as they were wanted when only the answer is lost', async () => {
    signIn();
    store.dispatch(settingsUpdate({ enableSmsOrderNotifications: true }));
    http.expectOne({ method: 'PUT', url: path }).flush(null, { status: 504, statusText: 'Gave up' });
    (await vi.waitFor(() => http.expectOne({ method: 'GET', url: path }))).flush({
      enableEmailOrderNotifications: true,
      enableSmsOrderNotifications: true,
    });
    await vi.waitFor(() =>
      expect(store.selectSignal(selectAuthUser)()).toMatchObject({ enableSmsOrderNotifications: true }),
    );
    expect([data().enableSmsOrderNotifications, shownAlert()]).toEqual([true, null]);
  });
});
