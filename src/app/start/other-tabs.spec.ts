import { TestBed } from '@angular/core/testing';
import type { CurrentUser } from '#app/api/security/types';
import { authUserEdit } from '#app/core/auth-state/actions';
import { UserDataLoader } from '#app/core/session/user-data-loader';
import { startStore } from '../../testing/store-test-bed';
import { LandingPage } from './landing-page';
import { followOtherTabs } from './other-tabs';

it.each([
  ['keeps its page', 'out-1', 0],
  ['opens afresh', 'out-2', 1],
])('a tab for out-1 %s where all work for %s by the time it has opened', (_, own, expected) => {
  localStorage.setItem('outlet-choice', JSON.stringify({ outletId: own }));
  const openAfresh = vi.fn();
  const { store } = startStore(
    { provide: LandingPage, useValue: { openAfresh } },
    { provide: UserDataLoader, useValue: {} },
  );
  store.dispatch(authUserEdit({ contact: { outlet: { id: 'out-1' } } } as CurrentUser));
  TestBed.runInInjectionContext(followOtherTabs);
  expect(openAfresh).toHaveBeenCalledTimes(expected);
});
