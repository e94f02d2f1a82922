/*
 * Follows a push token from the phone to the server: a user signs in, the plug-in or a page event
 * delivers a token, and the request that saves it is caught and answered. The effect runs against
 * a real store and router, so signing in, signing out and visiting pages are what set it going.
 * Time is real here, and the helpers wait a few milliseconds for the effect to catch up.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideStore, Store } from '@ngrx/store';
import type { CurrentUser } from '#app/api/security/types';
import { authUserLoginSuccess, authUserLogout } from '#app/core/auth-state/actions';
import { authReducer } from '#app/core/auth-state/reducer';
import { NativeShell, type PushNotifications } from '#app/core/device/native-shell';
import { settingsReducer } from '#app/core/settings/reducer';
import { NextUser } from '../session/next-user';
import { PushTokenEffects } from './effects';

/** Its listeners stay until they are removed, as in the phone. */
class PlugIn implements PushNotifications {
  permission = 'granted';
  registrations = 0;
  private listeners: ((answer: { value: string; error: string }) => void)[] = [];

  /**
   * The answer stays "prompt", so whether registration goes ahead hangs on what the request for
   * permission returns.
   */
  checkPermissions = async () => ({ receive: 'prompt' });
  requestPermissions = async () => ({ receive: this.permission });
  register = async () => void this.registrations++;
  removeAllListeners = async () => void (this.listeners = []);
  /**
   * Listeners for other events are dropped, so send reaches just those that wait for a token.
   */
  addListener = async (event: string, listener: (answer: { value: string; error: string }) => void) =>
    void (event === 'registration' && this.listeners.push(listener));

  send(value: string): void {
    for (const listener of this.listeners) listener({ value, error: '' });
  }
}

describe('push token', () => {
  const path = '/storefrontapi/kav/customer/SaveDeviceToken';
  let http: HttpTestingController;
  let store: Store;

  // Outlasts the zero delay that the effect puts after a change of user, and the promises of the
  // plug-in.
  const settled = () => new Promise((done) => setTimeout(done, 5));
  const signIn = (id: string) => {
    TestBed.inject(NextUser).takeOver({ id, userName: id });
    store.dispatch(authUserLoginSuccess({ user: { id } as CurrentUser, homePageUrl: '/' }));
    return settled();
  };
  const visit = async (page: string) => {
    await TestBed.inject(Router).navigateByUrl(page);
    return settled();
  };
  // Without an argument the shell is still provided, only with no plug-in in it. The effect needs
  // a shell to do anything at all.
  const start = (pushNotifications?: PushNotifications) => {
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideRouter([{ path: '**', children: [] }]),
        provideStore({ auth: authReducer, settings: settingsReducer }),
        provideEffects(PushTokenEffects),
        { provide: NativeShell, useValue: { pushNotifications } },
      ],
    });
    http = TestBed.inject(HttpTestingController);
    store = TestBed.inject(Store);
  };
  const save = (body: object) => {
    const request = http.expectOne(path);
    expect(request.request.body).toEqual(body);
    // The success makes the effect keep the trimmed token, which stops the same one from being
    // sent again.
    request.flush({});
  };
  // Fails a test that leaves a request unanswered, so an unexpected save can't go unnoticed.
  afterEach(() => http.verify());

  it('is saved once for the user who is signed in, and never for the one before', async () => {
    const plugIn = new PlugIn();
    start(plugIn);
    await signIn('u-1');
    // The server gets the token with its spaces, while the kept copy and the comparison use the
    // trimmed one.
    plugIn.send(' t-1 ');
    save({ userId: 'u-1', token: ' t-1 ' });
    plugIn.send(' t-1 ');
    http.expectNone(path);
    expect(localStorage.getItem('fcm_token')).toBe('t-1');

    store.dispatch(authUserLogout());
    // The sign-out takes effect after the zero delay; before that the token would still be saved
    // for the first user.
    await settled();
    plugIn.send('t-2');
    http.expectNone(path);
    await signIn('u-2');
    // The same token must go out again for the second user, which works only if the copy kept for
    // the first is gone by now.
    plugIn.send('t-1');
    save({ userId: 'u-2', token: 't-1' });
  });

  it('is tried again after a failure', async () => {
    const plugIn = new PlugIn();
    start(plugIn);
    await signIn('u-1');
    plugIn.send('t-1');
    // The failure is swallowed within the single save, so the stream of tokens lives on, and
    // nothing is kept that would hold back the next try.
    http.expectOne(path).flush(null, { status: 503, statusText: 'Busy' });
    plugIn.send('t-1');
    save({ userId: 'u-1', token: 't-1' });
  });

  it('is not asked for without the permission, until a visit of home finds that it was given', async () => {
    const plugIn = new PlugIn();
    plugIn.permission = 'denied';
    start(plugIn);
    await signIn('u-1');
    expect(plugIn.registrations).toBe(0);

    plugIn.permission = 'granted';
    await visit('/home');
    expect(plugIn.registrations).toBe(1);
    plugIn.send('t-1');
    save({ userId: 'u-1', token: 't-1' });
    // Leaving home matters: the effect notices a change from another page to home, not a second
    // visit in a row. This time a token is kept, so no new registration follows.
    await visit('/cart');
    await visit('/home');
    expect(plugIn.registrations).toBe(1);
  });

  it('comes as an event of the page in apps without the plug-in, which may answer at once', async () => {
    // The event fires during the call itself, so a listener added only after the call would miss
    // the token.
    const registerPushToken = () =>
      document.dispatchEvent(new CustomEvent('pushTokenEvent', { detail: 't-1' }));
    vi.stubGlobal('mobile', { registerPushToken });
    start();
    await settled();
    // Nobody is signed in yet, so there is no user to save a token for.
    http.expectNone(path);
    await signIn('u-1');
    save({ userId: 'u-1', token: 't-1' });
    vi.unstubAllGlobals();
  });
});
