import { HttpTestingController, type TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import type { Cart, CartLineUpdate, LineItem } from '#app/api/carts/types';
import { cartInProgress, cartPending } from '#app/cart/store/actions';
import { ProductsBufferEffects } from '#app/cart/store/buffer-effects';
import { CartChangeEffects } from '#app/cart/store/change-effects';
import { CartReadEffects } from '#app/cart/store/read-effects';
import { selectCart } from '#app/cart/store/selectors';
import { UnsentCart } from '#app/cart/unsent-cart';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsWith } from './settings-with';
import { read, startStore } from './store-test-bed';

export const cartPath = '/storefrontapi/kav/cart';
export type Quantities = Record<string, number>;

export const cartOf = (quantities: Quantities, more: Partial<Cart> = {}) =>
  ({
    id: 'cart-1',
    items: Object.entries(quantities).map(([productId, quantity]) => ({ productId, quantity }) as LineItem),
    ...more,
  }) as Cart;
export const quantitiesOf = (lines: readonly Pick<CartLineUpdate, 'productId' | 'quantity'>[]): Quantities =>
  Object.fromEntries(lines.map(({ productId, quantity }) => [productId, quantity]));

/** A new page of the same browser, which sends each change of its cart. */
export function openCartPage(): { store: Store; http: HttpTestingController } {
  vi.clearAllTimers();
  TestBed.resetTestingModule();
  const page = startStore(
    provideEffects(ProductsBufferEffects, CartChangeEffects, CartReadEffects, UnsentCart),
  );
  page.store.dispatch(settingsFetched(settingsWith()));
  return page;
}

export const shownCart = (): Quantities => quantitiesOf(read(selectCart).items);
/** The changes that the server has still to hear of. */
export const storedChanges = () => JSON.parse(localStorage.getItem('products_buffer') ?? 'null');

export const change = (productId: string, quantity: number): void =>
  TestBed.inject(Store).dispatch(cartInProgress({ productId, quantity }));
export const wait = (ms: number): unknown => vi.advanceTimersByTime(ms);
export const refuse = (request: TestRequest, status: number): void =>
  request.flush(null, { status, statusText: 'No' });

export function readCart(answer: Cart): void {
  TestBed.inject(Store).dispatch(cartPending());
  TestBed.inject(HttpTestingController).expectOne(cartPath).flush(answer);
}

/** Answers whoever reads the cart, however often. */
export function answerReads(served: Cart): void {
  const http = TestBed.inject(HttpTestingController);
  const readings = http.match(cartPath);
  for (const reading of readings) if (!reading.cancelled) reading.flush(served);
  // An answer may lead to the next look.
  if (readings.length) answerReads(served);
}

/** The only change that is on its way: a batch with these lines, while the server's cart holds what is served. */
export function expectBatch(quantities: Quantities, served: Quantities = { a: 24, b: 6 }): TestRequest {
  const http = TestBed.inject(HttpTestingController);
  answerReads(cartOf(served));
  const request = http.expectOne({ method: 'PUT', url: `${cartPath}/items` });
  expect(quantitiesOf(request.request.body as CartLineUpdate[])).toEqual(quantities);
  http.verify();
  return request;
}
