import { TestBed } from '@angular/core/testing';
import { firstValueFrom, throwError } from 'rxjs';
import { CartService } from '#app/cart/index';
import { selectLoyaltyStatement } from '#app/loyalty/index';
import { read, startStore } from '../../../testing/store-test-bed';
import { PointsOrders } from './points-orders';

const statementUrl = '/storefrontapi/kav/loyalty/statement?take=0&skip=0&operationType=';
const orderUrl = '/storefrontapi/kav/cart/bonus-points-order';
const center = { id: 'rewards', name: 'Rewards', storeId: 'store-9' };
const context = () => /KAV-Current-Store=([^;]*)/.exec(document.cookie)?.[1];

describe('an order in points', () => {
  beforeEach(() => (document.cookie = 'KAV-Current-Store=store-1'));

  function place(cost = 120) {
    const afterPendingChanges = <T>(turn: T) => turn;
    const { http } = startStore({ provide: CartService, useValue: { afterPendingChanges } });
    const end = firstValueFrom(
      TestBed.inject(PointsOrders).place({ productId: 'r', quantity: 1 }, cost, center),
    );
    const state = (balance: number) => {
      const read = http.expectOne(statementUrl);
      // An old balance from the background worker would hide that points were spent.
      expect(read.request.headers.has('ngsw-bypass')).toBe(true);
      read.flush({ balance, tier: 'GOLD' });
    };
    return { http, end, state };
  }

  it('needs points enough, to the last one', async () => {
    const { end, http, state } = place();
    state(119);
    expect(await end).toEqual({ is: 'too-dear', missing: 1 });
    http.expectNone(orderUrl);
    TestBed.resetTestingModule();

    const second = place();
    second.state(120);
    second.http.expectOne(orderUrl).flush({ succeeded: true, balance: 0 });
    expect(await second.end).toEqual({ is: 'placed' });
    expect(read(selectLoyaltyStatement)).toEqual({ balance: 0, tier: 'GOLD' });
  });

  it.each([
    ['lost answer of an order that stands', 0, 180, 'placed'],
    ['lost answer of an order that may still come', 0, 300, 'unknown'],
    ['lost answer while others spend as well', 0, 60, 'unknown'],
    ['gateway that gave up', 504, 300, 'unknown'],
    ['broken server that has done it', 500, 180, 'placed'],
    ['broken server', 500, 300, 'failed'],
    ['refusal without words', 400, 300, 'failed'],
  ])('after a %s', async (_, status, balance, is) => {
    const { end, http, state } = place();
    state(300);
    const order = http.expectOne(orderUrl);
    if (status) order.flush(null, { status, statusText: 'Broken' });
    else order.error(new ProgressEvent('error'));
    expect(context()).toBe('store-1');
    state(balance);
    expect(await end).toEqual({ is });
    expect({ ...localStorage }).toEqual({});
  });

  it('is found again after a sign-out, by its own user alone', async () => {
    localStorage.setItem('userId', 'ann');
    const { end, http, state } = place();
    state(300);
    localStorage.removeItem('userId');
    http.expectOne(orderUrl).error(new ProgressEvent('error'));
    state(300);
    expect(await end).toEqual({ is: 'unknown' });

    const orders = TestBed.inject(PointsOrders);
    localStorage.setItem('userId', 'bob');
    expect(await firstValueFrom(orders.findEarlier())).toBeNull();
    localStorage.setItem('userId', 'ann');
    const found = firstValueFrom(orders.findEarlier());
    state(180);
    expect(await found).toEqual({ is: 'placed' });
    expect({ ...localStorage }).toEqual({ userId: 'ann' });
  });

  it('says that it failed when earlier changes of the basket keep it back', async () => {
    const afterPendingChanges = () => throwError(() => new Error('Earlier changes wait'));
    startStore({ provide: CartService, useValue: { afterPendingChanges } });
    const orders = TestBed.inject(PointsOrders);
    expect(await firstValueFrom(orders.place({ productId: 'r', quantity: 1 }, 1, null))).toEqual({
      is: 'failed',
    });
    expect(await firstValueFrom(orders.findEarlier())).toBeNull();
  });
});
