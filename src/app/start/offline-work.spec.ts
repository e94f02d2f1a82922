import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import type { Cart, LineItem } from '#app/api/carts/types';
import { ProductsBufferEffects } from '#app/cart/store/buffer-effects';
import { CartReadEffects } from '#app/cart/store/read-effects';
import { settingsFetched } from '#app/core/settings/actions';
import { settingsWith } from '../../testing/settings-with';
import { startStore } from '../../testing/store-test-bed';
import { OfflineWork } from './offline-work';

const path = '/storefrontapi/kav/cart';
const cartOf = (...items: Partial<LineItem>[]) => ({ id: 'cart-1', items }) as Cart;
const served = cartOf({ productId: 'a', quantity: 2 });
const changed = cartOf({ productId: 'b', quantity: 5 }, { productId: 'a', quantity: 2 });

describe('return of the network', () => {
  let store: Store;
  let http: HttpTestingController;

  beforeEach(() => {
    vi.useFakeTimers();
    ({ store, http } = startStore(provideEffects(CartReadEffects, ProductsBufferEffects)));
    store.dispatch(settingsFetched(settingsWith()));
    const pending = [{ productId: 'b', quantity: 5 }];
    localStorage.setItem('products_buffer', JSON.stringify({ pending, processing: [] }));
    localStorage.setItem('offline_order_templates', '["Weekend","Monday"]');
    TestBed.inject(OfflineWork).bringCart();
    http.expectOne(path).flush(served);
    vi.advanceTimersByTime(500);
    http.expectOne(path).flush(served);
  });

  afterEach(() => {
    http.verify();
    vi.useRealTimers();
  });

  const answerLines = (answer: Cart | null) => {
    const request = http.expectOne({ method: 'PUT', url: `${path}/items` });
    expect(request.request.body).toMatchObject(
      changed.items.map(({ productId, quantity }) => ({ productId, quantity })),
    );
    request.flush(answer, answer ? {} : { status: 503, statusText: 'Busy' });
  };
  const left = () => localStorage['offline_order_templates'] as string;
  /** The replies kept by the background worker are forgotten first. */
  const settle = () => vi.advanceTimersByTimeAsync(0);
  const answerAll = async () => {
    answerLines(changed);
    for (const name of ['Weekend', 'Monday']) {
      http.expectOne(`${path}/template?name=${name}`).flush({});
      await settle();
    }
  };

  it('adds the changes to the server’s cart, then saves its templates, each once', async () => {
    answerLines(changed);
    // The data of the user may be loaded anew meanwhile.
    TestBed.inject(OfflineWork).handOver();
    http.expectOne(`${path}/template?name=Weekend`).flush({});
    await settle();
    http.expectOne(`${path}/template?name=Monday`).flush(null, { status: 503, statusText: 'Busy' });
    await settle();
    expect(left()).toBe('["Monday"]');
  });

  it('goes on trying when the server cannot take them, and saves no template without them', () => {
    answerLines(null);
    vi.advanceTimersByTime(1000);
    http.expectOne(path).flush(served);
    answerLines(changed);
    http.expectOne(`${path}/template?name=Weekend`);
  });

  it('writes nothing while there is no network: another tab may be changing the cart', async () => {
    await answerAll();
    localStorage.setItem('mode', '{"online":false}');
    localStorage.setItem('products_buffer', '{"pending":[{"productId":"b","quantity":0}],"processing":[]}');
    const write = vi.spyOn(Storage.prototype, 'setItem');
    TestBed.inject(OfflineWork).handOver();
    vi.advanceTimersByTime(50_000);
    expect(write).not.toHaveBeenCalled();
  });

  it('leaves what is under way to the tab that the user sees', async () => {
    await answerAll();
    const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
    localStorage.setItem('products_buffer', '{"pending":[{"productId":"b","quantity":1}],"processing":[]}');
    TestBed.inject(OfflineWork).handOver();
    vi.advanceTimersByTime(50_000);
    http.expectNone({ method: 'PUT', url: `${path}/items` });
    hidden.mockReturnValue(false);
    document.dispatchEvent(new Event('visibilitychange'));
    vi.advanceTimersByTime(500);
    http.expectOne(path).flush(changed);
    http.expectOne({ method: 'PUT', url: `${path}/items` });
  });
});
