/*
 * Plays earlier orders and templates through the real effects and store against a fake server,
 * from the dispatched action to the cart that is shown. The requests must be answered in the order
 * in which the code sends them: a replacement empties the cart, copies the order and, if that
 * fails, saves the old lines again. Looks at the cart come in between, and expectNext answers them
 * first. Since verify runs after each test, a request that no test has asked for, such as a second
 * copy, makes it fail.
 */
import { HttpTestingController, type RequestMatch, type TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import type { Cart, LineItem } from '#app/api/carts/types';
import { ItemLocationService } from '#app/core/analytics/index';
import { settingsFetched } from '#app/core/settings/actions';
import { LoaderService } from '#app/core/loader/loader-service';
import { selectOrderTemplates } from '#app/order-tools/index';
import { OrderTemplatesEffects } from '#app/order-tools/templates/effects';
import { answerReads, cartPath } from '../../../testing/changing-cart';
import { settingsWith } from '../../../testing/settings-with';
import { shownAlert } from '../../../testing/shown-alert';
import { read, startStore } from '../../../testing/store-test-bed';
import { cartFetched, cartPending } from './actions';
import { ProductsBufferEffects } from './buffer-effects';
import * as order from './order-actions';
import { OrderToCartEffects } from './order-effects';
import { CartReadEffects } from './read-effects';
import { selectCart, selectCartPending } from './selectors';

/**
 * Emptying and saving share one address, so the method has to be part of the match.
 */
const copy = { method: 'POST', url: '/storefrontapi/kav/orders/o-1/cart' };
const emptying = { method: 'DELETE', url: `${cartPath}/items` };
const saving = { method: 'PUT', url: `${cartPath}/items` };
const cartOf = (...productIds: string[]) =>
  ({
    id: 'cart-1',
    items: productIds.map((productId) => ({ productId, sku: productId, quantity: 1 }) as LineItem),
  }) as Cart;

/**
 * No answer in these tests holds the second product, so an order that comes only in part must
 * still pass for one that has come.
 */
const ordered = [
  { productId: 'b', quantity: 1 },
  { productId: 'sold out', quantity: 3 },
];

describe('earlier orders and templates', () => {
  let store: Store;
  let http: HttpTestingController;
  // Reads the store anew at each call, so it can be used before and after an answer.
  const shown = () => read(selectCart).items.map(({ productId }) => productId);

  // Builds a new store, new effects and a new fake server. Only what is kept outside the injector
  // outlasts this, so a second call within a test stands for a reload. The variables store and
  // http are replaced, and the requests of the page before can no longer be answered through them.
  const openPage = () => {
    TestBed.resetTestingModule();
    ({ store, http } = startStore(
      provideEffects(CartReadEffects, OrderToCartEffects, ProductsBufferEffects, OrderTemplatesEffects),
    ));
    store.dispatch(settingsFetched(settingsWith()));
  };

  beforeEach(() => {
    // On a busy machine the cart would be old before the next line.
    vi.useFakeTimers({ toFake: ['Date'] });
    openPage();
    store.dispatch(cartFetched(cartOf('a')));
  });

  afterEach(() => http.verify());

  /** The next request but for looks at the cart, which holds these. */
  function expectNext(request: RequestMatch, ...served: string[]): TestRequest {
    // The awaited request may be sent only after a look at the cart has its answer, so the looks
    // go first. Without served products they find an empty cart, as they should once the emptying
    // has been answered.
    answerReads(cartOf(...served));
    return http.expectOne(request);
  }

  it('adds an order to the cart, also after a double click once, and goes to the page that is named', () => {
    const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
    // The second dispatch comes while the first is still waiting for its answer, so exhaustMap
    // drops it.
    store.dispatch(order.cartAddPreviousOrder({ id: 'o-1', route: '/checkout' }, ordered));
    store.dispatch(order.cartAddPreviousOrder({ id: 'o-1', route: '/checkout' }, ordered));
    expect(read(selectCartPending)).toBe(true);
    expectNext(copy, 'a').flush(cartOf('a', 'b'));
    expect(shown()).toEqual(['a', 'b']);
    expect(navigate).toHaveBeenCalledWith('/checkout');
    // What else the cart holds has not come with the order.
    expect(TestBed.inject(ItemLocationService).itemLocation$.value).toEqual([
      { itemId: 'b', location: 'previous orders add to cart' },
    ]);
  });

  // First the look finds b but not the sold out product, so the order is not yet wholly there and
  // the copy is sent. The answer then has b with quantity 2, and the saving puts it back to 1. In
  // the second half the order is b alone, the look finds just that, and no copy may be sent.
  it('adds an order once where a colleague has just put the same into the empty cart', () => {
    store.dispatch(cartFetched(cartOf()));
    store.dispatch(order.cartAddPreviousOrder({ id: 'o-1', isForEmptyCart: true }, ordered));
    // He got what was not sold out.
    expectNext(copy, 'b').flush({ ...cartOf('b'), items: [{ ...cartOf('b').items[0], quantity: 2 }] });
    const { body } = expectNext(saving, 'b').request;
    expect(body).toMatchObject([{ productId: 'b', quantity: 1 }]);

    openPage();
    store.dispatch(cartFetched(cartOf()));
    store.dispatch(order.cartAddPreviousOrder({ id: 'o-1', isForEmptyCart: true }, ordered.slice(0, 1)));
    answerReads(cartOf('b'));
    http.expectNone(copy);
    expect(shown()).toEqual(['b']);
  });

  // Both refusals take the same way back and differ only in what the customer is told. The cart
  // has already been emptied when the copy fails, so its line a must be sent again.
  it.each([
    [500, 'shared.errors.request-failed'],
    [403, 'shared.errors.not-permitted'],
  ])('orders anew with an empty cart, and gives the old one back when that fails with %i', (status, told) => {
    const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl');
    const { isLoading } = TestBed.inject(LoaderService);
    store.dispatch(order.cartCreateReorder('o-1', ordered));
    expect(isLoading()).toBe(true);
    expectNext(emptying, 'a').flush(cartOf());
    expectNext(copy).flush(null, { status, statusText: 'No' });
    const restored = expectNext(saving);
    expect(shownAlert()?.key).toBe(told);
    expect(restored.request.body).toMatchObject([{ productId: 'a', quantity: 1 }]);
    restored.flush(cartOf('a'));
    answerReads(cartOf('a'));
    expect(shown()).toEqual(['a']);
    // The loader covers the way back, too, and lets go only after the old cart has been saved and
    // read.
    expect(isLoading()).toBe(false);
    expect(navigate).not.toHaveBeenCalled();
  });

  // A 504 does not tell whether the server has added the order. The cart is therefore read, and b
  // in it counts as the answer. Saving the old line a now would mix both carts, and verify would
  // find that request.
  it('takes what has come from an order whose answer was lost, and keeps nothing of the old cart beside it', () => {
    const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockResolvedValue(true);
    store.dispatch(order.cartCreateReorder('o-1', ordered));
    expectNext(emptying, 'a').flush(cartOf());
    expectNext(copy).flush(null, { status: 504, statusText: 'No answer' });
    answerReads(cartOf('b'));
    expect(shown()).toEqual(['b']);
    expect(navigate).toHaveBeenCalledExactlyOnceWith('/cart');
  });

  it('shows the new cart once it has taken the place of the old one, which nobody shall order by mistake', () => {
    // The check sits inside the mock because it has to hold at the moment of the navigation.
    // Looking at the cart afterwards would not show which of the two came first.
    const navigate = vi.spyOn(TestBed.inject(Router), 'navigateByUrl').mockImplementation(() => {
      expect(shown()).toEqual(['b']);
      return Promise.resolve(true);
    });
    store.dispatch(order.cartCreateReorder('o-1', ordered));
    expectNext(emptying, 'a').flush(cartOf());
    expect(navigate).not.toHaveBeenCalled();
    expectNext(copy).flush(cartOf('b'));
    expect(navigate).toHaveBeenCalledExactlyOnceWith('/cart');
  });

  // The page closes while the emptying has no answer, so the next visit may find the cart empty or
  // still with a. In both cases the order is put in by a saving. A cart with c is somebody's newer
  // work and stays.
  it.each([
    ['is empty', [], ['b']],
    ['is as it was', ['a'], ['b']],
    ['has been filled since', ['c'], ['c']],
  ])(
    'ends at the next visit what a closed page has begun, but leaves a newer cart alone: it %s',
    (_, found, left) => {
      store.dispatch(order.cartCreateReorder('o-1', ordered));
      expectNext(emptying, 'a');
      TestBed.resetTestingModule();
      openPage();
      store.dispatch(cartPending());
      answerReads(cartOf(...found));
      // Unlike expectOne, match accepts that there is no such request, which is what the row with
      // c needs.
      http.match(saving).forEach((request) => request.flush(cartOf('b')));
      expect(shown()).toEqual(left);
      // Once is enough.
      store.dispatch(cartPending());
      // Only a read is answered here. If the begun order were still remembered, a further saving
      // would be left over for verify.
      answerReads(cartOf(...left));
    },
  );

  // The cart held a, and the order adds one b, so b with quantity 2 is one too many. The
  // correction sends all lines, a included, with b at 1. That the sold out product is missing
  // calls for no correction.
  it('takes back what the server has added twice', () => {
    store.dispatch(order.cartAddPreviousOrder({ id: 'o-1' }, ordered));
    const doubled = cartOf('a', 'b');
    const twice = doubled.items.map((line) => (line.productId === 'b' ? { ...line, quantity: 2 } : line));
    expectNext(copy, 'a').flush({ ...doubled, items: twice });
    const correction = expectNext(saving);
    expect(correction.request.body).toMatchObject([
      { productId: 'a', quantity: 1 },
      { productId: 'b', quantity: 1 },
    ]);
    correction.flush(doubled);
    expect(read(selectCart).items.map(({ quantity }) => quantity)).toEqual([1, 1]);
  });

  it('keeps the cart and earlier orders as templates', async () => {
    // The cart is read before it is saved as a template, and the request for the template follows
    // later, hence the wait.
    const keepCart = (name: string) => {
      store.dispatch(order.cartSaveTemplate(name));
      answerReads(cartOf('a'));
      return vi.waitFor(() => http.expectOne(`${cartPath}/template?name=${name}`));
    };
    (await keepCart('Weekend')).flush({ id: 't-1', name: 'Weekend', items: [] });
    store.dispatch(order.cartSavePreviousOrder({ orderId: 'o-1', name: 'Monday' }));
    http
      .expectOne('/storefrontapi/kav/orders/o-1/template?name=Monday')
      .flush({ id: 't-2', name: 'Monday', items: [] });
    await vi.waitFor(() =>
      expect(read(selectOrderTemplates).map(({ name }) => name)).toEqual(['Monday', 'Weekend']),
    );

    // A second try would make a second one.
    (await keepCart('Friday')).flush(null, { status: 504, statusText: 'Late' });
    // After the lost answer the list is read instead of saving again. It shows that Friday exists,
    // with the id that the server gave it.
    const list = await vi.waitFor(() => http.expectOne('/storefrontapi/kav/order-templates'));
    list.flush([{ id: 't-3', name: 'Friday', items: [] }]);
    await vi.waitFor(() => expect(read(selectOrderTemplates)[0]?.name).toBe('Friday'));
  });
});
