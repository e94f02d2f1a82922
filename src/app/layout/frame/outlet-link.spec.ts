import { ApplicationRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import type { CurrentUser } from '#app/api/security/types';
import { authUserEdit } from '#app/core/auth-state/actions';
import { UserDataLoader } from '#app/core/session/user-data-loader';
import { startStore } from '../../../testing/store-test-bed';
import { followOutletLink } from './outlet-link';

const [barOne, barTwo] = [{ id: 'out-1' }, { id: 'out-2' }];
const page = '/order-suggestions/12';

function start(loadOutlet: () => void) {
  const { store, http } = startStore(provideRouter([{ path: '**', children: [] }]), {
    provide: UserDataLoader,
    useValue: { loadOutlet },
  });
  const useOutlet = (outlet: { id: string }) => {
    const contact = { outlet, outlets: [barOne, barTwo] };
    store.dispatch(authUserEdit({ id: 'u-1', userType: 'Customer', contact } as CurrentUser));
    TestBed.tick();
  };
  return { http, useOutlet, router: TestBed.inject(Router) };
}

it.each([
  ['another outlet of the user', 'out-2', ['out-2'], `${page}?outletId=out-2`],
  ['the present outlet', 'out-1', [], page],
  ['a foreign outlet', 'out-9', [], page],
])('changes to %s before it shows its suggestions', async (_, outletId, changes, url) => {
  const loadOutlet = vi.fn();
  const { http, router, useOutlet } = start(loadOutlet);
  useOutlet(barOne);
  await router.navigateByUrl(`${page}?outletId=${outletId}`);

  TestBed.runInInjectionContext(followOutletLink);
  TestBed.tick();
  const requests = http.match(({ method }) => method === 'GET');
  for (const request of requests) request.flush({});
  expect(requests.map(({ request }) => request.url.split('/').at(-1))).toEqual(changes);
  expect(loadOutlet).toHaveBeenCalledTimes(changes.length);
  await vi.waitFor(() => expect(router.url).toBe(url));
});

it('follows a link inside the client too, and leaves its address to the load that leads back to it', async () => {
  const { http, router, useOutlet } = start(() => useOutlet(barTwo));
  localStorage.setItem('current_outlet_sem_id', 'pinned by an earlier link');
  useOutlet(barOne);
  await router.navigateByUrl('/home');
  TestBed.runInInjectionContext(followOutletLink);
  TestBed.tick();
  await router.navigateByUrl(`${page}?outletId=out-2`);
  TestBed.tick();
  http.expectOne(({ url }) => url.endsWith('/outlets/current/out-2')).flush({});
  await TestBed.inject(ApplicationRef).whenStable();
  expect(router.url).toBe(`${page}?outletId=out-2`);
  expect(localStorage.getItem('current_outlet_sem_id')).toBeNull();

  await router.navigateByUrl(page);
  useOutlet(barOne);
  await router.navigateByUrl(`${page}?outletId=out-2`);
  TestBed.tick();
  http.expectOne(({ url }) => url.endsWith('/outlets/current/out-2'));
});
