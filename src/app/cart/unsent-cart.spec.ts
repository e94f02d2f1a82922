import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import type { Cart, LineItem } from '#app/api/carts/types';
import type { CurrentUser } from '#app/api/security/types';
import { authUserEdit } from '#app/core/auth-state/actions';
import { LoaderService } from '#app/core/loader/loader-service';
import { UnsentWork } from '#app/core/session/unsent-work';
import { settingsFetched } from '#app/core/settings/actions';
import { answerReads, cartPath } from '../../testing/changing-cart';
import { settingsWith } from '../../testing/settings-with';
import { startStore } from '../../testing/store-test-bed';
import { CartService } from './cart-service';
import type { WaitingOrder } from './offline/waiting-order';
import { WaitingOrders } from './offline/waiting-orders';
import { cartFetched, cartItemsAdd, cartPending } from './store/actions';
import { ProductsBufferEffects } from './store/buffer-effects';
import { CartChangeEffects } from './store/change-effects';
import { CartReadEffects } from './store/read-effects';
import { UnsentCart } from './unsent-cart';

const cartOf = (...productIds: string[]) =>
  ({ id: 'cart-1', items: productIds.map((productId) => ({ productId, quantity: 1 }) as LineItem) }) as Cart;

describe('leaving an outlet', () => {
  let store: Store;
  let http: HttpTestingController;

  beforeEach(() => {
    vi.useFakeTimers();
    ({ store, http } = startStore(
      provideEffects(ProductsBufferEffects, CartChangeEffects, CartReadEffects, UnsentCart),
    ));
    store.dispatch(settingsFetched(settingsWith()));
    store.dispatch(cartFetched(cartOf('a')));
  });
  afterEach(() => vi.useRealTimers());

  it('waits for what was added and is still on its way', () => {
    store.dispatch(cartItemsAdd([{ productId: 'b', quantity: 1 }]));
    const { isLoading } = TestBed.inject(LoaderService);
    const mayLeave = vi.fn();
    TestBed.inject(UnsentWork).mayLeave().subscribe(mayLeave);
    vi.advanceTimersByTime(1000);
    expect([mayLeave.mock.calls, isLoading()]).toEqual([[], true]);
    answerReads(cartOf('a'));
    http.expectOne({ method: 'POST' }).flush(cartOf('a', 'b'));
    vi.advanceTimersByTime(100);
    expect([mayLeave.mock.calls, isLoading()]).toEqual([[[true]], false]);
  });

  it.each([
    ['depot', 'out-1', true],
    ['outlet', 'out-1', false],
    ['outlet', 'out-2', true],
    ['session', 'out-2', false],
  ] as const)(
    'asks where an order stays behind: leaving the %s, with one for %s',
    (left, outletId, isQuiet) => {
      store.dispatch(authUserEdit({ id: 'u-1', contact: { outlet: { id: 'out-1' } } } as CurrentUser));
      // Its customer has yet to agree to the new price.
      const order = { id: 'o-1', userId: 'u-1', outletId, newTotal: 2 } as WaitingOrder;
      TestBed.inject(WaitingOrders).add(order);
      const mayLeave = vi.fn();
      TestBed.inject(UnsentWork).mayLeave(left).subscribe(mayLeave);
      vi.advanceTimersByTime(100);
      expect(mayLeave.mock.calls).toEqual(isQuiet ? [[true]] : []);
    },
  );

  it('covers the page while the next outlet waits for its turn, so that no change is lost', () => {
    const { isLoading } = TestBed.inject(LoaderService);
    store.dispatch(cartPending());
    TestBed.inject(CartService).switchOutlet('out-2').subscribe();
    expect(isLoading()).toBe(true);
    http.expectOne(cartPath).flush(cartOf('a'));
    http.expectOne('/storefrontapi/kav/outlets/current/out-2').flush({});
    expect(isLoading()).toBe(false);
  });
});
