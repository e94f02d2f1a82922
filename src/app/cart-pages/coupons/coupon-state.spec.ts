/*
 * Tests CouponState against a store that carts are fed into by hand. The receive helper plays the
 * server by dispatching a fetched cart, sent lists the payloads of recorded actions, and the
 * state's signals and form control are then compared.
 */
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import type { Cart, LineItem } from '#app/api/carts/types';
import { cartFetched } from '#app/cart/index';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched } from '#app/core/settings/actions';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { CouponState } from './coupon-state';

const applied = (code: string) => [{ code, appliedSuccessfully: true }];
const refused = (code: string) => [{ code, appliedSuccessfully: false }];

/**
 * The settings go in before CouponState is created, because it reads EnableViewAllCoupons once, on
 * construction. The spy still lets actions through to the store.
 */
function start(...features: FeatureName[]) {
  const { store, http } = startStore(CouponState);
  store.dispatch(settingsFetched(settingsWith(...features)));
  const state = TestBed.inject(CouponState);
  const dispatch = vi.spyOn(TestBed.inject(Store), 'dispatch');
  return {
    http,
    state,
    // The cart has a line, since a cart with neither lines nor coupon empties the field. The tick
    // runs the effects behind toObservable; without it the state would not have followed the new
    // cart yet.
    receive: (coupons: Cart['coupons'], total = 0) => {
      const items = [{ id: 'l-1', quantity: 1 } as LineItem];
      store.dispatch(cartFetched({ id: 'cart-1', items, coupons, total } as Cart));
      TestBed.tick();
    },
    sent: (name = 'CART_SET_COUPON') => {
      const actions = dispatch.mock.calls.map(
        ([action]) => action as unknown as { payload: unknown; type: string },
      );
      return actions.filter(({ type }) => type === name).map(({ payload }) => payload);
    },
  };
}

it('sends a code without blanks, and nothing that would change the path of the request', () => {
  const { receive, sent, state } = start();
  receive([]);
  // The first three are unusable once trimmed. The last one loses its blanks and has its digits
  // turned into Latin ones.
  for (const code of ['  ', '.', ' .. ', ' SUMMER٢٥ ']) {
    state.couponValue.setValue(code);
    state.apply();
  }
  expect(sent()).toEqual(['SUMMER25']);
});

it('shows what the cart says of a coupon, and keeps a code that is being typed', () => {
  const { receive, state } = start();
  // No cart has arrived yet, so a coupon cannot be ruled out.
  expect(state.isPresent()).toBe(true);
  receive([]);
  state.couponValue.setValue('SUM');
  receive([]);
  expect([state.couponValue.value, state.isPresent()]).toEqual(['SUM', false]);
  receive(refused('SUMMER'));
  expect([state.couponValue.value, state.isRefused(), state.couponValue.invalid]).toEqual([
    'SUMMER',
    true,
    true,
  ]);
  receive(applied('SUMMER'));
  expect([state.appliedCode(), state.isRefused(), state.couponValue.invalid]).toEqual([
    'SUMMER',
    false,
    false,
  ]);
});

it('takes a coupon away at once, and shows one that the server has kept', () => {
  const { receive, state, sent } = start();
  receive(applied('SUMMER'));
  state.clear();
  expect([sent('CART_DELETE_COUPON').length, state.appliedCode(), state.couponValue.value]).toEqual([
    1,
    undefined,
    '',
  ]);
  // Any newly read cart resets the removal mark, so the same coupon shows again.
  receive(applied('SUMMER'));
  expect(state.appliedCode()).toBe('SUMMER');
});

it('keeps the code that takes the place of a refused one while the cart is read again', () => {
  const { receive, state } = start();
  receive(refused('SUMER'));
  state.couponValue.setValue('SUMMER');
  // The code in the cart is the same as before, so nothing is emitted and the correction stays.
  // Another code, as below, does overwrite the field.
  receive(refused('SUMER'));
  expect(state.couponValue.value).toBe('SUMMER');
  receive(refused('ELSEWHERE'));
  expect(state.couponValue.value).toBe('ELSEWHERE');
  state.clear();
  // Lets the observable see the removed code as undefined. Without this step the same code would
  // come back as an unchanged value, and the field would stay empty.
  TestBed.tick();
  expect(state.couponValue.value).toBe('');
  // The server has not removed it.
  receive(refused('ELSEWHERE'));
  expect(state.couponValue.value).toBe('ELSEWHERE');
});

it('looks for a coupon to offer once the cart is known, and again when its total is another', () => {
  const { http, receive, state } = start(FeatureName.EnableViewAllCoupons);
  // Matching also takes the requests off the open list, so each call counts just those made since
  // the last one.
  const searches = () => http.match(({ url }) => url.endsWith('marketing/coupons')).length;
  TestBed.tick();
  expect([state.isKnown(), searches()]).toEqual([false, 0]);
  receive([], 100);
  // An equal total does not change the computed value, so no second search starts.
  receive([], 100);
  expect(searches()).toBe(1);
  receive([], 200);
  expect(searches()).toBe(1);
});

it('explains a refusal to the panel that has sent the code, once', () => {
  const { receive, state } = start(FeatureName.EnableViewAllCoupons);
  const toggle = vi.spyOn(TestBed.inject(ModalService), 'toggleModal');
  const explained = () =>
    toggle.mock.calls.filter(([id, isOpened]) => id === ModalId.voucherModal && isOpened).length;
  // Nothing was sent from here, so this refusal opens no dialog.
  receive(refused('ELSEWHERE'));
  expect(explained()).toBe(0);
  receive([]);
  state.couponValue.setValue('summer');
  state.apply();
  // The cart that answers an earlier change.
  receive([]);
  // The answer differs from the sent code in letter case and still counts as its reply. It also
  // clears the remembered code, which keeps the next cart from opening the dialog again.
  receive(refused('SUMMER'));
  receive(refused('SUMMER'));
  expect(explained()).toBe(1);
});
