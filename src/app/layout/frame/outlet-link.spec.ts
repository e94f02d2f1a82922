import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import type { CurrentUser } from '#app/api/security/types';
import { authUserEdit } from '#app/core/auth-state/actions';
import { UserDataLoader } from '#app/core/session/user-data-loader';
import { startStore } from '../../../testing/store-test-bed';
import { followOutletLink } from './outlet-link';

const [barOne, barTwo] = [{ id: 'out-1' }, { id: 'out-2' }];
const page = '/order-suggestions/12';

it.each([
  ['another outlet of the user', 'out-2', ['out-2'], `${page}?outletId=out-2`],
  ['the present outlet', 'out-1', [], page],
  ['a foreign outlet', 'out-9', [], page],
])('changes to %s before it shows its suggestions', async (_, outletId, changes, url) => {
  const loadOutlet = vi.fn();
  const { store, http } = startStore(provideRouter([{ path: '**', children: [] }]), {
    provide: UserDataLoader,
    useValue: { loadOutlet },
  });
  const contact = { outlet: barOne, outlets: [barOne, barTwo] };
  store.dispatch(authUserEdit({ id: 'u-1', userType: 'Customer', contact } as CurrentUser));
  const router = TestBed.inject(Router);
  await router.navigateByUrl(`${page}?outletId=${outletId}`);

  TestBed.runInInjectionContext(followOutletLink);
  TestBed.tick();
  const requests = http.match(({ method }) => method === 'GET');
  for (const request of requests) request.flush({});
  expect(requests.map(({ request }) => request.url.split('/').at(-1))).toEqual(changes);
  expect(loadOutlet.mock.calls.map(([, outlet]) => outlet.id)).toEqual(changes);
  await vi.waitFor(() => expect(router.url).toBe(url));
});
