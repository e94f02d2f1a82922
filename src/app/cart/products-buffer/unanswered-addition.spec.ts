import type { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import type { Store } from '@ngrx/store';
import { AlertService } from '#app/core/messages/alert-service';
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
import { cartFetched, cartItemsAdd } from '../store/actions';

describe('an addition whose answer was lost', () => {
  const before = { a: 24, c: 6 };
  const once = { a: 24, c: 18 };
  let store: Store;
  let http: HttpTestingController;

  const press = (served: Quantities) => {
    store.dispatch(cartItemsAdd([{ productId: 'c', quantity: 12 }]));
    answerReads(cartOf(served));
  };
  const add = (served: Quantities) => {
    press(served);
    return http.expectOne({ method: 'POST', url: `${cartPath}/items?isConsignment=false` });
  };

  const lookInVain = (served: Quantities) => {
    for (let looks = 0; looks < 5; looks++) {
      answerReads(cartOf(served));
      wait(3000);
    }
  };

  beforeEach(() => {
    vi.useFakeTimers();
    localStorage.setItem('userId', 'u');
    ({ store, http } = openCartPage());
    store.dispatch(cartFetched(cartOf(before)));
    add(before).error(new ProgressEvent('error'));
    lookInVain(before);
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
    press(once);
    http.verify();
    expect(shownCart()).toEqual(once);
    // It has been answered, and what is added now is meant.
    add(once).flush(cartOf({ a: 24, c: 30 }));
    expect(shownCart()).toEqual({ a: 24, c: 30 });
  });

  it('counts once where it arrives together with the next try', () => {
    add(before).flush(cartOf({ a: 24, c: 30 }));
    expectBatch(once).flush(cartOf(once));
    expect(shownCart()).toEqual(once);
  });

  it('is one more when it is made again long after', () => {
    wait(3_600_000);
    add(once).flush(cartOf({ a: 24, c: 30 }));
    expect(shownCart()).toEqual({ a: 24, c: 30 });
  });

  it('has not arrived because the customer has changed its products meanwhile', () => {
    const changed = { a: 24, c: 7 };
    add(changed).error(new ProgressEvent('error'));
    lookInVain(changed);
    const said = vi.fn();
    TestBed.inject(AlertService).getMessage().subscribe(said);
    expect(said).toHaveBeenCalledWith(expect.objectContaining({ key: 'shared.errors.request-failed' }));
  });
});
