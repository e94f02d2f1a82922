/*
 * Drives the cart through a test store and Angular's HTTP test controller, and checks which
 * requests go out, in which order, and how waiting work ends. The first test goes by dispatched
 * actions, the other two call the services directly. Carts in the answers are reduced to an id and
 * one line of beer, so a quantity is enough to tell one state from the next.
 */
import type { RequestMatch } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { finalize, map, NEVER } from 'rxjs';
import type { Cart, LineItem } from '#app/api/carts/types';
import { authUserLogout } from '#app/core/auth-state/actions';
import { settingsFetched } from '#app/core/settings/actions';
import { endLocks, startLocks } from '../../testing/browser-locks';
import { answerReads, cartPath } from '../../testing/changing-cart';
import { settingsWith } from '../../testing/settings-with';
import { startStore } from '../../testing/store-test-bed';
import { CartQueue } from './cart-queue';
import { CartLinesService } from './products-buffer/cart-lines-service';
import { cartFetched, cartInProgress } from './store/actions';
import { ProductsBufferEffects } from './store/buffer-effects';
import { CartChangeEffects } from './store/change-effects';
import { cartSetCoupon } from './store/order-actions';

const cartOf = (quantity: number) =>
  ({ id: 'cart-1', items: [{ productId: 'beer', quantity }] as LineItem[] }) as Cart;

// The quantity 48 has to reach the server as a PUT before the coupon is asked for.
it('sends a coupon after the change before it, whatever is changed while it waits for its turn', async () => {
  startLocks();
  const { http, store } = startStore(provideEffects(ProductsBufferEffects, CartChangeEffects));
  store.dispatch(settingsFetched(settingsWith()));
  store.dispatch(cartFetched(cartOf(24)));
  store.dispatch(cartInProgress({ productId: 'beer', quantity: 48 }));
  store.dispatch(cartSetCoupon('TENOFF'));
  // Requests leave asynchronously, and `expectOne` throws until a matching one is there, so
  // `waitFor` repeats the attempt. Reads of the cart are answered on every attempt with the state
  // the server would have by then.
  const expectNext = (request: RequestMatch, served: Cart) =>
    vi.waitFor(() => {
      answerReads(served);
      return http.expectOne(request);
    });
  const batch = await expectNext({ method: 'PUT', url: `${cartPath}/items` }, cartOf(24));
  batch.flush(cartOf(48));
  // Comes after the coupon was asked for. The next wait looks for the coupon all the same, and no
  // second PUT is answered in between.
  store.dispatch(cartInProgress({ productId: 'beer', quantity: 72 }));
  await expectNext({ url: `${cartPath}/coupons/TENOFF` }, cartOf(48));
  endLocks();
});

// The first code has Greek letters that look like the Latin ones of the second, so the two give
// different URLs.
it('redeems a coupon that a Greek keyboard has written, once the server does not know it', () => {
  const { http } = startStore();
  const answer = (code: string, appliedSuccessfully: boolean) =>
    http
      .expectOne(`${cartPath}/coupons/${encodeURIComponent(code)}`)
      .flush({ ...cartOf(24), coupons: [{ code, appliedSuccessfully }] });
  const shown = vi.fn();
  TestBed.inject(CartLinesService).addCoupon('ΜΕΖΕ10').subscribe(shown);
  answer('ΜΕΖΕ10', false);
  answer('MEZE10', true);
  // The refused answer must not reach the subscriber, who sees just the one for the Latin code.
  expect(shown).toHaveBeenCalledOnce();
});

it('ends for those who have their turn, and for those who wait, when the session ends', () => {
  const { store } = startStore();
  const ended = vi.fn();
  for (const name of ['at work', 'waiting']) {
    // `NEVER` neither emits nor completes, so `finalize` can run here only because something
    // outside ends the turn.
    const turn = TestBed.inject(CartQueue).send(NEVER);
    turn
      .pipe(
        map(() => null),
        finalize(() => ended(name)),
      )
      .subscribe();
  }
  store.dispatch(authUserLogout());
  // Sorted, since it does not matter which of the two ends first.
  expect(ended.mock.calls.flat().sort()).toEqual(['at work', 'waiting']);
});
