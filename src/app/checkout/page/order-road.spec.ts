/*
 * Follows presses on the order button through OrderRoad in two setups. The first puts stubs around
 * it and moves the clock by hand, to check the pause after a simulation. The second leaves
 * CheckoutOrder and the effects unstubbed against the HTTP test backend and holds the payment
 * question open, to check repeated presses and a cart that changes meanwhile.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import type { Cart, LineItem } from '#app/api/carts/types';
import { cartDataUpdated, cartFetched } from '#app/cart/index';
import { settingsFetched } from '#app/core/settings/actions';
import { ModeChange } from '#app/offline/index';
import { PaymentChoice } from '#app/payments/index';
import { settingsWith } from '../../../testing/settings-with';
import { shownAlert } from '../../../testing/shown-alert';
import { startStore } from '../../../testing/store-test-bed';
import { CheckoutOrder } from '../placing/checkout-order';
import { OrderSimulation } from '../placing/order-simulation';
import { PlacingEffects } from '../placing/placing-effects';
import { CheckoutReports } from './checkout-reports';
import { CheckoutState } from './checkout-state';
import { OrderRoad } from './order-road';

/**
 * OrderRoad is not provided in root, so it has to be listed. With showsDelivery true, goOn does
 * not turn back at the delivery choice.
 */
const page = [
  OrderRoad,
  { provide: ModeChange, useValue: {} },
  { provide: CheckoutReports, useValue: { report: () => undefined } },
  { provide: CheckoutState, useValue: { showsDelivery: () => true } },
];

// Otherwise the faked setTimeout would carry over into the tests below.
afterEach(() => void vi.useRealTimers());

it('orders at a new price with a press of its own, not with one that goes on', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  const createOrder = vi.fn();
  const isDue = signal(true);
  const simulation = {
    isDue,
    reset: () => undefined,
    // Leaves nothing due but answers false, so order() goes into the reading pause instead of on
    // to createOrder.
    start: async () => {
      isDue.set(false);
      return false;
    },
  };
  startStore(
    ...page,
    { provide: CheckoutOrder, useValue: { createOrder, isUnderWay: () => false } },
    { provide: OrderSimulation, useValue: simulation },
    { provide: PaymentChoice, useValue: { isOffered: () => false } },
  );
  const road = TestBed.inject(OrderRoad);
  void road.goOn();
  await vi.advanceTimersByTimeAsync(900);
  await road.goOn();
  // After 900 ms the first press is still in its pause, so the second returned at the busy check.
  expect([road.isBusy(), createOrder.mock.calls.length]).toEqual([true, 0]);
  // At 1100 ms the pause is over. As isDue is false by now, the third press goes straight to
  // createOrder.
  await vi.advanceTimersByTimeAsync(200);
  await road.goOn();
  expect(createOrder).toHaveBeenCalledOnce();
});

describe('a press on the way to an order', () => {
  const cartPath = '/storefrontapi/kav/cart';
  const line = (id: string) =>
    ({ id, productId: id, quantity: 24, validationErrors: [] }) as unknown as LineItem;
  const cartOf = (...ids: string[]) =>
    ({ id: 'cart-1', isValid: true, items: ids.map(line) }) as unknown as Cart;
  let http: HttpTestingController;
  let road: OrderRoad;
  let answerQuestion: (isAgreed: boolean) => void;
  // The promise stays open until a test calls answerQuestion, which leaves room to act while the
  // question is on screen.
  const ask = () => new Promise<boolean>((answer) => (answerQuestion = answer));
  const expectLook = async (cart: Cart) => {
    // The request goes out only some promise turns after the answer, and expectOne throws until it
    // is there, hence the waiting.
    await vi.waitFor(() => http.expectOne(({ url }) => url.endsWith('/orders/latest')).flush([]));
    http.expectOne(cartPath).flush(cart);
  };

  beforeEach(() => {
    // With no simulation due, a settled payment leads directly to createOrder.
    const simulation = { isDue: () => false, reset: () => undefined };
    const started = startStore(
      ...page,
      { provide: OrderSimulation, useValue: simulation },
      provideEffects(PlacingEffects),
    );
    ({ http } = started);
    started.store.dispatch(settingsFetched(settingsWith()));
    started.store.dispatch(cartFetched(cartOf('lager')));
    const paymentChoice = TestBed.inject(PaymentChoice);
    vi.spyOn(paymentChoice, 'isOffered').mockReturnValue(true);
    vi.spyOn(paymentChoice, 'confirm').mockImplementation(ask);
    vi.spyOn(TestBed.inject(Router), 'navigate').mockResolvedValue(true);
    road = TestBed.inject(OrderRoad);
  });

  it('sends one order however often the button is pressed', async () => {
    void road.goOn();
    void road.goOn();
    answerQuestion(true);
    await expectLook(cartOf('lager'));
    // Comes while the order is under way, so it asks nothing. The answer after it meets a promise
    // already settled; had the press got through, it would let a second order go out and the
    // counts below would fail.
    void road.goOn();
    answerQuestion(true);
    await Promise.resolve();
    http.expectOne(`${cartPath}/order`).flush({ succeeded: true, order: { number: '5001', items: [] } });
    // Once the order is placed, the cart is read again and its items are called, here answered
    // with an empty cart. Either request would make verify fail if it were not expected.
    http.expectOne(cartPath).flush(cartOf('lager'));
    http.expectOne(`${cartPath}/items`).flush(cartOf());
    await vi.waitFor(() => expect(road.isBusy()).toBe(false));
    http.verify();
    expect(TestBed.inject(PaymentChoice).confirm).toHaveBeenCalledOnce();
  });

  it('orders nothing that has come into the cart behind a question', async () => {
    const changed = cartOf('lager', 'stout');
    void road.goOn();
    // The road noted the cart with the lager alone before it asked. Store and server now both hold
    // the stout too, so only a comparison with that earlier cart can reveal the change.
    TestBed.inject(Store).dispatch(cartDataUpdated(changed));
    answerQuestion(true);
    await expectLook(changed);
    http.expectNone(`${cartPath}/order`);
    expect(shownAlert()?.text).toBe('cart.changed-by-others');
  });
});
