/*
 * Tests whether a delivery date still holds at the moment the order leaves. Each case puts a date
 * into the store, asks DayCheck and, where a request is due, answers it through the HTTP testing
 * controller. Fake timers set today's date and also drive the pause before a refusal is passed on.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import type { Cart } from '#app/api/carts/types';
import { cartFetched, cartSetDeliveryDate } from '#app/cart/index';
import { settingsStoreFetched } from '#app/core/settings/actions';
import { startStore } from '../../../testing/store-test-bed';
import { DayCheck } from './day-check';

const sunday = '2027-01-10T00:00:00.000Z';

describe('the date of an order from a checkout that was left open', () => {
  let store: Store;
  let http: HttpTestingController;
  /** Null while nobody has answered. */
  const check = () => {
    // Stays null until the observable emits, so a missing answer cannot be mistaken for a refusal.
    let isPossible: boolean | null = null;
    TestBed.inject(DayCheck)
      .isStillPossible()
      .subscribe((answer) => (isPossible = answer));
    return () => isPossible;
  };
  const askedFor = () => http.expectOne(({ url }) => url.endsWith('/cart/delivery-dates'));

  beforeEach(() => {
    // Months count from 0, so this is the evening of 8 January. The chosen 10 January is still
    // ahead, and only the server's days can rule it out.
    vi.useFakeTimers({ now: new Date(2027, 0, 8, 18) });
    ({ store, http } = startStore());
    store.dispatch(cartSetDeliveryDate(sunday));
  });
  afterEach(() => {
    // Fails on any request left open, which is how the cases without an expected request prove
    // that none was sent.
    http.verify();
    vi.useRealTimers();
  });

  it.each([
    ['is possible while the depot offers it', ['2027-01-10', '2027-01-11'], true],
    ['has gone once it does not', ['2027-01-11'], false],
  ])('%s', (_, days, expected) => {
    const isPossible = check();
    askedFor().flush(days);
    // A refusal is held back for the reading time, so the clock has to move before it arrives.
    vi.advanceTimersByTime(1000);
    expect(isPossible()).toBe(expected);
    expect(TestBed.inject(DayCheck).gone()).toBe(expected ? 0 : 1);
  });

  it('is for the server to judge when nobody can be asked', () => {
    const isPossible = check();
    // The error is turned into "not gone", and that answer comes without a pause.
    askedFor().flush(null, { status: 503, statusText: 'Down' });
    expect(isPossible()).toBe(true);
  });

  it('has gone when it is over, also that of one purchase order', () => {
    // Now 10 January is over, which settles it without asking the server.
    vi.setSystemTime(new Date(2027, 0, 12, 6));
    const ofOrder = check();
    vi.advanceTimersByTime(1000);
    expect(ofOrder()).toBe(false);

    store.dispatch(cartSetDeliveryDate(''));
    const items = ['A', 'B'].map((purchaseOrderNumber) => ({
      productId: 'p-1',
      quantity: 1,
      purchaseOrderNumber,
    }));
    store.dispatch(cartFetched({ id: 'cart-1', items } as unknown as Cart));
    // A still has its day ahead, but B's 11 January lies before the clock's 12 January. One past
    // date is enough to stop the whole order.
    const days = [
      { purchaseOrderNumber: 'A', preferredDeliveryDate: '2027-01-18T00:00:00.000Z' },
      { purchaseOrderNumber: 'B', preferredDeliveryDate: '2027-01-11T00:00:00.000Z' },
    ];
    localStorage.setItem('purchaseOrderNumberList', JSON.stringify(days));
    const ofPurchaseOrders = check();
    vi.advanceTimersByTime(1000);
    expect(ofPurchaseOrders()).toBe(false);
  });

  it('is not asked for where there is none, nor for a week to come', () => {
    store.dispatch(
      settingsStoreFetched([{ id: '', settings: { preferredDeliveryDateAsWeekOnCheckoutPage: true } }]),
    );
    expect(check()()).toBe(true);
    // Takes the week setting back, so that the next answer rests on the empty date alone.
    store.dispatch(settingsStoreFetched([{ id: '', settings: {} }]));
    store.dispatch(cartSetDeliveryDate(''));
    expect(check()()).toBe(true);
  });
});
