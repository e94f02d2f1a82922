/*
 * Plays the order page against a simulated server on a fake clock, from the press of the button to
 * what is placed, shown and told. An order given straight to `server.handle` bypasses the page, as
 * if it came from another device or a colleague, and a change to the server's cart stays unseen
 * until the page reads it. Opening the page again serves as a reload: the browser's storage and
 * the server's state last through it within a test. `server.placed` counts the orders of both
 * ways.
 */
import { HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { delay, of } from 'rxjs';
import type { Order } from '#app/api/orders/types';
import { readingTime } from '#app/ui/reading-time';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { FaultyServer } from '../../../testing/faulty-server';
import { openOrderPage, press, wait } from '../../../testing/order-page';
import { shownAlert } from '../../../testing/shown-alert';
import { read } from '../../../testing/store-test-bed';
import { cartInProgress } from '../store/actions';
import { cartCreateOrder } from '../store/checkout-actions';
import { cartAddPreviousOrder } from '../store/order-actions';
import { selectCart, selectCartPending } from '../store/selectors';
import { OrderNotices } from './order-notices';
import { OrderSender } from './order-sender';

describe('an order that its customer has agreed to', () => {
  let server: FaultyServer;
  const shown = () => read(selectCart).items.map(({ productId, quantity }) => [productId, quantity]);
  // Injected at each call, so that after a reload it does not ask an instance from before it.
  const told = () => TestBed.inject(OrderNotices).own();
  const open = () => openOrderPage(server);

  // The fake clock comes first, so that the server and the page start on it. The token has to
  // follow the clearing, which would take it away, and precede the opening of the page.
  beforeEach(async () => {
    vi.useFakeTimers();
    localStorage.clear();
    localStorage.setItem('bearer_token', '{}');
    server = new FaultyServer();
    await open();
  });
  afterEach(() => vi.useRealTimers());

  // The two waits alone make 61 seconds, just past the minute. The order must then be there once,
  // with the cart empty and no alert left.
  it('is no news from a colleague where it takes more than a minute, as on a phone that has slept', async () => {
    server.pause = 27_000;
    await press();
    await wait(58_000);
    server.pause = 10;
    await wait(3000);
    expect([shownAlert(), server.placed, shown()]).toEqual([null, 1, []]);
  });

  it('is no reason to ask where its customer has just put it into the cart again', async () => {
    server.handle(new HttpRequest('POST', '/storefrontapi/kav/cart/order', {})).subscribe();
    await wait();
    // Can be read only after the wait, when the server has taken the order.
    const [{ id }] = server.state.orders as [Order];
    TestBed.inject(Store).dispatch(cartAddPreviousOrder({ id }, []));
    await wait();
    server.set('p-1', 48);
    await open();
    expect(await press()).toMatchObject({ succeeded: true });
  });

  // The count includes the order sent straight to the server: 1 means that the press has added
  // none, 2 that it went through.
  it.each([
    ['minutes', 20, 1],
    ['hours', 7 * 60, 2],
  ])('may be the same as %s before, where the cart was empty in between', async (_, minutes, count) => {
    server.handle(new HttpRequest('POST', '/storefrontapi/kav/cart/order', {})).subscribe();
    await wait();
    server.state.carts = {};
    // Moves the date without running any timers; the page opened next goes by the new time.
    vi.setSystemTime(Date.now() + minutes * 60_000);
    // This opening lets the page see the empty cart. The line comes back only afterwards, and the
    // second opening shows it.
    await open();
    server.set('p-1', 48);
    await open();
    await press();
    expect(server.placed).toBe(count);
  });

  it('is told of on the next page, where a reload came before the page that thanks for it', async () => {
    // Put on the prototype, so that it also holds for an instance created by the reload. Without
    // it the notice could count as seen before the test looks for it.
    vi.spyOn(OrderNotices.prototype, 'see').mockImplementation(() => undefined);
    await press();
    await open();
    expect(told()).toMatchObject([{ outcome: 'order-arrived', numbers: ['CO1101'] }]);
    // Brings the real `see` back, which then removes the notice for the order named in the path.
    vi.restoreAllMocks();
    TestBed.inject(OrderNotices).see('/thank-you/CO1101');
    expect(told()).toEqual([]);
  });

  it('says what it waits for where the server takes long, and takes that back', async () => {
    const sender = TestBed.inject(OrderSender);
    sender.press();
    sender.place(of({ succeeded: false }).pipe(delay(30_000))).subscribe();
    // The checks fall at 9, 11 and 31 seconds: still silent, then the notice, then nothing again,
    // as the answer has come after 30.
    await wait(9000);
    expect(shownAlert()).toBeNull();
    await wait(2000);
    expect(shownAlert()?.key).toBe('cart.order-unknown');
    await wait(20_000);
    expect(shownAlert()).toBeNull();
  });

  it('is the one that the customer has seen', async () => {
    // Changes the cart on the server alone; the page still shows just the 48 of p-1.
    server.set('p-2', 20);
    expect(await press()).toBeNull();
    expect(shownAlert()?.text).toBe('cart.changed-by-others');
    expect([server.placed, shown()]).toEqual([
      0,
      [
        ['p-1', 48],
        ['p-2', 20],
      ],
    ]);
    // The refused press has brought p-2 into view, so the same cart may go now.
    expect(await press()).toMatchObject({ succeeded: true });
    expect([server.placed, server.lines]).toEqual([1, {}]);
  });

  // Each change touches the server after the page was opened, so the customer still has the better
  // offer in view.
  it.each([
    ['the price of a product rises', () => (server.state.products['p-1']!.salePrice += 2000)],
    ['a new price is accepted', () => (server.cart.lines[0]!.seenPrice += 2000)],
    ['the deposit rises', () => (server.state.products['p-1']!.emptiesDeposit = 9000)],
    ['a coupon is taken out', () => (server.cart.couponCode = undefined)],
    ['nothing is free any more', () => (server.state.products['p-2']!.shelf.gift = undefined)],
  ])('is none that costs more or brings less than the customer has seen: %s', async (_, change) => {
    // Coupon and free crate are there in every case, so that the last two have something to take
    // away.
    server.cart.couponCode = 'WELCOME';
    // Ten crates bring another one.
    server.set('p-2', 200);
    await open();
    change();
    expect(await press()).toBeNull();
    expect([server.placed, shownAlert()?.text]).toEqual([0, 'cart.changed-by-others']);
  });

  // The other device's order counts as one. Agreeing adds a second and empties the cart; declining
  // leaves the one line where it was.
  it.each([
    [true, 2],
    [false, 1],
  ])(
    'asks for what another device has just ordered, and wanted again (%s) there are %i',
    async (isWanted, count) => {
      server.handle(new HttpRequest('POST', '/storefrontapi/kav/cart/order', {})).subscribe();
      await wait();
      TestBed.inject(Store).dispatch(cartCreateOrder());
      await press();
      const dialogs = TestBed.inject(ModalService);
      expect(dialogs.modalState$.value).toMatchObject({
        id: ModalId.confirmationModelCommon,
        data: { content: 'cart.ordered-already.text', values: { numbers: ['CO1101'] } },
      });
      // Closes the dialog and hands over the customer's answer, for which the press has been
      // waiting.
      dialogs.toggleModal(ModalId.confirmationModelCommon, false, { isAgreed: isWanted });
      await wait();
      expect([server.placed, Object.keys(server.lines).length]).toEqual([count, isWanted ? 0 : 1]);
      // The catalogue waits for the cart no longer.
      expect(read(selectCartPending)).toBe(false);
    },
  );

  it('is asked about once, also where it comes back into the cart since nobody has paid for it', async () => {
    // Copied beforehand, since the order that goes through empties the cart and these lines are
    // put back later.
    const lines = { ...server.lines };
    server.handle(new HttpRequest('POST', '/storefrontapi/kav/cart/order', {})).subscribe();
    await press();
    const dialogs = TestBed.inject(ModalService);
    dialogs.toggleModal(ModalId.confirmationModelCommon, false, { isAgreed: true });
    await wait();
    expect(server.placed).toBe(2);
    Object.entries(lines).forEach(([productId, quantity]) => server.set(productId, quantity));
    await open();
    // Succeeds without anyone answering a dialog: the consent given above still covers the same
    // lines.
    expect(await press()).toMatchObject({ succeeded: true });
    expect(server.placed).toBe(3);
  });

  it('is not called the same as a larger one', async () => {
    server.set('p-2', 20);
    server.handle(new HttpRequest('POST', '/storefrontapi/kav/cart/order', {})).subscribe();
    // The order holds 48 of p-1 and 20 of p-2, while the cart goes back to p-1 alone. So the
    // question has to speak of a larger order.
    server.cart.lines = server.cart.lines.filter(({ productId }) => productId !== 'p-2');
    await wait();
    await press();
    expect(TestBed.inject(ModalService).modalState$.value?.data).toMatchObject({
      content: 'cart.ordered-already.larger',
    });
  });

  it('is none where a colleague has ordered the cart meanwhile', async () => {
    server.handle(new HttpRequest('POST', '/storefrontapi/kav/cart/order', {})).subscribe();
    // With the cart gone there is nothing left to order or to ask about; the one order counted is
    // the colleague's.
    server.state.carts = {};
    expect(await press()).toBeNull();
    expect([server.placed, shownAlert()?.key, shown()]).toEqual([1, 'cart.emptied-by-others', []]);
  });

  it('is not the one that a failed press has brought into view', async () => {
    // The press cannot read the cart at first, so what turns up later is something the customer
    // had not seen when pressing.
    server.fates.set('GET cart', 'refused');
    const sender = TestBed.inject(OrderSender);
    const end = vi.fn();
    sender.press();
    // The request completes without a value, and `end` notes the end of `place` whichever way it
    // comes.
    sender.place(of()).subscribe({ complete: end, error: end });
    await wait(100);
    server.fates.clear();
    server.set('p-2', 20);
    await wait(500);
    expect([shownAlert()?.text, shown().length, end.mock.calls.length]).toEqual([
      'cart.changed-by-others',
      2,
      0,
    ]);
    // The end is held back until the customer has had time to read the alert.
    await wait(readingTime);
    expect(end).toHaveBeenCalledOnce();
  });

  it('holds the own changes that had not been saved', async () => {
    // The server still has 48 of p-1 at this point; the order must carry the 72 that exist only in
    // the page.
    TestBed.inject(Store).dispatch(cartInProgress({ productId: 'p-1', quantity: 72 }));
    expect(await press()).toMatchObject({ orders: [{ items: [{ productId: 'p-1', quantity: 72 }] }] });
  });
});
