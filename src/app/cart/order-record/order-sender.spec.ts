/*
 * Puts presses of the order button through the order page and OrderSender against a simulated
 * server, to see that an order is placed as often as it was meant, that its lines leave the cart
 * once, and that the customer hears what became of it. A test sets the fate of a request or a
 * delay on the server, presses, and moves the fake clock on with wait. It then compares the
 * server's lines and its count of placed orders with the cart in the store and the kept notices.
 * The server and localStorage outlast each call of open, which so stands for a reload, another
 * user or another outlet.
 */
import { HttpRequest } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { Store } from '@ngrx/store';
import { firstValueFrom } from 'rxjs';
import { KavApiCartsService } from '#app/api/carts/client';
import type { CreateOrderResponse, LineItem } from '#app/api/carts/types';
import { type Fate, FaultyServer } from '../../../testing/faulty-server';
import { openOrderPage, press, wait } from '../../../testing/order-page';
import { shownAlert } from '../../../testing/shown-alert';
import { read } from '../../../testing/store-test-bed';
import { cartInProgress } from '../store/actions';
import { cartSetCoupon } from '../store/order-actions';
import { selectCart } from '../store/selectors';
import { OrderNotices } from './order-notices';
import { OrderRecords } from './order-records';
import { OrderSender } from './order-sender';

/**
 * Keys of server.fates are the method and the path of a request; these two decide whether an
 * order's answer comes through and whether the list can tell of it instead.
 */
const order = 'POST cart/order';
const orders = 'GET orders/latest';

