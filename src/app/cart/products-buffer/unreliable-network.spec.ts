import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import type { Cart, CartLineUpdate, LineItem } from '#app/api/carts/types';
import { settingsFetched } from '#app/core/settings/actions';
import { randomFrom } from '../../../testing/cart-walk/environment';
import { settingsWith } from '../../../testing/settings-with';
import { read, startStore } from '../../../testing/store-test-bed';
import { CartService } from '../cart-service';
import { cartInProgress, cartPending } from '../store/actions';
import { ProductsBufferEffects } from '../store/buffer-effects';
import { CartReadEffects } from '../store/read-effects';
import { selectCart, selectCartHasPendingChanges } from '../store/selectors';

/** Quantities by product, as texts that can be compared. */
const listed = (lines: Iterable<[string, number]>) => [...lines].map((line) => line.join(':')).sort();

describe('cart with an unreliable network', () => {
  let store: Store;
  let http: HttpTestingController;
  let served: Map<string, number>;

  /** A new page of the same browser. It goes on with what the last one has left. */
  function openPage(): void {
    vi.clearAllTimers();
    TestBed.resetTestingModule();
    ({ store, http } = startStore(provideEffects(ProductsBufferEffects, CartReadEffects)));
    store.dispatch(settingsFetched(settingsWith()));
    store.dispatch(cartPending());
    TestBed.inject(CartService).manageProductsBuffer();
  }

  /** Answers what is on its way, or fails before or after the server has done it. */
  function answer(chance: number): number {
    const requests = http.match(() => true);
    for (const request of requests) {
      // The answer before it may have made it needless.
      if (request.cancelled) continue;
      const body = request.request.body as CartLineUpdate[] | null;
      if (body && chance > 0.2) served = new Map(body.map((line) => [line.productId, line.quantity]));
      const items = [...served].map(([productId, quantity]) => ({ productId, quantity }) as LineItem);
      if (chance > 0.4) request.flush({ id: 'cart-1', items } as Cart);
      else request.error(new ProgressEvent('error'));
    }
    return requests.length;
  }

  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it.each(Array.from({ length: 25 }, (_, index) => index + 1))('ends as the user wants it (%i)', (seed) => {
    const random = randomFrom(seed);
    served = new Map([
      ['a', 901],
      ['b', 902],
    ]);
    const wanted = new Map(served);
    openPage();
    for (let step = 1; step < 60; step++) {
      const chance = random();
      // What a product holds shows with the cart.
      const isKnown = read(selectCart).id !== '';
      if (chance < 0.5 && isKnown) {
        const productId = 'abcd'.charAt(random() * 4);
        const quantity = random() < 0.2 ? 0 : step;
        wanted.set(productId, quantity);
        store.dispatch(cartInProgress({ productId, quantity }));
      } else if (chance < 0.95) answer(random());
      else openPage();
      vi.advanceTimersByTime(random() * 900);
    }
    for (let calm = 0; calm < 3; calm++) {
      while (answer(1)) calm = 0;
      vi.advanceTimersByTime(30_000);
    }

    const chosen = listed([...wanted].filter(([, quantity]) => quantity));
    const { items } = read(selectCart);
    expect(listed(served)).toEqual(chosen);
    expect(listed(items.map((line) => [line.productId, line.quantity]))).toEqual(chosen);
    expect(read(selectCartHasPendingChanges)).toBe(false);
  });
});
