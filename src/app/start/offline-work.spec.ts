import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import type { Cart, CartLineUpdate, LineItem } from '#app/api/carts/types';
import { ProductsBufferEffects } from '#app/cart/store/buffer-effects';
import { cartReducer } from '#app/cart/store/reducer';
import { cartUpdate } from '#app/cart/store/offline-actions';
import { authReducer } from '#app/core/auth-state/reducer';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsReducer } from '#app/core/settings/reducer';
import { settingsWith } from '../../testing/settings-with';
import { startStore } from '../../testing/store-test-bed';
import { OfflineWork } from './offline-work';

const path = '/storefrontapi/kav/cart';
const items = [{ productId: 'a', quantity: 5 }] as LineItem[];
const cart = { id: 'cart-1', items } as Cart;

describe('return of the network', () => {
  let store: Store;
  let http: HttpTestingController;

  beforeEach(() => {
    vi.useFakeTimers();
    ({ store, http } = startStore(
      { auth: authReducer, cart: cartReducer, settings: settingsReducer },
      provideEffects(ProductsBufferEffects),
    ));
    store.dispatch(settingsFetched(settingsWith()));
    localStorage.setItem('offline_cart', JSON.stringify(cart));
    localStorage.setItem('offline_order_templates', '["Weekend","Monday"]');
    store.dispatch(cartUpdate(cart));
    TestBed.inject(OfflineWork).bringCart();
  });

  afterEach(() => {
    http.verify();
    vi.useRealTimers();
  });

  const answerLines = (answer: Cart | null) => {
    const request = http.expectOne({ method: 'PUT', url: `${path}/items` });
    expect((request.request.body as CartLineUpdate[])[0]).toMatchObject(items[0] ?? {});
    request.flush(answer, answer ? {} : { status: 503, statusText: 'Busy' });
  };
  const left = () => [localStorage['offline_cart'], localStorage['offline_order_templates']];

  it('brings the cart first, then saves its templates, each once', () => {
    answerLines(cart);
    // The data of the user may be loaded anew meanwhile.
    TestBed.inject(OfflineWork).handOver();
    http.expectOne(`${path}/template?name=Weekend`).flush({});
    http.expectOne(`${path}/template?name=Monday`).flush(null, { status: 503, statusText: 'Busy' });
    expect(left()).toEqual([undefined, '["Monday"]']);
  });

  it('goes on trying when the server cannot take the cart, and saves no template without its lines', () => {
    answerLines(null);
    vi.advanceTimersByTime(500);
    http.expectOne(path).flush({ ...cart, items: [] });
    answerLines(cart);
    http.expectOne(`${path}/template?name=Weekend`);
    expect(left()[0]).toBeUndefined();
  });

  it('leaves what is under way to the tab that the user sees', () => {
    answerLines(cart);
    for (const name of ['Weekend', 'Monday']) http.expectOne(`${path}/template?name=${name}`).flush({});
    const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
    localStorage.setItem('products_buffer', '{"pending":[{"productId":"b","quantity":1}],"processing":[]}');
    TestBed.inject(OfflineWork).handOver();
    vi.advanceTimersByTime(50_000);
    http.expectNone({ method: 'PUT', url: `${path}/items` });
    hidden.mockReturnValue(false);
    document.dispatchEvent(new Event('visibilitychange'));
    vi.advanceTimersByTime(500);
    http.expectOne({ method: 'PUT', url: `${path}/items` });
  });
});
