/*
 * Checks what becomes of unsent changes when the server answers with a different cart: one of
 * another store, outlet or depot. Each test makes changes, lets fake time pass and then serves the
 * other cart to the read that comes before a save. What was changed for the new cart goes out with
 * its lines, while changes made for the former one are dropped with a message. Carts are told
 * apart by their id, storeId or outletId.
 */
import type { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import type { Store } from '@ngrx/store';
import {
  answerReads,
  cartOf,
  cartPath,
  change,
  expectBatch,
  openCartPage,
  type Quantities,
  readCart,
  refuse,
  shownCart,
  storedChanges,
  wait,
} from '../../../testing/changing-cart';
import { depotInForce } from '../../../testing/depot-in-force';
import { shownAlert } from '../../../testing/shown-alert';
import { depotChosen } from '#app/depots/index';
import { CartService } from '../cart-service';
import { cartErrorClear, cartFetched, cartPending } from '../store/actions';

describe('changes of the cart, where another one takes its place', () => {
  let store: Store;
  let http: HttpTestingController;

  beforeEach(() => {
    vi.useFakeTimers();
    // Time is faked before the page opens, so that the timers of the buffer obey wait().
    ({ store, http } = openCartPage());
    store.dispatch(cartFetched(cartOf({ a: 24, b: 6 })));
  });

  afterEach(() => {
    // Fails on a request that nobody expected. A test that ends in a long wait thereby proves that
    // nothing more was sent.
    http.verify();
    vi.useRealTimers();
  });

  it('never sends the lines of the last store to another one, whose cart could not be read', () => {
    store.dispatch(cartPending());
    refuse(http.expectOne(cartPath), 503);
    // The slice may still hold a and b from the cart before, so a batch built from it would carry
    // them into cart-2.
    store.dispatch(cartErrorClear());
    change('y', 2);
    wait(500);
    refuse(http.expectOne(cartPath), 503);
    // The first retry comes a second after the failed read. This time the read brings cart-2, and
    // y joins z there.
    wait(1000);
    http.expectOne(cartPath).flush(cartOf({ z: 1 }, { id: 'cart-2' }));
    wait(500);
    expectBatch({ y: 2, z: 1 }).flush(cartOf({ y: 2, z: 1 }, { id: 'cart-2' }));
  });

  it('sends nothing to the cart of an outlet that was chosen in another tab', () => {
    const cartOfOutlet = (outletId: string, quantities: Quantities) =>
      cartOf(quantities, { id: `cart of ${outletId}`, outletId });
    readCart(cartOfOutlet('out-1', { a: 24 }));
    // Written as another tab would do it. The batch then reads the cart again and finds that of
    // out-2, which does not take the change of a.
    localStorage.setItem('kav-cart-change', '99');
    change('a', 48);
    wait(500);
    http.expectOne(cartPath).flush(cartOfOutlet('out-2', { z: 1 }));
    expect(shownAlert()?.key).toBe('shared.errors.request-failed');
    expect(shownCart()).toEqual({ z: 1 });
    wait(50_000);
  });

  it('keeps changes from the cart of another store, and takes along what was changed for that one', () => {
    const cartOfStore = (storeId: string, quantities: Quantities) =>
      cartOf(quantities, { id: `cart of ${storeId}`, storeId });
    readCart(cartOfStore('store-1', { a: 24, b: 6 }));
    change('a', 48);
    wait(500);
    // The failed batch puts a: 48 back among the waiting changes, still marked as made for
    // store-1.
    refuse(expectBatch({ a: 48, b: 6 }), 503);
    document.cookie = 'KAV-Current-Store=store-2';
    store.dispatch(depotInForce('south', 'store-2'));
    change('y', 2);
    wait(500);
    http.expectOne(cartPath).flush(cartOfStore('store-2', { z: 1 }));
    expect(shownAlert()?.key).toBe('shared.errors.request-failed');
    // Both changes were waiting, but a belongs to store-1 and is dropped with the message. y was
    // made after the switch and goes out beside z.
    expectBatch({ y: 2, z: 1 }).flush(cartOfStore('store-2', { y: 2, z: 1 }));
  });

  // One press on plus is a step of 1, whatever number the screen shows. Where the new cart holds
  // 70, it makes 71; where the line is lacking, it counts from 0 and makes 1.
  it.each<[string, Quantities, Quantities]>([
    ['holds', { a: 70, z: 1 }, { a: 71, z: 1 }],
    ['lacks', { z: 1 }, { a: 1, z: 1 }],
  ])(
    'counts a step on from what the cart of a depot just chosen %s, not from the last one',
    (_, held, after) => {
      const cartOfStore = (storeId: string, quantities: Quantities) =>
        cartOf(quantities, { id: `cart of ${storeId}`, storeId });
      readCart(cartOfStore('store-1', { a: 9 }));
      document.cookie = 'KAV-Current-Store=store-2';
      for (const action of [depotInForce('south', 'store-2'), depotChosen('south', true)])
        store.dispatch(action);
      const { a: shown = 0 } = shownCart();
      change('a', shown + 1);
      http.expectOne(cartPath).flush(cartOfStore('store-2', held));
      wait(500);
      answerReads(cartOfStore('store-2', held));
      expectBatch(after).flush(cartOfStore('store-2', after));
    },
  );

  it('keeps what an earlier page has left for one store from the cart of another one', () => {
    const madeFor = { storeId: 'store-1' };
    // What a page leaves in storage names the store it was made for, which is how a later page can
    // tell that it does not fit.
    const left = { pending: [{ productId: 'a', quantity: 48, madeFor }], processing: [] };
    localStorage.setItem('products_buffer', JSON.stringify(left));
    // The page is opened anew after the storage is filled, in place of the one from beforeEach.
    ({ store, http } = openCartPage());
    readCart(cartOf({ z: 1 }, { storeId: 'store-2' }));
    TestBed.inject(CartService).manageProductsBuffer();
    wait(500);
    http.expectOne(cartPath).flush(cartOf({ z: 1 }, { storeId: 'store-2' }));
    expect(shownAlert()?.key).toBe('shared.errors.request-failed');
    // The change is dropped for good rather than kept until store-1 comes back.
    expect(storedChanges().pending).toEqual([]);
  });

  it('brings changes to the cart of their outlet before the server turns to another one', () => {
    change('a', 48);
    TestBed.inject(CartService).switchOutlet('out-2').subscribe();
    // The switch does not wait out the half second: the change goes at once, and the outlet is
    // asked for after the answer.
    expectBatch({ a: 48, b: 6 }).flush(cartOf({ a: 48, b: 6 }));
    wait(100);
    const switching = http.expectOne('/storefrontapi/kav/outlets/current/out-2');
    // Made while the server is turning to out-2, this change belongs to neither cart for certain.
    // It is dropped with a message once the switch is answered.
    change('c', 12);
    switching.flush({});
    expect(shownAlert()?.key).toBe('shared.errors.request-failed');
    wait(60_000);
  });
});
