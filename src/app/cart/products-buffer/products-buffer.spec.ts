/*
 * Checks the whole way of a quantity change: from the press, through the pause and the queue, to
 * the save and back into the slice. The tests drive a cart page with fake time, answer its
 * requests by hand and look at the requests, the shown cart, the messages and the stored changes.
 * The stored changes matter as much as the slice, for the buffer reads them anew each time and
 * other tabs and later pages share them. A save carries the full list of lines, so most expected
 * batches also name lines that nobody touched.
 */
import type { HttpTestingController, TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import type { Store } from '@ngrx/store';
import { KavApiCartsService } from '#app/api/carts/client';
import { authUserLogout } from '#app/core/auth-state/actions';
import {
  answerReads,
  cartOf,
  cartPath,
  change,
  expectBatch,
  openCartPage,
  type Quantities,
  quantitiesOf,
  readCart,
  refuse,
  shownCart,
  storedChanges,
  wait,
} from '../../../testing/changing-cart';
import { shownAlert } from '../../../testing/shown-alert';
import { read } from '../../../testing/store-test-bed';
import { CartService } from '../cart-service';
import * as cart from '../store/actions';
import { selectCartFetched, selectCartHasPendingChanges, selectCartPending } from '../store/selectors';

describe('products buffer', () => {
  let store: Store;
  let http: HttpTestingController;

  /** While a save may still arrive late, the cart is read again now and then. */
  function answerLooks(quantities: Quantities): void {
    // Time passes in steps of a second, so that a read is answered soon after it is asked for and
    // none is open when the test ends.
    for (let seconds = 0; seconds < 70; seconds++) {
      wait(1000);
      answerReads(cartOf(quantities));
    }
  }

  beforeEach(() => {
    vi.useFakeTimers();
    // The page opens under fake time, and its first cart is the base for the batches: 24 of a and
    // 6 of b.
    ({ store, http } = openCartPage());
    store.dispatch(cart.cartFetched(cartOf({ a: 24, b: 6 })));
  });

  afterEach(() => {
    http.verify();
    vi.useRealTimers();
  });

  it('sends a burst of changes once, half a second after the last one', () => {
    change('a', 48);
    wait(400);
    // Starts the pause afresh. The batch is due at 400 + 500 = 900 ms, not at 500, and carries 72
    // as the one quantity of a.
    change('a', 72);
    change('c', 12);
    wait(499);
    http.expectNone(`${cartPath}/items`);
    expect(read(selectCartPending)).toBe(true);
    wait(1);
    expectBatch({ a: 72, b: 6, c: 12 }).flush(cartOf({ a: 72, b: 6, c: 12 }));
    expect(shownCart()).toEqual({ a: 72, b: 6, c: 12 });
    expect(read(selectCartFetched)).toBe(true);
    // Once the slice has the cart, the list of changed items is emptied too, not just the two
    // lists of unsent ones.
    expect(storedChanges()).toEqual({ pending: [], processing: [], changedItems: [] });
  });

  it('sends what changes meanwhile after the answer, and always shows what the user wants', () => {
    change('a', 48);
    wait(500);
    const first = expectBatch({ a: 48, b: 6 });
    change('b', 0);
    // Ten times the usual pause, and still no request: the removal of b waits in the queue until
    // the first batch is answered.
    wait(5000);
    http.verify();
    first.flush(cartOf({ a: 48, b: 6 }));
    // The answer still holds b, but it is kept from the slice while a change waits. Otherwise the
    // removed line would come back for a moment.
    expect(shownCart()).toEqual({ a: 48 });
    expectBatch({ a: 48 }, { a: 48, b: 6 }).flush(cartOf({ a: 48 }));
    expect(shownCart()).toEqual({ a: 48 });
  });

  it.each([503, 0])(
    'keeps changes that fail with status %i, and a later one of the same line wins',
    (status) => {
      // Status 0 stands for a request that ends without an answer, as with a broken connection.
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
      // The change of a has set the count of failures back to zero, so this pause is one second
      // again and not two.
      wait(1000);
      expectBatch({ a: 72, b: 6, c: 12 }).flush(cartOf({ a: 72, b: 6, c: 12 }));
      expect(read(selectCartHasPendingChanges)).toBe(false);
    },
  );

  it('waits for the network where the user works without it', () => {
    change('a', 48);
    // Set after the change but before the pause is over, so the mode is looked up when the batch
    // is due.
    localStorage.setItem('mode', '{"online":false}');
    wait(500);
    expect([read(selectCartPending), read(selectCartFetched)]).toEqual([false, true]);
    wait(60_000);
    // More tries than the quiet ones have come to nothing by now, but no message is due to someone
    // who chose to work without the network.
    expect(shownAlert()).toBeNull();
    localStorage.removeItem('mode');
    // Pauses double from one second but stop at 30, so a try falls within this time however long
    // the mode was off.
    wait(30_000);
    expectBatch({ a: 48, b: 6 });
  });

  it('waits longer after each failure, tells the user in the end and goes on trying', () => {
    change('a', 48);
    wait(500);
    // Each pause is twice the one before. The check one millisecond early shows that no try comes
    // sooner.
    for (const pause of [1000, 2000, 4000]) {
      refuse(expectBatch({ a: 48, b: 6 }), 500);
      expect(shownAlert()).toBeNull();
      wait(pause - 1);
      http.verify();
      wait(1);
    }
    refuse(expectBatch({ a: 48, b: 6 }), 500);
    // Three failures pass in silence and the fourth brings the message. The tries go on with the
    // next pause of 8 seconds.
    expect(shownAlert()).toMatchObject({ type: 'error', key: 'cart.errors.changes-waiting' });
    wait(8000);
    expectBatch({ a: 48, b: 6 }).flush(cartOf({ a: 48, b: 6 }));
    expect(shownAlert()).toBeNull();
  });

  it('waits no longer once the device has a network again', () => {
    change('a', 48);
    wait(500);
    for (const pause of [1000, 2000, 4000, 8000]) {
      expectBatch({ a: 48, b: 6 }).error(new ProgressEvent('error'));
      wait(pause);
    }
    expectBatch({ a: 48, b: 6 }).error(new ProgressEvent('error'));
    // After five failures the pause would be 16 seconds. The event sends at once and sets the
    // count back, so the next failure waits a single second.
    window.dispatchEvent(new Event('online'));
    expectBatch({ a: 48, b: 6 }).error(new ProgressEvent('error'));
    wait(1000);
    expectBatch({ a: 48, b: 6 }).flush(cartOf({ a: 48, b: 6 }));
  });

  it('rests with the session, but not for a token that only could not be renewed in time', () => {
    localStorage.setItem('bearer_token', '{}');
    change('a', 48);
    wait(500);
    // With a token still stored, a 401 counts as a passing failure and is tried again after a
    // second.
    refuse(expectBatch({ a: 48, b: 6 }), 401);
    wait(1000);
    answerReads(cartOf({ a: 24, b: 6 }));
    localStorage.removeItem('bearer_token');
    // Without the token the same status means that the session is over. No retry is planned, and
    // the long wait proves it.
    refuse(expectBatch({ a: 48, b: 6 }), 401);
    wait(60_000);
  });

  it('asks for nothing at the sign-in page, though a save may still arrive', () => {
    change('a', 48);
    wait(500);
    // An unanswered save may have reached the server or may still do so, which is why the cart
    // would be looked at again later. Signing out has to end that.
    expectBatch({ a: 48, b: 6 }).error(new ProgressEvent('error'));
    wait(1000);
    expectBatch({ a: 48, b: 6 }).flush(cartOf({ a: 48, b: 6 }));
    store.dispatch(authUserLogout());
    wait(60_000);
  });

  it.each([503, 400, 403])('lets no order leave without changes that fail with status %i', (status) => {
    const order = () =>
      TestBed.inject(CartService).afterPendingChanges(
        TestBed.inject(KavApiCartsService).createOrder({ body: {} }),
      );
    const refused = vi.fn();
    change('a', 48);
    // The order does not wait for the pause: it sends the waiting change at once and goes out
    // itself after that has succeeded.
    order().subscribe({ error: refused });
    refuse(expectBatch({ a: 48, b: 6 }), status);
    http.expectNone(`${cartPath}/order`);
    expect(refused).toHaveBeenCalledOnce();

    order().subscribe();
    // A 503 keeps the change, so the second order sends it again first. After 400 or 403 it has
    // been dropped, the cart is merely read, and the order can leave.
    if (status === 503) expectBatch({ a: 48, b: 6 }).flush(cartOf({ a: 48, b: 6 }));
    else answerReads(cartOf({ a: 24, b: 6 }));
    http.expectOne(`${cartPath}/order`);
  });

  // Null stands for an order whose answer was lost. It may have been placed all the same, so both
  // cases are treated alike.
  it.each([{}, null])('puts nothing back that has been ordered, answered with %j', (answer) => {
    const order = TestBed.inject(KavApiCartsService).createOrder({ body: {} });
    TestBed.inject(CartService)
      .afterPendingChanges(order)
      .subscribe({ error: () => undefined });
    const request = http.expectOne(`${cartPath}/order`);
    if (answer) request.flush(answer);
    else request.error(new ProgressEvent('error'));
    change('c', 12);
    wait(500);
    // a and b were ordered, so the next batch holds c alone instead of bringing them back.
    expectBatch({ c: 12 }, {});
  });

  it('drops what the server refuses, so that it does not hold up later changes', () => {
    change('x', 1);
    wait(500);
    const refused = expectBatch({ a: 24, b: 6, x: 1 });
    change('a', 48);
    // Only what was in the refused batch is dropped. The change of a was made meanwhile and goes
    // out at once, without x.
    refuse(refused, 400);
    expect(shownAlert()?.key).toBe('shared.errors.request-failed');
    expectBatch({ a: 48, b: 6 }).flush(cartOf({ a: 48, b: 6 }));
    // The success of the later batch does not take the message away, since x is still not in the
    // cart. The next change by the user does.
    expect(shownAlert()?.key).toBe('shared.errors.request-failed');
    change('x', 1);
    expect(shownAlert()).toBeNull();
  });

  it('keeps the changes of a cart that it may not read, and does not ask for it without a pause', () => {
    change('a', 48);
    wait(500);
    // Refusing the read says nothing against the change itself. So a 403 here leads to a retry
    // after a second, while a refused save drops its lines.
    refuse(http.expectOne(cartPath), 403);
    wait(999);
    http.verify();
    wait(1);
    expectBatch({ a: 48, b: 6 });
  });

  it('sends changes without an answer again after a reload, once', () => {
    localStorage.setItem('bearer_token', '{}');
    change('a', 48);
    wait(500);
    // Left open: the page goes away without knowing whether 48 has arrived.
    expectBatch({ a: 48, b: 6 });
    change('a', 72);
    change('c', 12);
    // The new page finds 48 as under way and 72 as waiting. The later one counts, so a single
    // batch with 72 goes out.
    ({ store, http } = openCartPage());
    readCart(cartOf({ a: 24, b: 6 }));
    TestBed.inject(CartService).manageProductsBuffer();
    wait(500);
    expectBatch({ a: 72, b: 6, c: 12 }).flush(cartOf({ a: 72, b: 6, c: 12 }));
    // The first one comes in last.
    wait(3000);
    // The server's cart now shows 48 again and no c, as the old batch has overwritten the newer
    // one. The buffer notices this at its next look and puts both changes back after the usual
    // pause.
    answerReads(cartOf({ a: 48, b: 6 }));
    expect(shownCart()).toEqual({ a: 72, b: 6 });
    wait(500);
    expectBatch({ a: 72, b: 6, c: 12 }, { a: 48, b: 6 }).flush(cartOf({ a: 72, b: 6, c: 12 }));
    answerLooks({ a: 72, b: 6, c: 12 });
  });

  it('never replaces a cart that it has not read, and keeps what an earlier page has left', () => {
    localStorage.setItem('products_buffer', '{"pending":[{"productId":"a","quantity":48}],"processing":[]}');
    ({ store, http } = openCartPage());
    store.dispatch(cart.cartPending());
    const reading = http.expectOne(cartPath);
    // The pause runs out while the cart is still being read. The batch waits for that read and
    // does not start one of its own.
    change('c', 12);
    wait(2000);
    http.verify();
    reading.flush(cartOf({ a: 24, b: 6 }));
    expectBatch({ a: 48, b: 6, c: 12 }).flush(cartOf({ a: 48, b: 6, c: 12 }));
    // Everything has arrived, so this call has nothing to go on with and must not plan another
    // batch.
    TestBed.inject(CartService).manageProductsBuffer();
    wait(60_000);
  });

  it('reads the cart itself when that has failed before', () => {
    ({ store, http } = openCartPage());
    // No cart was ever read on this page, so the buffer has to fetch one before it can build the
    // list of lines.
    change('c', 12);
    wait(500);
    refuse(http.expectOne(cartPath), 503);
    expect([read(selectCartPending), read(selectCartFetched)]).toEqual([false, false]);
    wait(1000);
    expectBatch({ a: 24, c: 12 }, { a: 24 }).flush(cartOf({ a: 24, c: 12 }));
    expect(shownCart()).toEqual({ a: 24, c: 12 });
  });

  it('deletes nothing that a colleague or another tab has added', () => {
    change('a', 48);
    wait(500);
    // x was added by somebody else after the page was shown. It has to be in the list, for a line
    // left out would be deleted.
    const first = expectBatch({ a: 48, b: 6, x: 1 }, { a: 24, b: 6, x: 1 });
    change('b', 0);
    first.flush(cartOf({ a: 48, b: 6, x: 1 }));
    const second = expectBatch({ a: 48, x: 1 }, { a: 48, b: 6, x: 1 });
    change('a', 72);
    // The mark of another tab shows that the last answer is no longer the newest cart. It is read
    // again, and y is found and kept.
    localStorage.setItem('kav-cart-change', '99');
    second.flush(cartOf({ a: 48, x: 1 }));
    expectBatch({ a: 72, x: 1, y: 2 }, { a: 48, x: 1, y: 2 }).flush(cartOf({ a: 72, x: 1, y: 2 }));
    change('a', 96);
    wait(500);
    expectBatch({ a: 96, x: 1, y: 2, z: 3 }, { a: 72, x: 1, y: 2, z: 3 });
  });

  it('leaves an emptied cart empty, whatever was under way', () => {
    change('a', 48);
    wait(500);
    const late = expectBatch({ a: 48, b: 6 });
    // Waits behind the open batch when the cart is emptied, and must be dropped rather than sent
    // afterwards.
    change('c', 12);
    store.dispatch(cart.cartClearWithApiRequest());
    wait(60_000 - 1);
    // The server may still be busy with the batch; it must not finish it after it has emptied the cart.
    http.verify();
    late.flush(cartOf({ a: 48, b: 6 }));
    answerReads(cartOf({ a: 48, b: 6 }));
    http.expectOne({ method: 'DELETE', url: `${cartPath}/items` }).flush(cartOf({}));
    expect(shownCart()).toEqual({});
    expect(storedChanges().pending).toEqual([]);
    wait(50_000);
    change('d', 1);
    wait(500);
    // The batch holds d alone, so neither the late answer nor the dropped change has left a trace.
    expectBatch({ d: 1 }, {}).flush(cartOf({ d: 1 }));
  });

  it('sends nothing for a user who has left, nor for the next one', () => {
    change('a', 48);
    // The storage is cleared before the logout. Were the buffer to write its state back while
    // stopping, the next user would inherit the change.
    localStorage.removeItem('products_buffer');
    store.dispatch(authUserLogout());
    wait(60_000);
    expect(storedChanges()).toBeNull();
    TestBed.inject(CartService).manageProductsBuffer();
    wait(60_000);
  });

  it('never sends what another tab has replaced', () => {
    change('a', 48);
    wait(500);
    // The failure puts the change back into storage and plans a retry, so the timer is running
    // when the other tab steps in.
    refuse(expectBatch({ a: 48, b: 6 }), 503);
    // The other tab has changed the line again, and its change has arrived.
    localStorage.setItem('products_buffer', '{"pending":[],"processing":[]}');
    localStorage.setItem('kav-cart-change', '99');
    // The retry finds nothing unsent but still reads the cart, as the earlier save has not been
    // confirmed. What it reads goes to the slice and no save follows.
    wait(1000);
    answerReads(cartOf({ a: 72, b: 6 }));
    expect(shownCart()).toEqual({ a: 72, b: 6 });
    answerLooks({ a: 72, b: 6 });
  });

  it('keeps the order in which the cart was changed', () => {
    change('a', 48);
    // Adding an item sends the waiting change of a at once, so that the addition comes after it.
    store.dispatch(cart.cartItemsAdd([{ productId: 'c', quantity: 12 }]));
    const first = expectBatch({ a: 48, b: 6 });
    // Made after the addition was asked for, so it must reach the server as the third request,
    // though its own pause ends sooner.
    change('b', 0);
    wait(500);
    first.flush(cartOf({ a: 48, b: 6 }));
    const addition = { method: 'POST', url: `${cartPath}/items?isConsignment=false` };
    answerReads(cartOf({ a: 48, b: 6 }));
    http.expectOne(addition).flush(cartOf({ a: 48, b: 6, c: 12 }));
    expectBatch({ a: 48, c: 12 }, { a: 48, b: 6, c: 12 }).flush(cartOf({ a: 48, c: 12 }));
    expect(shownCart()).toEqual({ a: 48, c: 12 });
  });

  it('sends the quantities of a promotion at once, together with those that wait', () => {
    change('a', 48);
    // The flag goes into the address of the whole save, and the waiting change of a travels in the
    // same request.
    TestBed.inject(CartService).processProducts([{ productId: 'c', quantity: 12 }], true);
    answerReads(cartOf({ a: 24, b: 6 }));
    const request = http.expectOne({ method: 'PUT', url: `${cartPath}/items?isConsignment=true` });
    expect(quantitiesOf(request.request.body)).toEqual({ a: 48, b: 6, c: 12 });
    request.flush(cartOf({ a: 48, b: 6, c: 12 }));
    // The pause begun by the change of a must not bring a second batch later.
    wait(60_000);
  });

  it('removes all lines but the chosen ones, without undoing what has just changed', () => {
    change('a', 48);
    change('b', 12);
    // The chosen line comes with the quantity 6 from before the change. b stays with 12, while a
    // is removed together with its waiting change.
    TestBed.inject(CartService).removeSelectedItemsCart([{ productId: 'b', quantity: 6 }]);
    expectBatch({ b: 12 });
  });
});
