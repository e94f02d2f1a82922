import { provideHttpClient, withInterceptors } from '@angular/common/http';
import { HttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideStore, Store } from '@ngrx/store';
import type { CurrentUser } from '#app/api/security/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { authReducer } from '#app/core/auth-state/reducer';
import { inactivityInterceptor } from '#app/core/http/inactivity-interceptor';
import { Session } from '#app/core/session/session';
import { settingsStoreFetched, settingsToggleOnline } from '#app/core/settings/actions';
import { settingsReducer } from '#app/core/settings/reducer';

const minutes = 60_000;
const now = new Date('2027-02-01T06:00:00Z').getTime();

describe('sign-out after inactivity', () => {
  let store: Store;
  const runOut = vi.fn();
  const request = (path: string) => TestBed.inject(HttpClient).get(path).subscribe();
  // Both actions are needed: the session counts as loaded once somebody is signed in and the store
  // settings are there. Only then is the stored time compared with the limit.
  const signInWith = (inactiveSessionTimeout: number) => {
    store.dispatch(authUserLoginSuccess({ user: {} as CurrentUser, homePageUrl: '/' }));
    store.dispatch(settingsStoreFetched([{ id: '', settings: { inactiveSessionTimeout } }]));
  };

  beforeEach(() => {
    // Comes before any service is created, so that their intervals and `Date.now()` follow the
    // fake clock.
    vi.useFakeTimers({ now });
    runOut.mockClear();
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(withInterceptors([inactivityInterceptor])),
        provideHttpClientTesting(),
        provideStore({ auth: authReducer, settings: settingsReducer }),
        { provide: Session, useValue: { runOut } },
      ],
    });
    store = TestBed.inject(Store);
  });
  afterEach(() => {
    vi.useRealTimers();
    // Gives `navigator.onLine` its own getter back after the test that replaces it.
    vi.restoreAllMocks();
  });

  it('ends a session that was left open yesterday, once the store settings say so', () => {
    localStorage.setItem('lastAction', String(now - 24 * 60 * minutes));
    request('/storefrontapi/kav/settings');
    // Until the settings are there, a request neither judges yesterday's time nor overwrites it.
    expect(runOut).not.toHaveBeenCalled();
    signInWith(30);
    expect(runOut).toHaveBeenCalledOnce();
    // The expired time is removed and no new one written. Later checks then read NaN and can't end
    // the session twice.
    expect(localStorage.getItem('lastAction')).toBeNull();
  });

  it.each<[string, () => void]>([
    ['request', () => request('/storefrontapi/kav/cart')],
    ['refresh of the notifications', () => request('/storefrontapi/kav/notifications/latest')],
    ['key', () => document.dispatchEvent(new Event('keydown'))],
    ['touch', () => document.dispatchEvent(new Event('pointerdown'))],
    ['turn of the wheel', () => document.dispatchEvent(new Event('wheel'))],
  ])('counts from the last %s', (_, act) => {
    request('/storefrontapi/kav/settings');
    signInWith(10);
    // With a limit of 10 minutes, the acts fall at minutes 9, 18 and 27. Minute 36 is 9 after the
    // last one, so the session holds; by minute 38 it is 11, and a check in between has ended it.
    for (let time = 0; time < 3; time++) {
      vi.advanceTimersByTime(9 * minutes);
      act();
    }
    vi.advanceTimersByTime(9 * minutes);
    expect(runOut).not.toHaveBeenCalled();
    vi.advanceTimersByTime(2 * minutes);
    expect(runOut).toHaveBeenCalledOnce();
  });

  it('ends the session of a device that has slept, although it wakes up with a request', () => {
    request('/storefrontapi/kav/settings');
    signInWith(30);
    // Moves the clock without running a timer, as sleep does. The regular check has had no turn,
    // so the request itself must find the session expired before it stores a new time.
    vi.setSystemTime(now + 24 * 60 * minutes);
    request('/storefrontapi/kav/cart');
    expect(runOut).toHaveBeenCalledOnce();
  });

  it('goes on with a user who comes back from a long time without the network', () => {
    request('/storefrontapi/kav/settings');
    signInWith(30);
    store.dispatch(settingsToggleOnline(false));
    vi.advanceTimersByTime(60 * minutes);
    // Going online stores the present time. Otherwise the next request would find an hour without
    // action against a limit of 30 minutes.
    store.dispatch(settingsToggleOnline(true));
    request('/storefrontapi/kav/cart');
    vi.advanceTimersByTime(minutes);
    expect(runOut).not.toHaveBeenCalled();
  });

  it.each<[string, number, () => void]>([
    ['a user who chose to stay signed in', 10, () => localStorage.setItem('rememberMe', 'true')],
    ['a client without a connection', 10, () => store.dispatch(settingsToggleOnline(false))],
    ['a device without a network', 10, () => vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)],
    ['a depot without a limit', 0, () => undefined],
  ])('spares %s', (_, timeout, prepare) => {
    request('/storefrontapi/kav/settings');
    signInWith(timeout);
    prepare();
    // Six times the limit of 10 minutes; a limit of 0 counts as none.
    vi.advanceTimersByTime(60 * minutes);
    expect(runOut).not.toHaveBeenCalled();
  });
});
