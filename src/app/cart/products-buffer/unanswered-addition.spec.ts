import type { HttpTestingController } from '@angular/common/http/testing';
import type { Store } from '@ngrx/store';
import {
  answerReads,
  cartOf,
  cartPath,
  expectBatch,
  openCartPage,
  type Quantities,
  shownCart,
  wait,
} from '../../../testing/changing-cart';
import { cartFetched, cartItemsAdd, cartOrdered } from '../store/actions';
import { emptyBuffer } from './buffered-changes';

describe('an addition whose answer was lost', () => {
  const before = { a: 24, c: 6 };
  const once = { a: 24, c: 18 };
  let store: Store;
  let http: HttpTestingController;

  const add = (served: Quantities) => {
    store.dispatch(cartItemsAdd([{ productId: 'c', quantity: 12 }]));
    answerReads(cartOf(served));
    return http.expectOne({ method: 'POST', url: `${cartPath}/items?isConsignment=false` });
  };

  beforeEach(() => {
    vi.useFakeTimers();
    localStorage.setItem('userId', 'u');
    ({ store, http } = openCartPage());
    store.dispatch(cartFetched(cartOf(before)));
    add(before).error(new ProgressEvent('error'));
    for (let looks = 0; looks < 5; looks++) {
      answerReads(cartOf(before));
      wait(3000);
    }
  });

  afterEach(() => {
    http.verify();
    vi.useRealTimers();
  });

  it.each([
    ['', () => undefined],
    [', also after a reload', () => ({ store, http } = openCartPage())],
  ])('counts once when it is made again%s', (_, reload) => {
    reload();
    add(once).flush(cartOf({ a: 24, c: 30 }));
    expectBatch(once).flush(cartOf(once));
    expect(shownCart()).toEqual(once);
    // It has been answered, and what is added now is meant.
    add(once).flush(cartOf({ a: 24, c: 30 }));
    expect(shownCart()).toEqual({ a: 24, c: 30 });
  });

  it('says nothing about the basket after the next order', () => {
    store.dispatch(cartOrdered({ cart: cartOf({}), changesBuffer: emptyBuffer, leavesRest: false }));
    add(once).flush(cartOf({ a: 24, c: 30 }));
    expect(shownCart()).toEqual({ a: 24, c: 30 });
  });
});
