import type { HttpRequest } from '@angular/common/http';
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import type { Cart, CartLineUpdate, LineItem } from '#app/api/carts/types';
import type { OrderLineItem } from '#app/api/orders/types';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../../testing/settings-with';
import { shownAlert } from '../../../testing/shown-alert';
import { read, startStore } from '../../../testing/store-test-bed';
import { cartInProgress, cartPending } from '../store/actions';
import { ProductsBufferEffects } from '../store/buffer-effects';
import { CartReadEffects } from '../store/read-effects';
import { selectCart } from '../store/selectors';

const path = '/storefrontapi/kav/cart';

const cartOf = (storeId: string, quantities: Record<string, number>) => {
  const items = Object.entries(quantities).map(
    ([productId, quantity]) => ({ productId, quantity }) as LineItem,
  );
  return { id: `cart of ${storeId}`, storeId, items } as Cart;
};

const linesOf = ({ body }: HttpRequest<unknown>) =>
  Object.fromEntries((body as CartLineUpdate[]).map(({ productId, quantity }) => [productId, quantity]));

/** The page goes on looking at the cart. */
const stayAt = (cart: Cart, hours: number) => {
  for (let minute = 0; minute < hours * 60; minute++) {
    vi.advanceTimersByTime(60_000);
    for (const look of TestBed.inject(HttpTestingController).match(path)) look.flush(cart);
  }
};

describe('a save that may still arrive late', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  it.each<[string, Record<string, number>, Record<string, number>[]]>([
    ['is recognised in its own', { a: 24, b: 6 }, [{ a: 24, b: 6, c: 12 }]],
    ['nothing into its own that a colleague has ordered', {}, []],
  ])(
    'puts nothing from one store into the cart of another, and %s, also the next morning',
    (_, found, mended) => {
      const { http, store } = startStore(provideEffects(ProductsBufferEffects, CartReadEffects));
      store.dispatch(settingsFetched(settingsWith()));
      const open = (cart: Cart) => {
        store.dispatch(cartPending());
        http.expectOne(path).flush(cart);
        vi.advanceTimersByTime(1000);
        for (const look of http.match(path)) look.flush(cart);
      };
      const change = (productId: string, quantity: number) => {
        store.dispatch(cartInProgress({ productId, quantity }));
        vi.advanceTimersByTime(500);
        http.expectOne(path).flush(cartOf('store-1', { a: 24 }));
        return http.expectOne({ method: 'PUT', url: `${path}/items` });
      };
      open(cartOf('store-1', { a: 24 }));
      change('b', 6).error(new ProgressEvent('error'));
      change('c', 12).flush(cartOf('store-1', { a: 24, b: 6, c: 12 }));

      open(cartOf('store-2', {}));
      http.expectNone(`${path}/items`);
      expect(read(selectCart).items).toEqual([]);
      stayAt(cartOf('store-2', {}), 8);

      open(cartOf('store-1', found));
      const saves = http
        .match({ method: 'PUT', url: `${path}/items` })
        .map(({ request }) => linesOf(request));
      expect(saves).toEqual(mended);
      expect(shownAlert()?.key).toBe(mended.length ? 'cart.put-back' : undefined);
    },
  );

  it.each<[string, Partial<Cart>, Record<string, number>, number]>([
    ['of another outlet', { outletId: 'out-2' }, { a: 24, b: 6 }, 1],
    ['that is filled alike on the next day', {}, { a: 24, b: 6 }, 24],
    ['that a colleague has changed since', {}, { a: 24, b: 6, d: 5 }, 1],
  ])('changes nothing in a cart %s', (_, place, found, hours) => {
    const { http, store } = startStore(provideEffects(ProductsBufferEffects, CartReadEffects));
    store.dispatch(settingsFetched(settingsWith()));
    const at = (quantities: Record<string, number>) => ({
      ...cartOf('store-1', quantities),
      outletId: 'out-1',
    });
    const open = (cart: Cart) => {
      store.dispatch(cartPending());
      http.expectOne(path).flush(cart);
      vi.advanceTimersByTime(1000);
      for (const look of http.match(path)) look.flush(cart);
    };
    const change = (productId: string, quantity: number, before: Record<string, number>) => {
      store.dispatch(cartInProgress({ productId, quantity }));
      vi.advanceTimersByTime(500);
      http.expectOne(path).flush(at(before));
      return http.expectOne({ method: 'PUT', url: `${path}/items` });
    };
    open(at({ a: 24 }));
    change('b', 6, { a: 24 }).error(new ProgressEvent('error'));
    change('c', 12, { a: 24 }).flush(at({ a: 24, b: 6, c: 12 }));
    change('d', 5, { a: 24, b: 6, c: 12 }).flush(at({ a: 24, b: 6, c: 12, d: 5 }));

    open(cartOf('store-2', {}));
    stayAt(cartOf('store-2', {}), hours);
    open({ ...at(found), ...place });
    http.expectNone({ method: 'PUT', url: `${path}/items` });
  });

  it.each<[string, Partial<OrderLineItem>[], Record<string, number>[]]>([
    ['comes back', [], [{ b: 6 }]],
    ['stays out where a colleague has ordered it', [{ productId: 'b', quantity: 6 }], []],
  ])('what one has emptied %s, also when the page closes before it knows', (_, items, saves) => {
    const openPage = (served: Cart) => {
      TestBed.resetTestingModule();
      const page = startStore(provideEffects(ProductsBufferEffects, CartReadEffects));
      page.store.dispatch(settingsFetched(settingsWith()));
      page.store.dispatch(cartPending());
      page.http.expectOne(path).flush(served);
      return page;
    };
    const { http, store } = openPage(cartOf('store-1', { a: 24 }));
    const change = (productId: string, quantity: number) => {
      store.dispatch(cartInProgress({ productId, quantity }));
      vi.advanceTimersByTime(500);
      http.expectOne(path).flush(cartOf('store-1', { a: 24 }));
      return http.expectOne({ method: 'PUT', url: `${path}/items` });
    };
    change('a', 0).error(new ProgressEvent('error'));
    change('b', 6).flush(cartOf('store-1', { b: 6 }));
    store.dispatch(cartPending());
    http.expectOne(path).flush(cartOf('store-1', {}));

    const next = openPage(cartOf('store-1', {})).http;
    const createdDate = new Date().toISOString();
    for (const look of next.match(({ url }) => url.endsWith('/orders/latest')))
      look.flush([{ number: 'CO1', createdDate, items }]);
    vi.advanceTimersByTime(500);
    for (const look of next.match(path)) look.flush(cartOf('store-1', {}));
    const sent = next.match({ method: 'PUT', url: `${path}/items` }).map(({ request }) => linesOf(request));
    expect(sent).toEqual(saves);
  });
});
