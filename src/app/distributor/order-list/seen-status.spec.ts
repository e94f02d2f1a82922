import { TestBed } from '@angular/core/testing';
import { provideMockStore } from '@ngrx/store/testing';
import { UserType } from '#app/api/security/types';
import { selectUserType } from '#app/core/auth-state/selectors';
import { SeenStatus } from './seen-status';

const sent = 'sent-to-distributor.distributor.default';

it.each([
  [UserType.Distributor, sent, 'new-order.distributor.default'],
  [UserType.Distributor, 'confirmed.distributor.default', 'confirmed.distributor.default'],
  [UserType.SalesRepresentative, sent, sent],
])('tells a %s how an order stands that is %s', (value, code, seen) => {
  TestBed.configureTestingModule({
    providers: [provideMockStore({ selectors: [{ selector: selectUserType, value }] })],
  });
  expect(TestBed.inject(SeenStatus).of(code)).toBe(seen);
});