describe('an order', () => {
  let server: FaultyServer;
  // The cart as the store has it. It can differ from server.lines while the removal of ordered
  // lines is still to be confirmed, so tests often look at both.
  const shown = () => read(selectCart).items.map(({ productId, quantity }) => [productId, quantity]);
  // Goes through own(), so it holds just the notices of the signed-in user for the outlet that is
  // open.
  const told = () => TestBed.inject(OrderNotices).own();

  const open = (userId?: string, outletId?: string) => openOrderPage(server, userId, outletId);

  // The fake clock must run before the page opens, so that its timers and the Date.now() in the
  // records both follow wait. Notices and records live in localStorage and would leak from one
  // test into the next; the token is set after the clearing, which would delete it.
  beforeEach(async () => {
    vi.useFakeTimers();
    localStorage.clear();
    localStorage.setItem('bearer_token', '{}');
    server = new FaultyServer();
    await open();
  });
  afterEach(() => vi.useRealTimers());

  it('takes its lines out of the cart before its answer is known to anybody', async () => {
    const answer = await press();
    expect(answer).toMatchObject({ succeeded: true, orders: [{ number: 'CO1101' }] });
    expect([server.lines, shown(), server.placed]).toEqual([{}, [], 1]);
    // A record is open until its lines have left the cart, so false here means that nothing
    // remains to be done for the order.
    expect(TestBed.inject(OrderRecords).isOpen()).toBe(false);
  });

  // In one case the lines still stand on the server, in the other they may be gone without the
  // browser knowing. The kept record covers both: it hides the lines and has the removal finished
  // later.
  it.each<[string, string, Fate]>([
    ['cannot be emptied', 'PUT cart/items', 'refused'],
    ['is emptied without an answer', 'PUT cart/items', 'answer lost'],
  ])('is over when the cart %s, and the next page finishes', async (_, request, fate) => {
    server.fates.set(request, fate);
    expect(await press()).toMatchObject({ succeeded: true });
    expect([shown(), shownAlert()]).toEqual([[], null]);
    // The fate still holds during this opening, so the empty cart comes from the kept record and
    // not from a successful removal. Only the opening after the clearing can finish it.
    await open();
    expect(shown()).toEqual([]);
    server.fates.clear();
    await open();
    expect([server.lines, shown(), server.placed]).toEqual([{}, [], 1]);
  });

  it('that waits for a slow server says so before it leaves, and no longer once it is there', async () => {
    server.pause = 9000;
    await press();
    await wait(9500);
    // At 9.5 seconds the warning is already there although the server has placed nothing yet; it
    // must go by itself once the order is known.
    expect([shownAlert()?.key, server.placed]).toEqual(['cart.order-unknown', 0]);
    await wait(60_000);
    expect([shownAlert(), server.placed, server.lines]).toEqual([null, 1, {}]);
  });

  it('stays here when a change fails that was on its way at the press, and can be placed after that', async () => {
    server.fates.set('PUT cart/coupons/WELCOME', 'unreachable');
    // Dispatched without waiting, so that the change is still on its way when the button is
    // pressed. Its failure must hold the order back, and must also release the button, or the
    // second press could do nothing.
    TestBed.inject(Store).dispatch(cartSetCoupon('WELCOME'));
    await press();
    await wait(60_000);
    expect([TestBed.inject(OrderSender).isPressed(), server.placed]).toEqual([false, 0]);
    expect([await press(), server.placed]).toMatchObject([{ succeeded: true }, 1]);
  });

  it('is found in the list where the server says yes and does not name it', async () => {
    // The answer given here carries no orders, so the number can only come from the list.
    expect(await press({ succeeded: true })).toMatchObject({ orders: [{ number: 'CO1101' }] });
    expect([server.lines, shown(), server.placed]).toEqual([{}, [], 1]);
  });

  it('warns of an order that arrived twice, not of one that was placed again', async () => {
    // Copied before the press, which empties server.lines; the copy serves to fill the cart again
    // with the same goods.
    const again = { ...server.lines };
    await press();
    Object.entries(again).forEach(([productId, quantity]) => server.set(productId, quantity));
    await open();
    expect(await press()).toMatchObject({ succeeded: true });
    // Both orders hold the same lines and lie close together, but both numbers were noted as
    // placed here, and findTwins pairs a placed order only with one that is not.
    expect([server.placed, told()]).toEqual([2, []]);

    Object.entries(again).forEach(([productId, quantity]) => server.set(productId, quantity));
    await open();
    server.beforeChange = () => {
      // Unset before the extra order is sent, so that this order cannot call the hook again.
      server.beforeChange = undefined;
      server.handle(new HttpRequest('POST', '/storefrontapi/kav/cart/order', {})).subscribe();
    };
    await press();
    // Two orders from before, the extra one and that of the press make four. The extra one has the
    // same products and quantities within a minute and was not placed here, which makes it a twin.
    expect([server.placed, told()]).toMatchObject([4, [{ outcome: 'order-twice' }]]);
  });

  it('leaves what came later, also more of the same product, and takes nothing twice', async () => {
    server.set('p-2', 20);
    await open();
    // With the answer lost and the list refused, neither way of learning about the order is open,
    // so the press ends with null.
    server.fates.set(orders, 'refused').set(order, 'answer lost');
    expect(await press()).toBeNull();
    expect(shownAlert()?.key).toBe('cart.order-unknown');
    // By a colleague, and here, while the lines are still to be seen.
    server.set('p-1', 72);
    TestBed.inject(Store).dispatch(cartInProgress({ productId: 'p-2', quantity: 30 }));
    await wait();
    server.fates.clear();
    // Now the answer to the removal is lost, so the browser has to try again without knowing what
    // was done. Taking 48 off a second time would leave nothing of the 24 that were added.
    server.fates.set('PUT cart/items', 'answer lost');
    await wait(10_000);
    server.fates.clear();
    await wait(60_000);
    // Of p-1, 72 less the 48 ordered leaves 24; of p-2, 30 less the 20 ordered leaves 10.
    expect([server.lines, server.placed]).toEqual([{ 'p-1': 24, 'p-2': 10 }, 1]);
  });

  it.each<[string, Fate | undefined]>([
    ['answered', undefined],
    ['without an answer', 'answer lost'],
  ])('takes along what others have added while it was on its way, %s', async (_, fate) => {
    if (fate) server.fates.set(order, fate);
    // The server's order then holds 72 of p-1 where 48 were sent, and a p-2 that was not sent from
    // here. orderedLines takes the larger quantity, max(48, 72), and appends p-2, so the whole
    // cart is cleared.
    server.beforeChange = () => {
      server.set('p-1', 72);
      server.set('p-2', 20);
    };
    expect(await press()).toMatchObject({ succeeded: true, orders: [{ number: 'CO1101' }] });
    expect([server.lines, shown()]).toEqual([{}, []]);
  });

  it('is looked for until the list of orders can be read, whoever signs out meanwhile', async () => {
    server.fates.set(orders, 'refused').set(order, 'answer lost');
    await press();
    await open('u-2');
    // The record belongs to the first user; for the second one nothing is under way, though it
    // stays in storage.
    expect(TestBed.inject(OrderSender).isUnderWay()).toBe(false);
    await open();
    await wait(90_000);
    // Ninety seconds are past the minute after which an order is given up, but that holds only for
    // one that a readable list lacks. While the list is refused, the search goes on.
    expect(TestBed.inject(OrderSender).isUnderWay()).toBe(true);
    server.fates.clear();
    await wait(30_000);
    expect(told()).toMatchObject([{ outcome: 'order-arrived', numbers: ['CO1101'] }]);
    expect(TestBed.inject(OrderSender).found()).toMatchObject([{ number: 'CO1101' }]);
    expect([TestBed.inject(OrderSender).isUnderWay(), server.lines, server.placed]).toEqual([false, {}, 1]);
  });

  it('is found also where each answer takes longer than a look usually waits', async () => {
    server.fates.set(order, 'answer lost');
    server.pause = 12_000;
    await press();
    // Long enough for several answers of twelve seconds each, one after the other: finding the
    // order and clearing the cart both need the server.
    await wait(3 * 60_000);
    expect([TestBed.inject(OrderSender).isUnderWay(), server.lines, server.placed]).toEqual([false, {}, 1]);
  });

  it('that has never arrived can be placed again once the server cannot be at work on it any more', async () => {
    server.fates.set(order, 'unreachable');
    expect(await press()).toBeNull();
    server.fates.clear();
    await wait(55_000);
    // At 55 seconds the order may still come, so the cart stays closed to another one; at 65 the
    // minute is over and it is given up.
    expect(TestBed.inject(OrderSender).isUnderWay()).toBe(true);
    await wait(10_000);
    expect(told()).toMatchObject([{ outcome: 'order-lost' }]);
    expect(await press()).toMatchObject({ succeeded: true });
    // The one order is that of the second press, and with it the notice of the lost one has gone.
    expect([server.placed, told()]).toEqual([1, []]);
  });

  describe('that becomes several', () => {
    // Drives the sender directly: press and release enclose the request, and isSeveral is what
    // lets findPart accept orders that hold only some of the lines. The result stays null if place
    // emits nothing before the release.
    const pressForSeveral = async () => {
      const sender = TestBed.inject(OrderSender);
      const createOrders = TestBed.inject(KavApiCartsService).createOrders({ body: {} });
      let answer: CreateOrderResponse | null = null;
      sender.press();
      sender.place(createOrders, { isSeveral: true }).subscribe((next) => (answer = next));
      await wait();
      sender.release();
      return answer;
    };

    // Gives p-2 a purchase order number of its own, so that the two lines become two orders, and
    // has the server stop after the first. The lines are changed behind the page's back, hence the
    // new opening.
    beforeEach(async () => {
      server.set('p-2', 20);
      const line = server.state.carts['out-1/store-1']?.lines.find(({ productId }) => productId === 'p-2');
      if (line) line.purchaseOrderNumber = 'PO-2';
      server.state.breaksOffAfter = 1;
      await open();
    });

    // A reported failure means that no more orders will come, so the part can be told at once.
    // Without any answer the second order might still follow, and the part is told only after the
    // minute.
    it.each<[string, Fate | undefined, number]>([
      ['it says that it has failed', undefined, 0],
      ['nobody hears of it', 'answer lost', 65_000],
    ])('leaves only the rest to be ordered when the server breaks off and %s', async (_, fate, ms) => {
      if (fate) server.fates.set('POST cart/orders', fate);
      await pressForSeveral();
      server.fates.clear();
      await wait(ms);
      expect(told()).toMatchObject([{ outcome: 'order-part', numbers: ['CO1101'] }]);
      expect([server.placed, server.lines, shown()]).toEqual([1, { 'p-2': 20 }, [['p-2', 20]]]);
      // Only p-2 is left in the cart, so this press needs a single order and the server's limit of
      // one no longer cuts it short.
      expect(await pressForSeveral()).toMatchObject({ succeeded: true });
      expect([server.placed, server.lines]).toEqual([2, {}]);
      await wait(60_000);
      // toMatchObject compares the length of arrays too, so the notice of the part must be gone by
      // now.
      expect(told()).toMatchObject([{ outcome: 'order-arrived', numbers: ['CO1102'] }]);
    });

    it.each<[string, Fate]>([
      ['nobody has answered', 'answer lost'],
      ['it had been given up', 'outlasts its gateway'],
    ])('names no whole order where an upload was refused in part and %s', async (_, fate) => {
      server.state.breaksOffAfter = undefined;
      server.fates.set('POST cart/orders', fate).set(orders, 'refused');
      // Seventy seconds exceed the minute, so in the second case the order arrives after it was
      // given up, and in the first it has to be found without an answer.
      server.lag = 70_000;
      const purchaseOrders = [{ purchaseOrderNumber: '', orderStatus: true }];
      const createOrders = TestBed.inject(KavApiCartsService).createOrders({ body: { purchaseOrders } });
      const sender = TestBed.inject(OrderSender);
      sender.press();
      // Only p-1 counts as ordered. Since p-2 carries PO-2, it must stay in the cart, and the
      // outcome is a part even though the order holds all that was sent.
      const isOrdered = ({ purchaseOrderNumber }: LineItem) => !purchaseOrderNumber;
      sender.place(createOrders, { isSeveral: true, isOrdered }).subscribe();
      await wait();
      sender.release();
      server.fates.clear();
      await wait(5 * 60_000);
      expect(told()).toMatchObject([{ outcome: 'order-part', numbers: ['CO1101'] }]);
      expect([sender.found(), server.placed, server.lines]).toEqual([null, 1, { 'p-2': 20 }]);
    });

    it('is known in part also where the press before it had failed', async () => {
      server.fates.set('POST cart/orders', 'unreachable');
      await pressForSeveral();
      await wait(65_000);
      server.fates.set('POST cart/orders', 'stumbles');
      // No wait follows: the part has to be known when the press ends, although a given-up order
      // with the same lines is still remembered.
      await pressForSeveral();
      expect(told()).toMatchObject([{ outcome: 'order-part', numbers: ['CO1101'] }]);
      expect([server.placed, server.lines, shown()]).toEqual([1, { 'p-2': 20 }, [['p-2', 20]]]);
    });

    it('does not take for its own an earlier one that had seemed lost and comes meanwhile', async () => {
      server.state.breaksOffAfter = undefined;
      server.fates.set('POST cart/orders', 'outlasts its gateway');
      server.lag = 100_000;
      await pressForSeveral();
      await wait(65_000);
      // Another quantity of p-1 sets the second press apart from the first, which is still on its
      // way and comes at 100 seconds.
      server.set('p-1', 72);
      await open();
      server.state.breaksOffAfter = 1;
      server.fates.set('POST cart/orders', 'answer lost');
      await pressForSeveral();
      await wait(5 * 60_000);
      // The second press wrote CO1101 and broke off; the first then brought CO1102 and CO1103.
      // CO1103 supplies what the second press still lacked, so the two make it whole, and CO1102
      // is left over as the late one.
      expect(told()).toMatchObject([
        { outcome: 'order-arrived', numbers: ['CO1101', 'CO1103'] },
        { outcome: 'order-late', numbers: ['CO1102'], again: ['CO1101', 'CO1103'] },
      ]);
      expect([server.placed, server.lines]).toEqual([3, {}]);
    });

    it('leaves only the rest when a part arrives after all of it was given up', async () => {
      server.fates.set('POST cart/orders', 'outlasts its gateway');
      server.lag = 70_000;
      await pressForSeveral();
      await wait(65_000);
      expect(told()).toMatchObject([{ outcome: 'order-lost' }]);
      await wait(2 * 60_000);
      // Given up at 65 seconds, the order came in part at 70. The new notice takes the place of
      // the one that called it lost, and only p-1 leaves the cart.
      expect(told()).toMatchObject([{ outcome: 'order-part', numbers: ['CO1101'] }]);
      expect([server.placed, server.lines, shown()]).toEqual([1, { 'p-2': 20 }, [['p-2', 20]]]);
    });
  });

  describe('whose gateway gives up before the server does', () => {
    // The browser gets no usable answer while the server places the order only after the lag.
    // Clearing the fates afterwards lets later requests through; the order already on its way
    // still arrives.
    const sendLate = async (lag: number) => {
      server.fates.set(order, 'outlasts its gateway');
      server.lag = lag;
      expect(await press()).toBeNull();
      expect(shownAlert()).toMatchObject({ key: 'cart.order-unknown', link: { path: '/orders' } });
      server.fates.clear();
    };

    it('is asked for until it has arrived', async () => {
      // Fifty seconds lie within the minute, so this order is found while its record is still
      // open: not yet at 45 seconds, but at 55.
      await sendLate(50_000);
      await wait(45_000);
      expect([shownAlert()?.key, shown()]).toEqual(['cart.order-unknown', [['p-1', 48]]]);
      await wait(10_000);
      expect(told()).toMatchObject([{ outcome: 'order-arrived', numbers: ['CO1101'] }]);
      expect([server.lines, server.placed]).toEqual([{}, 1]);
    });

    it('leaves the cart even after it was given up, also when it is first seen the next morning', async () => {
      await sendLate(70_000);
      await wait(65_000);
      expect(told()).toMatchObject([{ outcome: 'order-lost' }]);
      // Closes the page at 65 seconds, five before the order arrives, so that nobody is there to
      // see it. The server goes on with the fake clock, and twelve hours later the lost order is
      // still within the day for which it is looked for.
      TestBed.resetTestingModule();
      await wait(12 * 60 * 60_000);
      server.set('p-1', 72);
      await open();
      await wait();
      expect(told()).toMatchObject([{ outcome: 'order-arrived', numbers: ['CO1101'] }]);
      // The cart was set to 72 of p-1 in the meantime; the late order takes its 48 and leaves 24.
      expect([server.lines, server.placed]).toEqual([{ 'p-1': 24 }, 1]);
    });

    it('has a twin where a colleague has ordered the cart, and more, before anybody heard of it', async () => {
      await sendLate(70_000);
      await wait(65_000);
      TestBed.resetTestingModule();
      await wait(60 * 60_000);
      server.set('p-2', 20);
      // The late order has arrived by now, but no page was open to take its lines out of the cart.
      // This one therefore orders p-1 a second time, together with p-2.
      server.handle(new HttpRequest('POST', '/storefrontapi/kav/cart/order', {})).subscribe();
      server.handle(new HttpRequest('DELETE', '/storefrontapi/kav/cart/items')).subscribe();
      await wait();
      await open();
      await wait();
      // The two differ in their lines and lie an hour apart, so findTwins would not pair them; yet
      // each holds all that the lost order wanted.
      expect(told().at(-1)).toMatchObject({ outcome: 'order-twice', numbers: ['CO1102', 'CO1101'] });
      expect(server.placed).toBe(2);
    });

    it('takes the place of the next press when it arrives just before', async () => {
      await sendLate(70_000);
      // The page opens at 67 seconds, before the order arrives at 70, and the press follows at
      // about 72. It has to notice the newcomer and send nothing, hence null and a single placed
      // order.
      await wait(67_000);
      await open();
      await wait(5000);
      expect(await press()).toBeNull();
      await wait();
      expect(TestBed.inject(OrderSender).found()).toMatchObject([{ number: 'CO1101' }]);
      expect([server.lines, server.placed]).toEqual([{}, 1]);
    });

    it('stands beside the one that took its place, and the customer hears of both', async () => {
      await sendLate(90_000);
      await wait(65_000);
      expect(await press()).toMatchObject({ succeeded: true });
      await wait(60_000);
      const late = { outcome: 'order-late', numbers: ['CO1102'], again: ['CO1101'] };
      expect([server.placed, told()]).toMatchObject([2, [late]]);
      await open();
      await wait(60_000);
      // Looking again after a reload must not add a second notice for the same late order.
      expect(told()).toMatchObject([late]);
    });
  });

  it('is not the one that he has placed on his phone meanwhile, and he hears of both', async () => {
    server.fates.set(order, 'outlasts its gateway');
    server.lag = 40_000;
    const usual = { ...server.lines };
    expect(await press()).toBeNull();
    server.fates.clear();
    server.handle(new HttpRequest('POST', '/storefrontapi/kav/cart/order', {})).subscribe();
    await wait(5000);
    // Judged by its lines, the order from the phone passes for the one whose answer was lost.
    // accept therefore keeps such a record among the lost ones, so that the real one can still be
    // recognised when it comes at 40 seconds.
    expect(told()).toMatchObject([{ outcome: 'order-arrived', numbers: ['CO1101'] }]);
    await open();
    await wait(60_000);
    // The empty object matches whatever notice stands first; it is the second one that counts
    // here.
    expect(told()).toMatchObject([{}, { outcome: 'order-twice', numbers: ['CO1101', 'CO1102'] }]);
    // Tomorrow's is meant.
    await wait(10 * 60_000);
    Object.entries(usual).forEach(([productId, quantity]) => server.set(productId, quantity));
    server.handle(new HttpRequest('POST', '/storefrontapi/kav/cart/order', {})).subscribe();
    await wait(10 * 60_000);
    // A third order with the usual lines, more than ten minutes later, adds no notice to the two.
    expect([server.placed, told().length]).toEqual([3, 2]);
  });

  it('whose answer was lost has no twin in the next and larger one of a colleague', async () => {
    server.fates.set(order, 'answer lost');
    const usual = { ...server.lines };
    await press();
    server.fates.clear();
    // The larger order also holds all of the first, which alone could make it look like a
    // repetition. But the first was already found when its press ended, so this one is simply the
    // next.
    for (const [productId, quantity] of Object.entries({ ...usual, 'p-2': 20 }))
      server.set(productId, quantity);
    server.handle(new HttpRequest('POST', '/storefrontapi/kav/cart/order', {})).subscribe();
    await wait(60_000);
    expect([server.placed, told()]).toEqual([2, []]);
  });

  it('whose answer was lost has no twins in those that were placed here before', async () => {
    for (const quantity of [30, 40, 60]) {
      server.set('p-1', quantity);
      await open();
      // When the orders before it cannot be read, ordersSince goes by the clock with fifteen
      // minutes to spare, which lets in the two placed just before. Their 30 and 40 do not cover
      // the 60 wanted, so only CO1103 can be the whole order.
      if (quantity === 60) server.fates.set(orders, 'refused').set(order, 'answer lost');
      await press();
    }
    server.fates.clear();
    await wait(60_000);
    expect([server.placed, told()]).toMatchObject([3, [{ outcome: 'order-arrived', numbers: ['CO1103'] }]]);
  });

  it('that was lost is told of until the customer has read it, at the outlet that it was for', async () => {
    server.fates.set(order, 'unreachable');
    await press();
    server.fates.clear();
    await wait(65_000);
    await open('u-1', 'out-2');
    expect(told()).toEqual([]);
    await open();
    // Going to another page does not count as having read the notice; here it ends only with
    // remove, and then stays away after a reload.
    await TestBed.inject(Router).navigateByUrl('/');
    expect(told()).toMatchObject([{ outcome: 'order-lost' }]);
    TestBed.inject(OrderNotices).remove(told());
    await open();
    expect(told()).toEqual([]);
  });

  it('of the next day is no late arrival of one that was placed again', async () => {
    server.fates.set(order, 'unreachable');
    const usual = { ...server.lines };
    await press();
    server.fates.clear();
    await wait(65_000);
    expect(await press()).toMatchObject({ succeeded: true });
    // Twenty hours are still within the day for which a lost order is looked for, so the
    // colleague's equal order could be mistaken for its late arrival.
    await wait(20 * 60 * 60_000);
    // By a colleague, on another device.
    Object.entries(usual).forEach(([productId, quantity]) => server.set(productId, quantity));
    server.handle(new HttpRequest('POST', '/storefrontapi/kav/cart/order', {})).subscribe();
    await wait(30 * 60_000);
    expect([server.placed, told()]).toEqual([2, []]);
  });

  it('that is taken back leaves its lines in the cart', async () => {
    server.fates.set('PUT cart/items', 'refused');
    await press();
    // Awaited only after wait has moved the fake clock on, since the answer may depend on it.
    const cart = firstValueFrom(TestBed.inject(KavApiCartsService).getCart());
    await wait();
    // True says that the lines are still in the cart. takeBack also strikes off the record,
    // without which the next opening would finish the removal and take the 48 out.
    expect(TestBed.inject(OrderRecords).takeBack('CO1101', await cart)).toBe(true);
    server.fates.clear();
    await open();
    expect(server.lines).toEqual({ 'p-1': 48 });
  });

  it('is known as the last one that is to be paid at the checkout', async () => {
    const isToBePaid = (number: string) => Boolean(TestBed.inject(OrderRecords).findUnpaid(number));
    server.state.storeSettings.paymentMethods = [
      { id: 'card', code: 'CARD', name: 'Card', paymentHandlingOrderPhase: 'Checkout' },
    ];
    const pay = TestBed.inject(KavApiCartsService).createOrder({ body: { paymentMethod: 'CARD' } });
    const sender = TestBed.inject(OrderSender);
    sender.press();
    sender.place(pay).subscribe();
    await wait();
    sender.release();
    // CO1100 was not placed here and serves as the counterexample.
    expect([isToBePaid('CO1101'), isToBePaid('CO1100')]).toEqual([true, false]);
    server.set('p-2', 20);
    await open();
    await press();
    // Each accepted order overwrites what was kept as unpaid. The second one is not paid at the
    // checkout, so it clears the entry for CO1101 and leaves none of its own.
    expect([isToBePaid('CO1101'), isToBePaid('CO1102')]).toEqual([false, false]);
  });
});
