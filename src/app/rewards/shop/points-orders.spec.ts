/*
 * Runs PointsOrders against a fake HTTP backend, a fake clock and the browser's real storage and
 * cookie. Each case starts an order or a search as a promise, answers the balance questions and
 * the order request by hand, and then compares how it ended. Most cases start from 300 points and
 * a cost of 120, so a later balance of 180 means that the order stands, 300 that nothing was
 * spent, and another figure that somebody else spends too.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, throwError } from 'rxjs';
import { CartService } from '#app/cart/index';
import { selectLoyaltyStatement } from '#app/loyalty/index';
import { read, startStore } from '../../../testing/store-test-bed';
import { PointsOrders } from './points-orders';

const statementUrl = '/storefrontapi/kav/loyalty/statement?take=0&skip=0&operationType=';
const orderUrl = '/storefrontapi/kav/cart/bonus-points-order';
const depot = { id: 'rewards', name: 'Rewards', storeId: 'store-9' };
const context = () => /KAV-Current-Store=([^;]*)/.exec(document.cookie)?.[1];
const isKept = () => 'points-order' in localStorage;

describe('an order in points', () => {
  beforeEach(() => {
    // The clock is faked along with the timers, so the age of a lost or finished order follows the
    // advanced time, too.
    vi.useFakeTimers();
    document.cookie = 'KAV-Current-Store=store-1';
    localStorage.setItem('userId', 'ann');
  });
  afterEach(() => vi.useRealTimers());

  // The cart is replaced by one that runs each turn at once, so waiting for cart changes plays no
  // part in these cases.
  function start() {
    const afterPendingChanges = <T>(turn: T) => turn;
    const { http } = startStore({ provide: CartService, useValue: { afterPendingChanges } });
    const orders = TestBed.inject(PointsOrders);
    return {
      http,
      orders,
      place: (cost = 120) => firstValueFrom(orders.place({ productId: 'r', quantity: 1 }, cost, depot)),
      findEarlier: () => firstValueFrom(orders.findEarlier()),
      /** As often as it is asked for. Null while the server can't be reached. */
      balanceIs: async (balance: number | null) => {
        // Five looks two seconds apart: each call moves the clock on by ten seconds, which also
        // ages an order whose answer was lost.
        for (let look = 0; look < 5; look++) {
          // Takes out the questions that are waiting now, and passes quietly over a look at which
          // there are none.
          for (const question of http.match(statementUrl)) {
            // An old balance from the background worker would hide that points were spent.
            expect(question.request.headers.has('ngsw-bypass')).toBe(true);
            if (balance === null) question.error(new ProgressEvent('error'));
            else question.flush({ balance, tier: 'GOLD' });
          }
          await vi.advanceTimersByTimeAsync(2000);
        }
      },
    };
  }

  it('needs points enough, to the last one', async () => {
    const { balanceIs, http, orders, place } = start();
    // Not awaited yet: the promise can't settle before the balance is answered below.
    const first = place();
    await balanceIs(119);
    expect(await first).toEqual({ is: 'too-dear', missing: 1 });
    http.expectNone(orderUrl);

    const second = place();
    await balanceIs(120);
    // 120 - 120 leaves 0, which is what the server reports, so nothing more than the cost is gone.
    http.expectOne(orderUrl).flush({ succeeded: true, balance: 0 });
    expect(await second).toEqual({ is: 'placed' });
    expect(read(selectLoyaltyStatement)).toEqual({ balance: 0, tier: 'GOLD' });
    expect(isKept()).toBe(true);
    orders.forget();
    expect(isKept()).toBe(false);
  });

  // Columns: the case, the HTTP status (0 cuts the connection), the balance afterwards, the
  // expected end. With 300 points left after a 504 the order may still arrive; after a 500 or 400
  // it counts as failed at once.
  it.each([
    ['lost answer of an order that stands', 0, 180, 'placed'],
    ['lost answer of an order that may still come', 0, 300, 'awaited'],
    ['lost answer while others spend as well', 0, 60, 'unknown'],
    ['connection that is gone for good', 0, null, 'awaited'],
    ['gateway that gave up', 504, 300, 'awaited'],
    ['broken server that has done it', 500, 180, 'placed'],
    ['broken server', 500, 300, 'failed'],
    ['refusal without words', 400, 300, 'failed'],
  ])('after a %s', async (_, status, balance, is) => {
    const { balanceIs, http, place } = start();
    const end = place();
    await balanceIs(300);
    const order = http.expectOne(orderUrl);
    if (status) order.flush(null, { status, statusText: 'Broken' });
    else order.error(new ProgressEvent('error'));
    // The order was given a depot with store-9, yet its failure must leave the customer's own
    // store in the cookie.
    expect(context()).toBe('store-1');
    await balanceIs(balance);
    expect(await end).toEqual({ is });
  });

  // Columns: the case, the server's answer, the balance afterwards, the expected end. In the first
  // row the answer itself carries 60 where 300 - 120 = 180 was expected, so the end needs no
  // further balance. The refusals are judged by asking for it again.
  it.each([
    ['placed both times', { succeeded: true, balance: 60 }, null, { is: 'more-spent' }],
    ['refused, as the first has taken the points', { succeeded: false }, 180, { is: 'placed' }],
    ['refused while others spend as well', { succeeded: false }, 100, { is: 'unknown' }],
    [
      'refused both times',
      { succeeded: false, errors: ['No'] },
      300,
      { is: 'refused', errors: ['No'], codes: [] },
    ],
    ['refused, and nobody can say more', { succeeded: false }, null, { is: 'awaited' }],
  ])('that the browser has sent a second time by itself: %s', async (_, answer, balance, end) => {
    const { balanceIs, http, place } = start();
    const placed = place();
    await balanceIs(300);
    http.expectOne(orderUrl).flush(answer);
    await balanceIs(balance);
    expect(await placed).toEqual(end);
  });

  describe('whose answer was lost', () => {
    // Leaves behind a record without an end but with the time of the loss, which the cases below
    // build on.
    async function lose() {
      const started = start();
      const end = started.place();
      await started.balanceIs(300);
      started.http.expectOne(orderUrl).error(new ProgressEvent('error'));
      await started.balanceIs(300);
      expect(await end).toEqual({ is: 'awaited' });
      return started;
    }

    it('keeps back the next one until it can no longer arrive', async () => {
      const { balanceIs, http, orders, place } = await lose();
      // Has no effect: only an order that has ended can be forgotten, so the record goes on
      // holding back the next one.
      orders.forget();
      const tooSoon = place();
      await balanceIs(300);
      expect(await tooSoon).toEqual({ is: 'awaited' });
      http.expectNone(orderUrl);

      // The time of the loss is kept through repeated checks, so the attempt above did not start
      // the wait anew. An unchanged balance now means that the lost order failed, which clears the
      // way.
      await vi.advanceTimersByTimeAsync(60_000);
      const again = place();
      // Once more for the last order, then for the new one.
      await balanceIs(300);
      await balanceIs(300);
      http.expectOne(orderUrl).flush({ succeeded: true });
      expect(await again).toEqual({ is: 'placed' });
    });

    it('is not placed twice when it has arrived late', async () => {
      const { balanceIs, http, place } = await lose();
      const again = place();
      // 180 shows that the lost order went through, so the new one ends before its request is
      // sent.
      await balanceIs(180);
      expect(await again).toEqual({ is: 'earlier-placed' });
      http.expectNone(orderUrl);
    });

    it('is found again after a sign-out, by its own user alone, and not for ever', async () => {
      const { balanceIs, findEarlier } = await lose();
      localStorage.setItem('userId', 'bob');
      // The record stays in storage but belongs to ann, so bob gets nothing and no balance is
      // asked for.
      expect(await findEarlier()).toBeNull();
      localStorage.setItem('userId', 'ann');
      const found = findEarlier();
      await balanceIs(180);
      expect(await found).toEqual({ is: 'placed' });
      // The end is stored by now, so this is answered without another balance question.
      expect(await findEarlier()).toEqual({ is: 'placed' });
      // Exactly an hour would still count as news; the seconds that balanceIs ran on after the end
      // take it past the limit.
      await vi.advanceTimersByTimeAsync(3_600_000);
      expect(await findEarlier()).toBeNull();
    });
  });

  it('says that it failed when earlier changes of the cart keep it back', async () => {
    const afterPendingChanges = () => throwError(() => new Error('Earlier changes wait'));
    startStore({ provide: CartService, useValue: { afterPendingChanges } });
    const orders = TestBed.inject(PointsOrders);
    // The turn is never started, so no order was recorded. That is why the error reads as failed
    // and not as awaited.
    expect(await firstValueFrom(orders.place({ productId: 'r', quantity: 1 }, 1, null))).toEqual({
      is: 'failed',
    });
    expect(await firstValueFrom(orders.findEarlier())).toBeNull();
  });
});
