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
  const page = startStore(provideEffects(ProductsBufferEffects, CartChangeEffects, CartReadEffects));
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

/** The only request that is on its way: a batch with these lines, for the cart that nobody else has changed. */
export function expectBatch(quantities: Quantities): TestRequest {
  const http = TestBed.inject(HttpTestingController);
  for (const reading of http.match(cartPath)) reading.flush(cartOf({ a: 24, b: 6 }));
  const request = http.expectOne({ method: 'PUT', url: `${cartPath}/items` });
  expect(quantitiesOf(request.request.body as CartLineUpdate[])).toEqual(quantities);
  http.verify();
  return request;
}
