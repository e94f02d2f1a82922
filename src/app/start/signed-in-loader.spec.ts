import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { DefaultUrlSerializer, Router } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideStore, Store } from '@ngrx/store';
import { EMPTY } from 'rxjs';
import { FeatureStore } from '#app/app.feature-store';
import { authUserLogout } from '#app/core/auth-state/actions';
import { selectAuthUser, selectContactOutlet } from '#app/core/auth-state/selectors';
import { authReducer } from '#app/core/auth-state/reducer';
import { ClearCacheService } from '#app/api/cache/clear-cache-service';
import { LoadFailureService } from '#app/core/load-failure/load-failure-service';
import { Session } from '#app/core/session/session';
import { SignInRefusal } from '#app/core/session/sign-in-refusal';
import { settingsStoreFetched } from '#app/core/settings/actions';
import { settingsReducer } from '#app/core/settings/reducer';
import { isAppOnline } from '#app/core/settings/app-mode';
import { selectOnline } from '#app/core/settings/selectors';
import { modalsReducer } from '#app/ui/modals/store/reducer';
import { shownAlert } from '../../testing/shown-alert';
import { AreaLoads } from './area-loads';
import { LandingPage } from './landing-page';
import { SignedInLoader } from './signed-in-loader';

const userPath = '/storefrontapi/kav/security/user';
const outletPath = '/storefrontapi/kav/outlets/current/out-1';
const outlet = { id: 'out-1', outerId: 'SEM-1001' };
const user = { id: 'u1', userName: 'ann', userType: 'Customer', outlet, contact: { outlet } };
const settled = () => new Promise((done) => setTimeout(done));

