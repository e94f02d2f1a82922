/*
 * Runs `OrderPlacement.place` against a mocked backend. Before each test a cart with one line of
 * lager goes into the store and `place` is subscribed to, which leaves the order request open. The
 * test then decides how that request ends, answers the look-ups that follow, and checks what
 * reached `answers`, `failed` and the alert.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideTranslateService } from '@ngx-translate/core';
import { KavApiCartsService } from '#app/api/carts/client';
import type { Cart, CreateOrderResponse, LineItem } from '#app/api/carts/types';
import type { Order } from '#app/api/orders/types';
import { settingsReducer } from '#app/core/settings/reducer';
import { shownAlert } from '../../testing/shown-alert';
import { startStore } from '../../testing/store-test-bed';
import { OrderPlacement } from './order-placement';
import { cartFetched } from './store/actions';
import { cartReducer } from './store/reducer';

const path = '/storefrontapi/kav/cart';
const lager = { id: 'l-1', productId: 'lager', quantity: 24 } as LineItem;
const cartOf = (...items: LineItem[]) => ({ id: 'cart-1', items }) as Cart;
/**
 * The default of 12 differs from the 24 in the cart. Quantities are compared while an ordered line
 * is still in the cart, so 12 matches beside an empty cart and fails beside the lager.
 */
const orderOf = (productId: string, minutesAgo: number, quantity = 12) =>
  ({
    number: '5001',
    createdDate: new Date(Date.now() - minutesAgo * 60_000).toISOString(),
    items: [{ productId, quantity }],
  }) as Order;

describe('placing an order', () => {
  let http: HttpTestingController;
  const answers = vi.fn<(answer: CreateOrderResponse) => void>();
  const failed = vi.fn();

  beforeEach(() => {
    vi.clearAllMocks();
    // An attempt kept from the test before would make `place` search for that order instead of
    // sending this one.
    localStorage.clear();
    const started = startStore({ cart: cartReducer, settings: settingsReducer }, provideTranslateService());
    http = started.http;
    started.store.dispatch(cartFetched(cartOf(lager)));
    const request = TestBed.inject(KavApiCartsService).createOrder({ body: {} });
    TestBed.inject(OrderPlacement).place(request).subscribe({ next: answers, error: failed });
  });
  // Also proves that no order is sent a second time behind the test's back.
  afterEach(() => http.verify());

  // Arrives as status 0, which `isAnswer` does not count as the server's word, so the attempt
  // stays open.
  const loseAnswer = () => http.expectOne(`${path}/order`).error(new ProgressEvent('error'));
  // Both requests go out together, and nothing is concluded until both are answered.
  function lookAgain(cart: Cart, latest: Order): void {
    http.expectOne(path).flush(cart);
    http.expectOne(({ url }) => url.endsWith('/orders/latest')).flush([latest]);
  }

  it.each([
    ['whose answer was lost', loseAnswer],
    ['whose lines are still in the cart', loseAnswer, cartOf(lager), orderOf('lager', 1, 24)],
    [
      'that was tried twice',
      () => http.expectOne(`${path}/order`).flush({ succeeded: false, errorCodes: ['NoLineItems'] }),
    ],
  ])('finds the one %s', (_, answer, cart = cartOf(), latest = orderOf('lager', 1)) => {
    answer();
    lookAgain(cart, latest);
    expect(answers.mock.lastCall?.[0]).toMatchObject({ succeeded: true, order: { number: '5001' } });
    expect(shownAlert()?.type).toBe('success');
  });

  it('tells the customer when the browser has sent it twice', () => {
    const first = orderOf('lager', 1, 24);
    http
      .expectOne(`${path}/order`)
      .flush({ succeeded: true, order: { ...orderOf('lager', 1, 24), number: '5002' } });
    // Neither is a twin of 5002: 4990 has the same lines but lies eight minutes away, where one is
    // the limit, and 4991 holds another product.
    const others = [orderOf('lager', 9, 24), orderOf('porter', 1, 24)].map((order, index) => ({
      ...order,
      number: `499${index}`,
    }));
    http.expectOne(({ url }) => url.endsWith('/orders/latest')).flush([first, ...others]);
    expect(shownAlert()).toMatchObject({ type: 'error', text: 'cart.order-twice' });
    expect(answers).toHaveBeenCalledOnce();
  });

  // In turn: 12 is not 24 while the line is left, 60 minutes exceed the 15 allowed, and porter is
  // not lager.
  it.each([
    ['the cart still holds its lines and the latest order has fewer', cartOf(lager), orderOf('lager', 1)],
    ['the latest order is an old one', cartOf(), orderOf('lager', 60)],
    ['the latest order holds something else', cartOf(), orderOf('porter', 1)],
  ])('has failed when %s', (_, cart, latest) => {
    loseAnswer();
    lookAgain(cart, latest);
    expect([answers.mock.calls.length, failed.mock.calls.length]).toEqual([0, 1]);
  });
});
