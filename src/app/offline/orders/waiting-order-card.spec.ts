/*
 * Renders a waiting order of an outlet other than the current one and reads off the buttons. The
 * user is at out-1 and may also choose out-2, so an order for out-2 can still go later, while
 * out-3 is out of reach.
 */
import { TestBed } from '@angular/core/testing';
import type { WaitingOrder } from '#app/cart/index';
import type { CurrentUser } from '#app/api/security/types';
import { authUserEdit } from '#app/core/auth-state/actions';
import { startStore } from '../../../testing/store-test-bed';
import { WaitingOrderCard } from './waiting-order-card';

it.each([
  ['another outlet of its user waits for that', 'out-2', []],
  ['an outlet that its user has lost can be discarded', 'out-3', ['forget']],
])('an order for %s', (_, outletId, expected) => {
  const { store } = startStore();
  const outlets = [{ id: 'out-1' }, { id: 'out-2' }];
  store.dispatch(authUserEdit({ id: 'u-1', contact: { outlet: outlets[0], outlets } } as CurrentUser));
  const fixture = TestBed.createComponent(WaitingOrderCard);
  fixture.componentRef.setInput('order', { id: 'o-1', outletId, lines: [] as WaitingOrder['lines'] });
  fixture.detectChanges();
  const buttons = [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')];
  // A button is known by the last part of its translation key.
  expect(buttons.map(({ textContent }) => textContent.trim().split('.').at(-1))).toEqual(expected);
});
