import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import type { Cart, CartLineUpdate, LineItem } from '#app/api/carts/types';
import type { Catalog, Product } from '#app/api/catalog/types';
import { offlineCatalogFetched } from '#app/catalog/store/actions';
import { catalogReducer } from '#app/catalog/store/reducer';
import { authReducer } from '#app/core/auth-state/reducer';
import { settingsFetched, settingsStoreFetched } from '#app/core/settings/actions';
import { settingsReducer } from '#app/core/settings/reducer';
import { settingsWith } from '../../../testing/settings-with';
import { read, startStore } from '../../../testing/store-test-bed';
import { CartService } from '../cart-service';
import { cartFetched, cartInProgress } from '../store/actions';
import { ProductsBufferEffects } from '../store/buffer-effects';
import { cartRemarksEdit } from '../store/checkout-actions';
import * as cart from '../store/offline-actions';
import { OfflineCartEffects } from '../store/offline-effects';
import { cartReducer } from '../store/reducer';
import { selectCart, selectCartRemarks } from '../store/selectors';

const path = '/storefrontapi/kav/cart';
const line = (productId: string, quantity: number) =>
  ({ id: `l-${productId}`, productId, quantity, listPrice: 100, salePrice: 100 }) as LineItem;
const cartOf = (...items: LineItem[]) => ({ id: 'cart-1', items }) as Cart;
const quantities = (lines: Pick<CartLineUpdate, 'productId' | 'quantity'>[]) =>
  lines.map(({ productId, quantity }) => `${productId}:${quantity}`);

describe('cart without the network', () => {
  let store: Store;
  let http: HttpTestingController;
  const shown = () => quantities(read(selectCart).items);
  const add = (id: string, quantity: number) =>
    store.dispatch(cart.cartOfflineAddItem({ id, quantity, listPrice: 100, salePrice: 100 } as Product));

  beforeEach(() => {
    ({ store, http } = startStore(
      { auth: authReducer, cart: cartReducer, catalog: catalogReducer, settings: settingsReducer },
      provideEffects(OfflineCartEffects, ProductsBufferEffects),
    ));
    store.dispatch(settingsFetched(settingsWith()));
    store.dispatch(settingsStoreFetched([{ id: '', settings: { taxRate: 21 } }]));
  });

  afterEach(() => http.verify());

  function goOffline(): void {
    localStorage.setItem('mode', '{"online":false}');
    store.dispatch(cart.cartItemsRemoveGifts());
  }

  /** The lines that take the place of the server's. */
  function goOnline(): string[] {
    localStorage.removeItem('mode');
    TestBed.inject(CartService).sendOfflineOnlineProducts().subscribe();
    const request = http.expectOne({ method: 'PUT', url: `${path}/items` });
    request.flush(cartOf());
    expect(localStorage.getItem('offline_cart')).toBeNull();
    return quantities(request.request.body);
  }

  it('starts from the server’s cart, keeps the remarks, and brings every change back', () => {
    store.dispatch(cartFetched(cartOf(line('a', 2), { ...line('b', 1), isGift: true }, line('c', 3))));
    store.dispatch(cartRemarksEdit({ field: 'comment', value: 'Ring twice' }));
    goOffline();
    expect(shown()).toEqual(['a:2', 'c:3']);
    expect(read(selectCart)).toMatchObject({ taxTotal: 105, total: 605 });
    add('d', 1);
    store.dispatch(cart.cartOfflineRemoveItem({ id: 'a' }));
    expect(read(selectCartRemarks)?.comment).toBe('Ring twice');

    store.dispatch(cart.cartOfflineSynchronized());
    expect(shown()).toEqual(['c:3', 'd:1']);
    expect(goOnline()).toEqual(['c:3', 'd:1']);
  });

  it('takes along quantities that have not arrived yet, and sends new products later', () => {
    const change = (productId: string, quantity: number) =>
      store.dispatch(cartInProgress({ productId, quantity }));
    store.dispatch(cartFetched(cartOf(line('a', 2), line('b', 1), line('c', 3))));
    change('a', 5);
    change('b', 0);
    change('d', 1);
    goOffline();
    expect(shown()).toEqual(['a:5', 'c:3']);
    expect(goOnline()).toEqual(['a:5', 'c:3']);
    store.dispatch(cartFetched(cartOf(line('a', 5), line('c', 3))));
    TestBed.inject(CartService).processProducts([]);
    const request = http.expectOne({ method: 'PUT', url: `${path}/items` });
    expect(quantities(request.request.body)).toEqual(['d:1', 'a:5', 'c:3']);
  });

  it('lets what is done on this device replace what still waits', () => {
    const change = (productId: string, quantity: number) =>
      store.dispatch(cartInProgress({ productId, quantity }));
    store.dispatch(cartFetched(cartOf(line('a', 2))));
    change('d', 1);
    change('e', 1);
    goOffline();
    add('d', 7);
    store.dispatch(cart.cartOfflineRemoveItem({ id: 'e' }));
    // Nothing in the cart of this device tells the server of it, should that have to go line by line.
    store.dispatch(cart.cartOfflineRemoveItem({ id: 'l-a' }));
    const waiting = JSON.parse(localStorage.getItem('products_buffer') ?? '{}').pending;
    expect(quantities(waiting)).toEqual(['e:0', 'a:0']);
    expect(goOnline()).toEqual(['d:7']);
  });

  it('empties the server’s cart only when the user has emptied it', () => {
    store.dispatch(cart.cartOfflineSynchronized());
    expect(localStorage.getItem('offline_cart')).toBeNull();
    TestBed.inject(CartService).sendOfflineOnlineProducts().subscribe();
    http.expectOne(path).flush(cartOf(line('a', 2)));

    store.dispatch(cartFetched(cartOf(line('a', 2))));
    goOffline();
    store.dispatch(cart.cartOfflineClear());
    expect(goOnline()).toEqual([]);
  });

  it('adds to the server’s lines what was ordered without knowing them', () => {
    store.dispatch(cart.cartOfflineSynchronized());
    add('d', 1);
    TestBed.inject(CartService).sendOfflineOnlineProducts().subscribe();
    http.expectOne(path).flush(cartOf(line('a', 2)));
    const request = http.expectOne({ method: 'PUT', url: `${path}/items` });
    expect(quantities(request.request.body)).toEqual(['d:1', 'a:2']);
  });

  it('drops what cannot be ordered offline, once it is known what can', () => {
    store.dispatch(cartFetched(cartOf(line('a', 2), line('case', 1), line('c', 3))));
    goOffline();
    const cartService = TestBed.inject(CartService);
    cartService.keepOfflineCartLineItems();
    expect(shown()).toEqual(['a:2', 'case:1', 'c:3']);
    const products = [{ id: 'a' }, { id: 'porter', unitsOfMeasure: [{ id: 'case' }] }] as Product[];
    store.dispatch(offlineCatalogFetched({ data: [{ products } as Catalog], withProducts: true }));
    cartService.keepOfflineCartLineItems();
    expect(shown()).toEqual(['a:2', 'case:1']);
  });
});
