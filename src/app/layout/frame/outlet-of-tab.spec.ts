import { TestBed } from '@angular/core/testing';
import type { CurrentUser } from '#app/api/security/types';
import { authUserEdit } from '#app/core/auth-state/actions';
import { shownAlert } from '../../../testing/shown-alert';
import { startStore } from '../../../testing/store-test-bed';
import { tellOutletOfOtherTab } from './outlet-of-tab';

const named = (work: string, userId = 'u-1') => JSON.stringify({ userId, work });

it.each([
  ['nothing to a new tab, or where the outlet was chosen', null, 'out-2', undefined],
  ['nothing after a reload', named('out-2'), 'out-2', undefined],
  ['nothing to another user', named('out-1', 'u-2'), 'out-2', undefined],
  ['which outlet another tab has chosen', named('out-1'), 'out-2', 'layout.outlet-of-other-tab'],
  ['which outlet it is after a change there and back', named('none'), 'out-2', 'layout.outlet-of-other-tab'],
  ['nothing of the outlet of another device', named('out-1'), 'out-1', undefined],
])('says %s', (_, last, own, expected) => {
  localStorage.setItem('userId', 'u-1');
  if (last) sessionStorage.setItem('outlet-of-tab', last);
  localStorage.setItem('outlet-choice', JSON.stringify({ outletId: own }));
  const { store } = startStore();
  store.dispatch(authUserEdit({ contact: { outlet: { id: 'out-2', name: 'Bar Two' } } } as CurrentUser));
  TestBed.runInInjectionContext(tellOutletOfOtherTab);
  TestBed.tick();
  expect(shownAlert()?.text).toBe(expected);
  expect(sessionStorage['outlet-of-tab']).toBe(named(own));
});
