import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { provideStore, Store } from '@ngrx/store';
import { selectAuthUser } from '#app/core/auth-state/selectors';
import { authReducer } from '#app/core/auth-state/reducer';
import { LoadFailureService } from '#app/core/load-failure/load-failure-service';
import { Session } from '#app/core/session/session';
import { settingsStoreError, settingsStoreFetched } from '#app/core/settings/actions';
import { settingsReducer } from '#app/core/settings/reducer';
import { DataManager } from './data-manager';

const userPath = '/storefrontapi/kav/security/user';
const user = { id: 'u1', userType: 'Customer', outlet: { id: 'out-1', outerId: 'SEM-1001' } };
const settled = () => new Promise((done) => setTimeout(done));

describe('DataManager', () => {
  const navigateByUrl = vi.fn(async () => true);
  let failure: LoadFailureService;
  let http: HttpTestingController;
  let manager: DataManager;
  let store: Store;

  beforeEach(() => {
    navigateByUrl.mockClear();
    localStorage.clear();
    localStorage.setItem('bearer_token', '{"access_token":"T1"}');
    TestBed.configureTestingModule({
      providers: [
        DataManager,
        provideHttpClient(),
        provideHttpClientTesting(),
        provideStore({ auth: authReducer, settings: settingsReducer }),
        provideEffects(),
        { provide: Router, useValue: { navigateByUrl } },
        {
          provide: Session,
          useValue: { isAuthenticated: () => localStorage['bearer_token']?.includes('T1') },
        },
      ],
    });
    failure = TestBed.inject(LoadFailureService);
    http = TestBed.inject(HttpTestingController);
    manager = TestBed.inject(DataManager);
    store = TestBed.inject(Store);
  });

  it('loads the user, then the store settings, then goes to the home page when asked', async () => {
    const loading = manager.initWorker(true);
    http.expectOne(userPath).flush({ user, homePageUrl: '/distributor' });
    await settled();
    expect(store.selectSignal(selectAuthUser)()).toEqual(user);
    expect([localStorage['user_type'], localStorage['company_id']]).toEqual(['Customer', 'SEM-1001']);
    expect(navigateByUrl).not.toHaveBeenCalled();
    store.dispatch(settingsStoreFetched([{ id: '', settings: {} }]));
    await loading;
    expect(navigateByUrl).toHaveBeenCalledWith('/distributor');
  });

  it('offers another try when the user or the store settings do not arrive', async () => {
    void manager.initWorker();
    http.expectOne(userPath).flush(null, { status: 503, statusText: 'Busy' });
    await settled();
    expect(failure.hasFailed()).toBe(true);

    failure.tryAgain();
    http.expectOne(userPath).flush({ user, homePageUrl: '/' });
    await settled();
    expect(failure.hasFailed()).toBe(false);
    store.dispatch(settingsStoreError());
    await settled();
    expect(failure.hasFailed()).toBe(true);
  });

  it('stops a user who has moved to the sister product', async () => {
    const loading = manager.initWorker();
    http
      .expectOne(userPath)
      .flush({ user: { ...user, contact: { isMigratedUser: true } }, homePageUrl: '/' });
    await loading;
    expect(navigateByUrl).toHaveBeenCalledWith('/ovaro-migration-error-screen');
    expect(store.selectSignal(selectAuthUser)()).toBeNull();
  });

  it.each(['refused', 'useless'])('takes a %s token away and goes to the sign-in', async (token) => {
    if (token === 'useless') localStorage.setItem('bearer_token', '{}');
    const loading = manager.initWorker();
    if (token === 'refused') http.expectOne(userPath).flush(null, { status: 403, statusText: 'Forbidden' });
    await loading;
    expect(localStorage['bearer_token']).toBeUndefined();
    expect(navigateByUrl).toHaveBeenCalledWith('/account/sign-in');
    expect(failure.hasFailed()).toBe(false);
  });
});