describe('SignedInLoader', () => {
  const navigateByUrl = vi.fn(async () => true);
  const loads = { begin: vi.fn(), load: vi.fn(), toOnline: vi.fn() };
  let forgetReplies: ReturnType<typeof vi.fn>;
  let failure: LoadFailureService;
  let http: HttpTestingController;
  let isEnding: boolean;
  let manager: SignedInLoader;
  let store: Store;
  let url: string;

  beforeEach(() => {
    vi.clearAllMocks();
    forgetReplies = vi.fn(async () => undefined);
    isEnding = false;
    url = '/account/sign-in';
    localStorage.setItem('bearer_token', '{"access_token":"T1"}');
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideStore({ auth: authReducer, modals: modalsReducer, settings: settingsReducer }),
        provideEffects(),
        { provide: ClearCacheService, useValue: { deleteCacheByAPIUrl: forgetReplies } },
        { provide: FeatureStore, useValue: { start: async () => undefined } },
        { provide: AreaLoads, useValue: loads },
        {
          provide: Router,
          useValue: {
            events: EMPTY,
            currentNavigation: () => null,
            navigateByUrl,
            get url() {
              return url;
            },
            parseUrl: (address: string) => new DefaultUrlSerializer().parse(address),
          },
        },
        {
          provide: Session,
          useValue: {
            getToken: () => JSON.parse(localStorage['bearer_token']),
            isEnding: () => isEnding,
            isAuthenticated: () => localStorage['bearer_token']?.includes('T1'),
          },
        },
      ],
    });
    failure = TestBed.inject(LoadFailureService);
    http = TestBed.inject(HttpTestingController);
    manager = TestBed.inject(SignedInLoader);
    store = TestBed.inject(Store);
  });

  const answerUser = async (reply: object = { user, homePageUrl: '/home' }) => {
    await settled();
    http.expectOne(userPath).flush(reply);
    await settled();
  };
  const refuse = async (path: string, reason: string, status: number) => {
    http.expectOne(path).flush(reason, { status, statusText: 'Refused' });
    await settled();
    http.expectOne('/storefrontapi/kav/security/sign-out').flush({});
    await settled();
  };
  const answerAll = async () => {
    await answerUser();
    http.expectOne(outletPath).flush({});
    await settled();
    store.dispatch(settingsStoreFetched([{ id: '', settings: {} }]));
    await settled();
  };

  it('selects the outlet before anything is loaded for it, then goes on to the page asked for', async () => {
    url = '/account/sign-in?returnUrl=/orders';
    void manager.loadAfterSignIn();
    await answerUser();
    expect(store.selectSignal(selectAuthUser)()).toEqual(user);
    expect(loads.begin).not.toHaveBeenCalled();

    http.expectOne(outletPath).flush({});
    await settled();
    expect([localStorage['user_type'], localStorage['company_id']]).toEqual(['Customer', 'SEM-1001']);
    await vi.waitFor(() => expect(loads.begin).toHaveBeenCalledWith(user));
    expect(loads.load).not.toHaveBeenCalled();

    store.dispatch(settingsStoreFetched([{ id: '', settings: {} }]));
    await settled();
    expect(loads.load).toHaveBeenCalledWith(user);
    expect(navigateByUrl).toHaveBeenCalledExactlyOnceWith('/orders');
  });

  it('leads the next user home, and not where the session of the last one ended', async () => {
    void manager.loadUser();
    await answerAll();
    url = '/account/sign-in?returnUrl=/payment-process/CO1';
    void manager.loadAfterSignIn();
    await answerUser({ user: { ...user, id: 'u-2' }, homePageUrl: '/home' });
    http.expectOne(outletPath).flush({});
    await settled();
    store.dispatch(settingsStoreFetched([{ id: '', settings: {} }]));
    await vi.waitFor(() => expect(navigateByUrl).toHaveBeenCalledExactlyOnceWith('/home'));
  });

  it('loads nothing for a session that ends with the settings', async () => {
    void manager.loadUser();
    isEnding = true;
    await answerAll();
    expect(loads.load).not.toHaveBeenCalled();
  });

  it.each([
    [
      'the page that came with the token',
      { redirect_url: '/promotions' },
      '?returnUrl=/orders',
      '/promotions',
    ],
    [
      'the home page instead of another host',
      { redirect_url: '//elsewhere.test' },
      '?returnUrl=https://elsewhere.test',
      '/home',
    ],
    [
      'the home page instead of one that signs somebody else in',
      {},
      '?returnUrl=%2Fexternal-authentication%3Ftoken%3Dt',
      '/home',
    ],
  ])('goes to %s', async (_, token, query, page) => {
    localStorage.setItem('bearer_token', JSON.stringify({ access_token: 'T1', ...token }));
    url += query;
    void manager.loadAfterSignIn();
    await answerAll();
    expect(navigateByUrl).toHaveBeenCalledWith(page);
  });

  it('goes home where the page asked for is closed to the user', async () => {
    url += '?returnUrl=/order-summary';
    navigateByUrl.mockResolvedValueOnce(false);
    void manager.loadAfterSignIn();
    await answerAll();
    expect(navigateByUrl.mock.calls).toEqual([['/order-summary'], ['/']]);
  });

  it('reads a new user only when the replies to the last one are gone', async () => {
    let isForgotten = (): void => undefined;
    forgetReplies.mockReturnValue(new Promise<void>((done) => (isForgotten = done)));
    void manager.loadAfterSignIn();
    await settled();
    http.expectNone(userPath);
    isForgotten();
    await answerUser();
  });

  it('takes nobody who signs in for the last user, where the network goes meanwhile', async () => {
    localStorage.setItem(
      'last-user',
      JSON.stringify({ user: { ...user, id: 'last' }, homePageUrl: '/home' }),
    );
    const onLine = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
    void manager.loadAfterSignIn();
    await settled();
    http.expectOne(userPath).error(new ProgressEvent('error'));
    await settled();
    expect(store.selectSignal(selectAuthUser)()).toBeNull();
    expect(failure.hasFailed()).toBe(true);
    onLine.mockRestore();
  });

  it('tells the server of the outlet as soon as there is a network, before anything is asked for it', async () => {
    const onLine = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
    void manager.loadUser();
    await answerUser();
    http.expectOne(outletPath).error(new ProgressEvent('error'));
    await settled();
    expect(failure.hasFailed()).toBe(false);
    onLine.mockRestore();
    window.dispatchEvent(new Event('online'));
    const told = http.expectOne(outletPath);
    await settled();
    expect(loads.toOnline).not.toHaveBeenCalled();
    told.flush({});
    await vi.waitFor(() => expect(loads.toOnline).toHaveBeenCalledOnce());
    window.dispatchEvent(new Event('online'));
    http.expectNone(outletPath);
  });

  it('tells the server no more of an outlet that the user has left before it could hear of it', async () => {
    const onLine = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
    void manager.loadUser();
    await answerUser();
    http.expectOne(outletPath).error(new ProgressEvent('error'));
    await settled();
    onLine.mockRestore();
    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
    window.dispatchEvent(new Event('online'));
    http.expectOne(outletPath).error(new ProgressEvent('error'));
    await manager.loadOutlet();
    vi.advanceTimersByTime(5000);
    http.expectNone(outletPath);
    vi.useRealTimers();
  });

  it('goes on with the depot of the last visit, whose cookies have ended with the browser', async () => {
    localStorage.setItem('fulfillment_center', '{"id":"south","storeId":"store-2"}');
    const write = vi.spyOn(document, 'cookie', 'set');
    void manager.loadUser();
    await answerUser();
    expect(write.mock.calls.map(([cookie]) => cookie.split(';')[0])).toEqual([
      'KAV-Current-Fulfillment-Center=south',
      'KAV-Current-Store=store-2',
    ]);
    write.mockRestore();
  });

  it('brings a user back to the network whose session has run out without it', async () => {
    localStorage.setItem('mode', '{"online":false}');
    void manager.loadAfterSignIn();
    await answerUser();
    expect(isAppOnline()).toBe(true);
    expect(store.selectSignal(selectOnline)()).toBe(true);
  });

  it('offers another try when the user or the outlet does not arrive, as long as the session lasts', async () => {
    void manager.loadUser();
    http.expectOne(userPath).flush(null, { status: 503, statusText: 'Busy' });
    await settled();
    expect(failure.hasFailed()).toBe(true);

    void failure.tryAgain();
    await answerUser();
    expect(failure.hasFailed()).toBe(false);
    http.expectOne(outletPath).flush(null, { status: 503, statusText: 'Busy' });
    await settled();
    expect(failure.hasFailed()).toBe(true);
    store.dispatch(authUserLogout());
    expect(failure.hasFailed()).toBe(false);
  });

  it('stops a user who has moved to the sister product', async () => {
    void manager.loadUser();
    await answerUser({ user: { ...user, contact: { isMigratedUser: true } }, homePageUrl: '/' });
    expect(navigateByUrl).toHaveBeenCalledWith('/ovaro-migration-error-screen');
    expect(store.selectSignal(selectAuthUser)()).toBeNull();
  });

  it.each([
    ['the user arrives', 0],
    ['the outlet is selected', 1],
    ['the store settings arrive', 2],
  ])('goes no further for a user who signs out before %s', async (_, answers) => {
    const steps = [
      () => answerUser(),
      () => http.expectOne(outletPath).flush({}),
      () => store.dispatch(settingsStoreFetched([{ id: '', settings: {} }])),
    ];
    void manager.loadAfterSignIn();
    for (const step of steps.slice(0, answers)) {
      await settled();
      await step();
    }
    await settled();
    store.dispatch(authUserLogout());
    await steps[answers]?.();
    await settled();
    expect(store.selectSignal(selectAuthUser)()).toBeNull();
    expect(loads.load).not.toHaveBeenCalled();
    expect(navigateByUrl).not.toHaveBeenCalled();
    http.verify();
  });

  it('comes to an end when the session does, so that the sign-in page can try again', async () => {
    const run = manager.loadAfterSignIn();
    await answerUser();
    http.expectOne(outletPath).flush({});
    await settled();
    store.dispatch(authUserLogout());
    await expect(run).resolves.toBeUndefined();
  });

  it('opens a new page for another outlet once no kept reply can stand for it', async () => {
    localStorage.setItem('last-user', '{}');
    const openAfresh = vi.spyOn(TestBed.inject(LandingPage), 'openAfresh').mockResolvedValue();
    forgetReplies.mockImplementation(async () => expect(openAfresh).not.toHaveBeenCalled());
    await manager.loadOutlet();
    expect([openAfresh.mock.calls.length, localStorage['last-user']]).toEqual([1, undefined]);
  });

  it.each([
    ['that it had, whatever another device has chosen', { outletId: 'out-1' }, 'out-2', 'out-1', true],
    ['to which the last page was changing', { outletId: 'out-1', next: 'out-2' }, 'out-1', 'out-2', false],
    ['to which the last page has changed', { outletId: 'out-2', left: 'out-1' }, 'out-1', 'out-2', false],
  ])('opens for the outlet %s', async (_, choice, named, own, keepsDepot) => {
    localStorage.setItem('outlet-choice', JSON.stringify(choice));
    localStorage.setItem('fulfillment_center', '{"id":"south","storeId":"store-2"}');
    const replyFor = (id: string) => {
      const contact = { outlet: { id }, outlets: [{ id: 'out-1' }, { id: 'out-2' }] };
      return { user: { ...user, contact }, homePageUrl: '/' };
    };
    void manager.loadUser();
    await answerUser(replyFor(named));
    http.expectOne(`/storefrontapi/kav/outlets/current/${own}`).flush({});
    await settled();
    // The worker would name the other one again.
    expect(forgetReplies).toHaveBeenCalledOnce();
    await answerUser(replyFor(own));
    expect(store.selectSignal(selectContactOutlet)()?.id).toBe(own);
    expect(localStorage['fulfillment_center'] !== undefined).toBe(keepsDepot);
  });

  it('opens for the outlet of the user who signs in, not for that of the last one, whose session has run out', async () => {
    localStorage.setItem('userId', 'u0');
    localStorage.setItem('outlet-choice', '{"outletId":"out-2"}');
    const contact = { outlet, outlets: [outlet, { id: 'out-2' }] };
    void manager.loadAfterSignIn();
    await answerUser({ user: { ...user, contact }, homePageUrl: '/' });
    http.expectOne(outletPath).flush({});
    expect(localStorage['outlet-choice']).toBe('{"outletId":"out-1"}');
  });

  it('takes a useless token away and goes to the sign-in', async () => {
    localStorage.setItem('bearer_token', '{}');
    await manager.loadUser();
    expect(localStorage['bearer_token']).toBeUndefined();
    expect(navigateByUrl).toHaveBeenCalledWith('/account/sign-in');
  });

  const left = { userId: 'u0', products_buffer: '{"pending":[]}' };
  it.each([
    // What a session that ran out has left waits for its owner, until the server has named somebody else.
    [userPath, 403, left],
    [outletPath, 400, { userId: 'u1' }],
  ])('says why the server has nothing for the user: %s', async (path, status, kept) => {
    Object.assign(localStorage, left);
    void manager.loadAfterSignIn();
    await settled();
    if (path === outletPath) await answerUser();
    await refuse(path, 'Missing store mapping', status);
    expect(TestBed.inject(SignInRefusal).reason()).toBe('Missing store mapping');
    const { bearer_token, products_buffer, userId } = localStorage;
    expect({ bearer_token, products_buffer, userId }).toEqual(kept);
    expect(navigateByUrl).toHaveBeenCalledWith('/account/sign-in');
    expect(failure.hasFailed()).toBe(false);
  });

  it('does not leave a user in the dark whom the server refuses for another reason', async () => {
    void manager.loadAfterSignIn();
    await settled();
    await refuse(userPath, 'Blocked', 403);
    expect(shownAlert()).toMatchObject({ type: 'error' });
    expect(navigateByUrl).toHaveBeenCalledWith('/account/sign-in');
  });

  it('says so when the session of a sign-in ends at once', async () => {
    void manager.loadAfterSignIn();
    await settled();
    // The renewal was refused too.
    localStorage.removeItem('bearer_token');
    store.dispatch(authUserLogout());
    http.expectOne(userPath).flush(null, { status: 401, statusText: 'Refused' });
    await settled();
    expect(shownAlert()).toMatchObject({ type: 'error' });
  });

  it('leaves an expired password to its dialog', async () => {
    void manager.loadAfterSignIn();
    await settled();
    http.expectOne(userPath).flush(null, { status: 409, statusText: 'Expired' });
    await settled();
    expect(failure.hasFailed()).toBe(false);
  });
});
