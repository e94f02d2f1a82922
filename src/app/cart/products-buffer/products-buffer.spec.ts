import { HttpTestingController, TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import { KavApiCartsService } from '#app/api/carts/client';
import type { Cart, CartLineUpdate, LineItem } from '#app/api/carts/types';
import type { CurrentUser, Outlet } from '#app/api/security/types';
import { authUserEdit, authUserLogout } from '#app/core/auth-state/actions';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../testing/settings-with';
import { shownAlert } from '../../../testing/shown-alert';
import { read, startStore } from '../../../testing/store-test-bed';
import { CartService } from '../cart-service';
import * as cart from '../store/actions';
import { ProductsBufferEffects } from '../store/buffer-effects';
import { CartChangeEffects } from '../store/change-effects';
import { CartReadEffects } from '../store/read-effects';
import {
  selectCart,
  selectCartFetched,
  selectCartHasPendingChanges,
  selectCartPending,
} from '../store/selectors';

const path = '/storefrontapi/kav/cart';
type Quantities = Record<string, number>;

const cartOf = (quantities: Quantities, id = 'cart-1') =>
  ({
    id,
    items: Object.entries(quantities).map(([productId, quantity]) => ({ productId, quantity }) as LineItem),
  }) as Cart;
const quantitiesOf = (lines: Pick<CartLineUpdate, 'productId' | 'quantity'>[]): Quantities =>
  Object.fromEntries(lines.map(({ productId, quantity }) => [productId, quantity]));

describe('products buffer', () => {
  let store: Store;
  let http: HttpTestingController;

  /** A new page of the same browser. */
  function openPage(): void {
    vi.clearAllTimers();
    TestBed.resetTestingModule();
    ({ store, http } = startStore(provideEffects(ProductsBufferEffects, CartChangeEffects, CartReadEffects)));
    store.dispatch(settingsFetched(settingsWith()));
  }

  const shownCart = () => quantitiesOf(read(selectCart).items);
  const stored = () => JSON.parse(localStorage.getItem('products_buffer') ?? 'null');
  const change = (productId: string, quantity: number) =>
    store.dispatch(cart.cartInProgress({ productId, quantity }));
  const wait = (ms: number) => vi.advanceTimersByTime(ms);
  const refuse = (request: TestRequest, status: number) => request.flush(null, { status, statusText: 'No' });

  function readCart(answer: Cart): void {
    store.dispatch(cart.cartPending());
    http.expectOne(path).flush(answer);
  }

  /** Others may have changed the server's cart, so it is read before a batch. */
  const answerRead = (quantities: Quantities) => http.expectOne(path).flush(cartOf(quantities));

  /** While a save may still arrive late, the cart is read again now and then. */
  function answerLooks(quantities: Quantities): void {
    for (let seconds = 0; seconds < 70; seconds++) {
      wait(1000);
      for (const look of http.match(path)) look.flush(cartOf(quantities));
    }
  }

  /** The only request that is on its way: a batch with these lines, for the cart that nobody else has changed. */
  function expectBatch(quantities: Quantities): TestRequest {
    for (const reading of http.match(path)) reading.flush(cartOf({ a: 24, b: 6 }));
    const request = http.expectOne({ method: 'PUT', url: `${path}/items` });
    expect(quantitiesOf(request.request.body)).toEqual(quantities);
    http.verify();
    return request;
  }

  beforeEach(() => {
    vi.useFakeTimers();
    openPage();
    store.dispatch(cart.cartFetched(cartOf({ a: 24, b: 6 })));
  });

  afterEach(() => {
    http.verify();
    vi.useRealTimers();
  });

  it('sends a burst of changes once, half a second after the last one', () => {
    change('a', 48);
    wait(400);
    change('a', 72);
    change('c', 12);
    wait(499);
    http.expectNone(`${path}/items`);
    expect(read(selectCartPending)).toBe(true);
    wait(1);
    expectBatch({ a: 72, b: 6, c: 12 }).flush(cartOf({ a: 72, b: 6, c: 12 }));
    expect(shownCart()).toEqual({ a: 72, b: 6, c: 12 });
    expect(read(selectCartFetched)).toBe(true);
    expect(stored()).toEqual({ pending: [], processing: [], changedItems: [] });
  });

  it('sends what changes meanwhile after the answer, and always shows what the user wants', () => {
    change('a', 48);
    wait(500);
    const first = expectBatch({ a: 48, b: 6 });
    change('b', 0);
    wait(5000);
    http.verify();
    first.flush(cartOf({ a: 48, b: 6 }));
    expect(shownCart()).toEqual({ a: 48 });
    expectBatch({ a: 48 }).flush(cartOf({ a: 48 }));
    expect(shownCart()).toEqual({ a: 48 });
  });

  it.each([503, 0])(
    'keeps changes that fail with status %i, and a later one of the same line wins',
    (status) => {
      const fail = (request: TestRequest) =>
        status ? refuse(request, status) : request.error(new ProgressEvent('error'));
      change('a', 48);
      change('c', 12);
      wait(500);
      fail(expectBatch({ a: 48, b: 6, c: 12 }));
      expect([read(selectCartPending), read(selectCartFetched)]).toEqual([false, true]);
      expect(read(selectCartHasPendingChanges)).toBe(true);
      change('a', 72);
      wait(500);
      fail(expectBatch({ a: 72, b: 6, c: 12 }));
      wait(1000);
      answerRead({ a: 24, b: 6 });
      expectBatch({ a: 72, b: 6, c: 12 }).flush(cartOf({ a: 72, b: 6, c: 12 }));
      expect(read(selectCartHasPendingChanges)).toBe(false);
    },
  );

  it('waits for the network where the user works without it', () => {
    change('a', 48);
    localStorage.setItem('mode', '{"online":false}');
    wait(500);
    expect([read(selectCartPending), read(selectCartFetched)]).toEqual([false, true]);
    localStorage.removeItem('mode');
    wait(1000);
    answerRead({ a: 24, b: 6 });
    expectBatch({ a: 48, b: 6 });
  });

  it('waits longer after each failure, tells the user in the end and goes on trying', () => {
    change('a', 48);
    wait(500);
    for (const pause of [1000, 2000, 4000]) {
      refuse(expectBatch({ a: 48, b: 6 }), 500);
      expect(shownAlert()).toBeNull();
      wait(pause - 1);
      http.verify();
      wait(1);
      answerRead({ a: 24, b: 6 });
    }
    refuse(expectBatch({ a: 48, b: 6 }), 500);
    expect(shownAlert()).toMatchObject({ type: 'error', key: 'cart.errors.changes-waiting' });
    wait(8000);
    answerRead({ a: 24, b: 6 });
    expectBatch({ a: 48, b: 6 }).flush(cartOf({ a: 48, b: 6 }));
    expect(shownAlert()).toBeNull();
  });

  it('rests with the session, but not for a token that only could not be renewed in time', () => {
    localStorage.setItem('bearer_token', '{}');
    change('a', 48);
    wait(500);
    refuse(expectBatch({ a: 48, b: 6 }), 401);
    wait(1000);
    answerRead({ a: 24, b: 6 });
    localStorage.removeItem('bearer_token');
    refuse(expectBatch({ a: 48, b: 6 }), 401);
    wait(60_000);
  });

  it.each([503, 400, 403])('lets no order leave without changes that fail with status %i', (status) => {
    const order = () =>
      TestBed.inject(CartService).afterPendingChanges(
        TestBed.inject(KavApiCartsService).createOrder({ body: {} }),
      );
    const refused = vi.fn();
    change('a', 48);
    order().subscribe({ error: refused });
    refuse(expectBatch({ a: 48, b: 6 }), status);
    http.expectNone(`${path}/order`);
    expect(refused).toHaveBeenCalledOnce();

    order().subscribe();
    if (status === 503) expectBatch({ a: 48, b: 6 }).flush(cartOf({ a: 48, b: 6 }));
    else http.expectOne(path).flush(cartOf({ a: 24, b: 6 }));
    http.expectOne(`${path}/order`);
  });

  it.each([{}, null])('puts nothing back that has been ordered, answered with %j', (answer) => {
    const order = TestBed.inject(KavApiCartsService).createOrder({ body: {} });
    TestBed.inject(CartService)
      .afterPendingChanges(order)
      .subscribe({ error: () => undefined });
    const request = http.expectOne(`${path}/order`);
    if (answer) request.flush(answer);
    else request.error(new ProgressEvent('error'));
    change('c', 12);
    wait(500);
    http.expectOne(path).flush(cartOf({}));
    expectBatch({ c: 12 });
  });

  it('drops what the server refuses, so that it does not hold up later changes', () => {
    change('x', 1);
    wait(500);
    const refused = expectBatch({ a: 24, b: 6, x: 1 });
    change('a', 48);
    refuse(refused, 400);
    expect(shownAlert()?.key).toBe('shared.errors.request-failed');
    http.expectOne(path).flush(cartOf({ a: 24, b: 6 }));
    expectBatch({ a: 48, b: 6 }).flush(cartOf({ a: 48, b: 6 }));
    expect(shownAlert()?.key).toBe('shared.errors.request-failed');
    change('x', 1);
    expect(shownAlert()).toBeNull();
  });

  it('keeps the changes of a cart that it may not read, and does not ask for it without a pause', () => {
    change('a', 48);
    wait(500);
    refuse(http.expectOne(path), 403);
    wait(999);
    http.verify();
    wait(1);
    answerRead({ a: 24, b: 6 });
    expectBatch({ a: 48, b: 6 });
  });

  it('sends changes without an answer again after a reload, once', () => {
    change('a', 48);
    wait(500);
    expectBatch({ a: 48, b: 6 });
    change('a', 72);
    change('c', 12);
    openPage();
    readCart(cartOf({ a: 24, b: 6 }));
    TestBed.inject(CartService).manageProductsBuffer();
    wait(500);
    expectBatch({ a: 72, b: 6, c: 12 }).flush(cartOf({ a: 72, b: 6, c: 12 }));
    // The first one comes in last.
    wait(3000);
    answerRead({ a: 48, b: 6 });
    expect(shownCart()).toEqual({ a: 72, b: 6 });
    wait(500);
    answerRead({ a: 48, b: 6 });
    expectBatch({ a: 72, b: 6, c: 12 }).flush(cartOf({ a: 72, b: 6, c: 12 }));
    answerLooks({ a: 72, b: 6, c: 12 });
  });

  it('never replaces a cart that it has not read, and keeps what an earlier page has left', () => {
    localStorage.setItem('products_buffer', '{"pending":[{"productId":"a","quantity":48}],"processing":[]}');
    openPage();
    store.dispatch(cart.cartPending());
    const reading = http.expectOne(path);
    change('c', 12);
    wait(2000);
    http.verify();
    reading.flush(cartOf({ a: 24, b: 6 }));
    expectBatch({ a: 48, b: 6, c: 12 }).flush(cartOf({ a: 48, b: 6, c: 12 }));
    TestBed.inject(CartService).manageProductsBuffer();
    wait(60_000);
  });

  it('reads the cart itself when that has failed before', () => {
    openPage();
    change('c', 12);
    wait(500);
    refuse(http.expectOne(path), 503);
    expect([read(selectCartPending), read(selectCartFetched)]).toEqual([false, false]);
    wait(1000);
    http.expectOne(path).flush(cartOf({ a: 24 }));
    expectBatch({ a: 24, c: 12 }).flush(cartOf({ a: 24, c: 12 }));
    expect(shownCart()).toEqual({ a: 24, c: 12 });
  });

  it('never sends the lines of the last store to another one, whose cart could not be read', () => {
    store.dispatch(cart.cartPending());
    refuse(http.expectOne(path), 503);
    store.dispatch(cart.cartErrorClear());
    change('y', 2);
    wait(500);
    refuse(http.expectOne(path), 503);
    wait(1000);
    http.expectOne(path).flush(cartOf({ z: 1 }, 'cart-2'));
    wait(500);
    expectBatch({ y: 2, z: 1 }).flush(cartOf({ y: 2, z: 1 }, 'cart-2'));
  });

  it('deletes nothing that a colleague or another tab has added', () => {
    change('a', 48);
    wait(500);
    answerRead({ a: 24, b: 6, x: 1 });
    const first = expectBatch({ a: 48, b: 6, x: 1 });
    change('b', 0);
    first.flush(cartOf({ a: 48, b: 6, x: 1 }));
    // Follows the answer at once.
    http.expectNone(path);
    const second = expectBatch({ a: 48, x: 1 });
    change('a', 72);
    localStorage.setItem('kav-cart-change', '99');
    second.flush(cartOf({ a: 48, x: 1 }));
    answerRead({ a: 48, x: 1, y: 2 });
    expectBatch({ a: 72, x: 1, y: 2 }).flush(cartOf({ a: 72, x: 1, y: 2 }));
    change('a', 96);
    wait(500);
    answerRead({ a: 72, x: 1, y: 2, z: 3 });
    expectBatch({ a: 96, x: 1, y: 2, z: 3 });
  });

  it('sends nothing to the cart of an outlet that was chosen in another tab', () => {
    const cartOfOutlet = (outletId: string, quantities: Quantities) => ({
      ...cartOf(quantities, `cart of ${outletId}`),
      outletId,
    });
    readCart(cartOfOutlet('out-1', { a: 24 }));
    localStorage.setItem('kav-cart-change', '99');
    change('a', 48);
    wait(500);
    http.expectOne(path).flush(cartOfOutlet('out-2', { z: 1 }));
    expect(shownAlert()?.key).toBe('shared.errors.request-failed');
    expect(shownCart()).toEqual({ z: 1 });
    wait(50_000);
  });

  it('leaves an emptied cart empty, whatever was under way', () => {
    change('a', 48);
    wait(500);
    const late = expectBatch({ a: 48, b: 6 });
    change('c', 12);
    store.dispatch(cart.cartClearWithApiRequest());
    wait(60_000 - 1);
    // The server may still be busy with the batch; it must not finish it after it has emptied the cart.
    http.verify();
    late.flush(cartOf({ a: 48, b: 6 }));
    http.expectOne({ method: 'DELETE', url: `${path}/items` }).flush(cartOf({}));
    expect(shownCart()).toEqual({});
    expect(stored().pending).toEqual([]);
    wait(50_000);
    change('d', 1);
    wait(500);
    answerRead({});
    expectBatch({ d: 1 }).flush(cartOf({ d: 1 }));
  });

  it('sends nothing for a user who has left, nor for the next one', () => {
    change('a', 48);
    localStorage.removeItem('products_buffer');
    store.dispatch(authUserLogout());
    wait(60_000);
    expect(stored()).toBeNull();
    TestBed.inject(CartService).manageProductsBuffer();
    wait(60_000);
  });

  it('shows nothing of the last outlet when another tab has turned to the next one', () => {
    const choose = (id: string) =>
      store.dispatch(authUserEdit({ id: 'u', contact: { outlet: { id } as Outlet } } as CurrentUser));
    choose('out-1');
    expect(shownCart()).toEqual({ a: 24, b: 6 });
    choose('out-2');
    expect(shownCart()).toEqual({});
  });

  it('keeps changes from the cart of another store, and takes along what was changed for that one', () => {
    const cartOfStore = (storeId: string, quantities: Quantities) => ({
      ...cartOf(quantities, `cart of ${storeId}`),
      storeId,
    });
    readCart(cartOfStore('store-1', { a: 24, b: 6 }));
    change('a', 48);
    wait(500);
    refuse(expectBatch({ a: 48, b: 6 }), 503);
    document.cookie = 'KAV-Current-Store=store-2';
    change('y', 2);
    wait(500);
    http.expectOne(path).flush(cartOfStore('store-2', { z: 1 }));
    expect(shownAlert()?.key).toBe('shared.errors.request-failed');
    expectBatch({ y: 2, z: 1 }).flush(cartOfStore('store-2', { y: 2, z: 1 }));
  });

  it('keeps what an earlier page has left for one store from the cart of another one', () => {
    const madeFor = { storeId: 'store-1' };
    const left = { pending: [{ productId: 'a', quantity: 48, madeFor }], processing: [] };
    localStorage.setItem('products_buffer', JSON.stringify(left));
    openPage();
    readCart({ ...cartOf({ z: 1 }), storeId: 'store-2' });
    TestBed.inject(CartService).manageProductsBuffer();
    wait(500);
    http.expectOne(path).flush({ ...cartOf({ z: 1 }), storeId: 'store-2' });
    expect(shownAlert()?.key).toBe('shared.errors.request-failed');
    expect(stored().pending).toEqual([]);
  });

  it('never sends what another tab has replaced', () => {
    change('a', 48);
    wait(500);
    refuse(expectBatch({ a: 48, b: 6 }), 503);
    // The other tab has changed the line again, and its change has arrived.
    localStorage.setItem('products_buffer', '{"pending":[],"processing":[]}');
    localStorage.setItem('kav-cart-change', '99');
    wait(1000);
    http.expectOne(path).flush(cartOf({ a: 72, b: 6 }));
    expect(shownCart()).toEqual({ a: 72, b: 6 });
    answerLooks({ a: 72, b: 6 });
  });

  it('brings changes to the cart of their outlet before the server turns to another one', () => {
    change('a', 48);
    TestBed.inject(CartService).switchOutlet('out-2').subscribe();
    expectBatch({ a: 48, b: 6 }).flush(cartOf({ a: 48, b: 6 }));
    wait(100);
    const switching = http.expectOne('/storefrontapi/kav/outlets/current/out-2');
    change('c', 12);
    switching.flush({});
    expect(shownAlert()?.key).toBe('shared.errors.request-failed');
    wait(60_000);
  });

  it('keeps the order in which the cart was changed', () => {
    change('a', 48);
    store.dispatch(cart.cartItemsAdd([{ productId: 'c', quantity: 12 }]));
    change('b', 0);
    wait(500);
    expectBatch({ a: 48, b: 6 }).flush(cartOf({ a: 48, b: 6 }));
    const addition = { method: 'POST', url: `${path}/items?isConsignment=false` };
    http.expectOne(addition).flush(cartOf({ a: 48, b: 6, c: 12 }));
    expectBatch({ a: 48, c: 12 }).flush(cartOf({ a: 48, c: 12 }));
    expect(shownCart()).toEqual({ a: 48, c: 12 });
  });

  it('sends the quantities of a promotion at once, together with those that wait', () => {
    change('a', 48);
    TestBed.inject(CartService).processProducts([{ productId: 'c', quantity: 12 }], true);
    const request = http.expectOne({ method: 'PUT', url: `${path}/items?isConsignment=true` });
    expect(quantitiesOf(request.request.body)).toEqual({ a: 48, b: 6, c: 12 });
    request.flush(cartOf({ a: 48, b: 6, c: 12 }));
    wait(60_000);
  });

  it('removes all lines but the chosen ones, without undoing what has just changed', () => {
    change('a', 48);
    change('b', 12);
    TestBed.inject(CartService).removeSelectedItemsCart([{ productId: 'b', quantity: 6 }]);
    expectBatch({ b: 12 });
  });
});
