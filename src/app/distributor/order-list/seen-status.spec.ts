/*
 * Logs a user of a given type into a fresh store and reads SeenStatus for him. Two rows prove that
 * a distributor sees the sent order as new; the others are left as they were.
 */
import { TestBed } from '@angular/core/testing';
import { type CurrentUser, UserType } from '#app/api/security/types';
import { authUserLoginSuccess } from '#app/core/auth-state/actions';
import { startStore } from '../../../testing/store-test-bed';
import { SeenStatus } from './seen-status';

const sent = 'sent-to-distributor.distributor.default';

it.each([
  [UserType.Distributor, sent, 'new-order.distributor.default'],
  [UserType.OpcoDistributor, sent, 'new-order.distributor.default'],
  [UserType.Distributor, 'confirmed.distributor.default', 'confirmed.distributor.default'],
  [UserType.SalesRepresentative, sent, sent],
])('tells a %s how an order stands that is %s', (userType, code, seen) => {
  // SeenStatus takes the user type from the store, so the login goes ahead of it.
  const { store } = startStore();
  store.dispatch(authUserLoginSuccess({ user: { userType } as CurrentUser, homePageUrl: '/' }));
  expect(TestBed.inject(SeenStatus).of(code)).toBe(seen);
});
