import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { Cart, LineItem } from '#app/api/carts/types';
import { cartClearWithApiRequest, cartFetched } from '#app/cart/index';
import { startStore } from '../../../testing/store-test-bed';
import { CART_VIEW, type CartViewName } from '../checks/cart-checks';
import { StandingLines } from './standing-lines';

const line = (productId: string, quantity = 1, id = productId) => ({ id, productId, quantity }) as LineItem;

function start(view: CartViewName) {
  const { store } = startStore({ provide: CART_VIEW, useValue: view });
  store.dispatch(
    cartFetched({ id: 'cart', outletId: 'bar', storeId: 'depot', items: [] as LineItem[] } as Cart),
  );
  const cart = signal([line('ale'), line('beer'), line('cider')]);
  const lines = TestBed.runInInjectionContext(() => new StandingLines(cart));
  const shown = () => lines.shown().map(({ productId, quantity }) => `${quantity} ${productId}`);
  const hold = (...now: LineItem[]) => {
    cart.set(now);
    return shown();
  };
  shown();
  return { hold, lines, shown, store };
}

it.each<[CartViewName, string[]]>([
  ['page', ['1 ale', '0 beer', '1 cider', '1 stout']],
  ['sidebar', ['1 stout', '1 ale', '0 beer', '1 cider']],
])(
  'keeps what was counted down to 0 in its place on the %s, also once it is ordered again',
  (view, expected) => {
    const { hold, lines } = start(view);
    lines.countDown(line('beer'));
    expect(hold(line('stout'), line('ale'), line('cider'))).toEqual(expected);
    const again = [line('beer', 2, 'new'), line('stout'), line('ale'), line('cider')];
    expect(hold(...again)).toEqual(expected.map((one) => one.replace('0', '2')));
    // It was ordered again before its removal had arrived.
    again[0] = line('beer', 2, 'newer');
    expect(hold(...again)).toEqual(expected.map((one) => one.replace('0', '2')));
    // Taken out by somebody else, or by the bin.
    expect(hold(...again.slice(1))).toEqual(expected.filter((one) => one !== '0 beer'));
  },
);

it('shows no more of it when the whole basket goes', () => {
  const { hold, lines, shown, store } = start('page');
  lines.countDown(line('beer'));
  expect(hold(line('ale'))).toEqual(['1 ale', '0 beer']);
  store.dispatch(cartClearWithApiRequest());
  expect(hold()).toEqual([]);
  expect(shown()).toEqual([]);
});
