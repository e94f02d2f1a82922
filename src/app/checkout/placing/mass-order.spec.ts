/*
 * Checks how an uploaded cart with several purchase orders is validated, ordered in part and
 * reported, with the HTTP calls answered by hand. place() sends its validation as soon as
 * firstValueFrom subscribes, so the tests keep the promise, answer the waiting requests in turn
 * and await only then; awaiting earlier would never end. A new cart before each test has four
 * lines that belong to three purchase orders, A, B and C.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import type { Cart, CreateOrderRequest } from '#app/api/carts/types';
import { cartFetched, OrderNotices, OrderSender } from '#app/cart/index';
import { shownAlert } from '../../../testing/shown-alert';
import { startStore } from '../../../testing/store-test-bed';
import { MassOrder } from './mass-order';

const validationPath = '/storefrontapi/kav/v2/cart/validate';
const cartPath = '/storefrontapi/kav/cart';
const ordersPath = '/storefrontapi/kav/cart/orders';
const entry = (purchaseOrderNumber: string) => ({ purchaseOrderNumber, orderStatus: true });
const newErrors = [
  { hasError: true, description: '<b>Too late</b>' },
  { hasError: false, description: 'Low stock' },
];

describe('MassOrder', () => {
  let http: HttpTestingController;
  let massOrder: MassOrder;
  let cart: Cart;
  // Answers the waiting validation: the numbers passed in are refused with both errors, the others
  // succeed. It returns the numbers that were asked about, so that a test can also check what
  // place() has sent.
  const validate = (...refused: string[]) => {
    const { request, flush } = bind(http.expectOne(validationPath));
    const asked = (request.body as { purchaseOrderNumber: string }[]).map((one) => one.purchaseOrderNumber);
    flush(
      asked.map((purchaseOrderNumber) =>
        refused.includes(purchaseOrderNumber)
          ? { purchaseOrderNumber, succeeded: false, newErrors }
          : { purchaseOrderNumber, succeeded: true },
      ),
    );
    return asked;
  };

  beforeEach(() => {
    const started = startStore();
    ({ http } = started);
    const items = ['A', 'A', 'B', 'C'].map((purchaseOrderNumber, index) => ({
      id: `l-${index}`,
      productId: `p-${index}`,
      quantity: 1,
      purchaseOrderNumber,
      validationErrors: [],
    }));
    cart = { id: 'cart-1', isValid: true, items } as unknown as Cart;
    started.store.dispatch(cartFetched(cart));
    // A is stored twice and 'old' belongs to no line, yet the first test expects A, B and C to be
    // asked about once each.
    localStorage.setItem('purchaseOrderNumberList', JSON.stringify(['A', 'A', 'B', 'C', 'old'].map(entry)));
    massOrder = TestBed.inject(MassOrder);
  });

  it('leaves the order to the usual way when nothing speaks against any of them', async () => {
    const answer = firstValueFrom(massOrder.place());
    expect(validate()).toEqual(['A', 'B', 'C']);
    expect(await answer).toBe(true);
    http.expectNone(ordersPath);
  });

  it('places what can be had, says why the rest cannot, and leaves only that for the next attempt', async () => {
    const answer = firstValueFrom(massOrder.place());
    TestBed.inject(OrderSender).press();
    validate('B');
    http.expectOne(({ url }) => url.endsWith('/orders/latest')).flush([]);
    // A colleague changes what was refused, which is no part of the order.
    const items = cart.items.map((line) =>
      line.purchaseOrderNumber === 'B' ? { ...line, quantity: 5 } : line,
    );
    http.expectOne(cartPath).flush({ ...cart, items });
    const { request, flush } = bind(http.expectOne(ordersPath));
    const { purchaseOrders } = request.body as CreateOrderRequest;
    // B still goes along, marked false: placeAccepted() sends every validated number, and
    // orderStatus tells which are wanted.
    expect(purchaseOrders?.map((one) => [one.purchaseOrderNumber, one.orderStatus])).toEqual([
      ['A', true],
      ['B', false],
      ['C', true],
    ]);
    const order = (purchaseOrderNumber: string, number: string) => ({ purchaseOrderNumber, number });
    flush({ succeeded: true, orders: [order('A', '1'), order('C', '2')] });
    http.expectOne(cartPath).flush({ ...cart, items: cart.items.slice(2, 3) });
    expect(await answer).toBe(false);
    expect(massOrder.placed().map(({ number }) => number)).toEqual(['1', '2']);
    // The page is still the same, so endNotices() adds no notice.
    expect(TestBed.inject(OrderNotices).own()).toEqual([]);
    // Only errors with hasError become reasons, so 'Low stock' is dropped, while the markup in the
    // other one stays as it came.
    expect(massOrder.refused()).toEqual([
      { purchaseOrderNumber: 'B', number: '', reasons: ['<b>Too late</b>'] },
    ]);
    // A and C have a number by now, so left() holds only the line of B, and the next place() asks
    // about B alone.
    expect(massOrder.count()).toBe(1);

    void firstValueFrom(massOrder.place());
    expect(validate()).toEqual(['B']);
  });

  it('says on the next page, where the customer has gone on, that only a part was placed', async () => {
    const answer = firstValueFrom(massOrder.place());
    TestBed.inject(OrderSender).press();
    validate('B', 'C');
    http.expectOne(({ url }) => url.endsWith('/orders/latest')).flush([]);
    http.expectOne(cartPath).flush(cart);
    // place() starts to watch the page at once but calls hasLeft() only when the orders are back,
    // so the address has to change in between.
    vi.spyOn(TestBed.inject(Router), 'url', 'get').mockReturnValue('/home');
    const orders = [{ purchaseOrderNumber: 'A', number: '1' }];
    http.expectOne(ordersPath).flush({ succeeded: true, orders });
    http.expectOne(cartPath).flush({ ...cart, items: cart.items.slice(2) });
    await answer;
    expect(TestBed.inject(OrderNotices).own()).toMatchObject([{ outcome: 'order-part', numbers: ['1'] }]);
  });

  it('orders nothing when all are refused, or when nobody could check them', async () => {
    let answer = firstValueFrom(massOrder.place());
    validate('A', 'B', 'C');
    expect(await answer).toBe(false);
    // The refused ones have an empty number and stay in left(), so they are validated again. This
    // time the 503 ends in catchError, which shows the alert and answers false.
    answer = firstValueFrom(massOrder.place());
    http.expectOne(validationPath).flush(null, { status: 503, statusText: 'Down' });
    expect(await answer).toBe(false);
    expect(shownAlert()).toMatchObject({ key: 'shared.mass-order.something-went-wrong' });
    http.expectNone(ordersPath);
  });
});

/**
 * The arrow function calls flush on the request itself, so a test can destructure it without
 * losing its receiver.
 */
const bind = (call: ReturnType<HttpTestingController['expectOne']>) => ({
  request: call.request,
  flush: (body: object) => call.flush(body),
});
