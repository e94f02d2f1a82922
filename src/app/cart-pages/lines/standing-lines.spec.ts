/*
 * Leads `StandingLines` through a series of carts and compares what is shown after each. A
 * writable signal plays the cart, and `hold` puts in the next one and reads the result as texts
 * such as '1 ale', so that order and quantity are checked together. The reading matters: a linked
 * signal computes only when read, and a cart nobody read leaves no places behind.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { Cart, LineItem } from '#app/api/carts/types';
import { cartAddPendingChanges, cartClearWithApiRequest, cartFetched } from '#app/cart/index';
import { startStore } from '../../../testing/store-test-bed';
import { CART_VIEW, type CartViewName } from '../checks/cart-checks';
import { StandingLines } from './standing-lines';

/**
 * The id is the product's unless given; another id makes a new line of the same product.
 */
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
  // Gives ale, beer and cider their places. Without it the next cart would be the first one seen,
  // and its order would count.
  shown();
  return { hold, lines, shown, store };
}

it.each<CartViewName>(['page', 'sidebar'])(
  'keeps what was counted down to 0 in its place on the %s, also once it is ordered again',
  (view) => {
    const { hold, lines } = start(view);
    const expected = ['1 ale', '0 beer', '1 cider', '1 stout'];
    // Beer stands at 0 before the cart without it arrives, so it keeps its place. Stout comes
    // first in that cart but is new, so it goes below.
    lines.countDown(line('beer'));
    expect(hold(line('stout'), line('ale'), line('cider'))).toEqual(expected);
    const again = [line('beer', 2, 'new'), line('stout'), line('ale'), line('cider')];
    // Beer is back under another id and still takes its old place, where '0 beer' becomes '2
    // beer'.
    expect(hold(...again)).toEqual(expected.map((one) => one.replace('0', '2')));
    // It was ordered again before its removal had arrived.
    again[0] = line('beer', 2, 'newer');
    expect(hold(...again)).toEqual(expected.map((one) => one.replace('0', '2')));
    // Taken out by somebody else, or by the bin.
    expect(hold(...again.slice(1))).toEqual(expected.filter((one) => one !== '0 beer'));
  },
);

it('puts on top beside the catalogue what was chosen there, and below what comes with it', () => {
  const { hold, shown, store } = start('sidebar');
  const goods = [line('ale'), line('beer'), line('cider')];
  const chosen = { productId: 'stout', quantity: 10, storeId: 'depot' };
  store.dispatch(cartAddPendingChanges({ pending: [chosen], processing: [], changedItems: [] }));
  // A new line is compared with what was wanted in the state before it. This read stores the
  // pending stout there; otherwise the line that comes next would not be known as chosen here.
  shown();
  const gift = { ...line('stout', 1, 'gift'), isGift: true };
  const colleagues = line('cola');
  // Stout with 10 was chosen here and goes on top. Cola was not and goes below the old lines, and
  // the gift ends last although the cart names it first.
  expect(hold(gift, colleagues, line('stout', 10), ...goods)).toEqual([
    '10 stout',
    '1 ale',
    '1 beer',
    '1 cider',
    '1 cola',
    '1 stout',
  ]);
});

it('shows no more of it when the whole cart goes', () => {
  const { hold, lines, shown, store } = start('page');
  lines.countDown(line('beer'));
  expect(hold(line('ale'))).toEqual(['1 ale', '0 beer']);
  // Beer at 0 would outlast an empty cart of the same id. That it goes shows that the list starts
  // afresh, as it does when the cart id is no longer the one before.
  store.dispatch(cartClearWithApiRequest());
  expect(hold()).toEqual([]);
  expect(shown()).toEqual([]);
});
