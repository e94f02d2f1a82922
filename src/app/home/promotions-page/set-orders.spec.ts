/*
 * Tests how orders of whole sets become saves of the cart, with the real cart effects, a fake
 * clock and a fake server. The orders are collected for 500 ms after the last press and then saved
 * as full cart lines, after the server's cart has been read. Consignment sets need an empty cart,
 * so they may first ask and then delete. The helpers answer the reads and the question, while the
 * tests move the clock and answer the saves.
 */
import { HttpTestingController, type TestRequest } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import { Store } from '@ngrx/store';
import type { CartLineUpdate } from '#app/api/carts/types';
import type { Product } from '#app/api/catalog/types';
import type { Promotion } from '#app/api/marketing/types';
import { cartFeatures } from '#app/cart/features';
import { cartFetched } from '#app/cart/index';
import { selectPromotionSetQuantity } from '#app/catalog/index';
import { settingsFetched } from '#app/core/settings/actions';
import { ModalId } from '#app/ui/modals/modal-id';
import { ModalService } from '#app/ui/modals/modal-service';
import { selectModalEntry } from '#app/ui/modals/store/index';
import { answerReads, cartOf, cartPath, type Quantities, quantitiesOf } from '../../../testing/changing-cart';
import { settingsWith } from '../../../testing/settings-with';
import { read, startStore } from '../../../testing/store-test-bed';
import { SetOrders } from './set-orders';

const lines = `${cartPath}/items`;

/** A promotion with sets of so many of each product. */
const promotion = (id: string, quantities: Quantities, isConsignment = false) =>
  ({
    id,
    isConsignment,
    products: Object.entries(quantities).map(([productId, quantity]) => ({
      productId,
      quantity,
      conditionProduct: { id: productId } as Product,
    })),
  }) as Promotion;

describe('sets of promotions', () => {
  let http: HttpTestingController;
  let store: Store;
  let orders: SetOrders;

  /** For whoever looks at the cart before he goes on. */
  async function answerLook(quantities: Quantities): Promise<void> {
    // Waiting zero milliseconds lets promise callbacks run, so that the code behind the read has
    // gone on before the test does.
    answerReads(cartOf(quantities));
    await vi.advanceTimersByTimeAsync(0);
  }

  /** All lines of the next save, which adds to what the server holds. */
  function expectLines(quantities: Quantities, served: Quantities, isConsignment?: boolean): TestRequest {
    // A save is preceded by a read of the cart, so that read must be answered before the `PUT` can
    // be found. `served` is what the server holds by then.
    answerReads(cartOf(served));
    const save = http.expectOne(({ method, url }) => method === 'PUT' && url === lines);
    const { request } = save;
    expect(quantitiesOf(request.body as CartLineUpdate[])).toEqual(quantities);
    expect(request.params.get('isConsignment')).toBe(isConsignment ? 'true' : null);
    // Returned unanswered, so that a test can press again while the save is still on its way.
    return save;
  }

  // Closes the confirmation as a press on one of its buttons would, then lets the waiting order go
  // on.
  const answer = async (isAgreed: boolean) => {
    TestBed.inject(ModalService).toggleModal(ModalId.confirmationModelCommon, false, { isAgreed });
    await vi.advanceTimersByTimeAsync(0);
  };

  beforeEach(() => {
    // The fake clock must be in place before the effects and `SetOrders` are created, or their
    // timers would run in real time.
    vi.useFakeTimers();
    ({ http, store } = startStore(provideEffects(...cartFeatures.effects), SetOrders));
    store.dispatch(settingsFetched(settingsWith()));
    orders = TestBed.inject(SetOrders);
  });
  afterEach(() => vi.useRealTimers());

  it('reach the cart together, also when they share a product', () => {
    store.dispatch(cartFetched(cartOf({ water: 6 })));
    orders.order(promotion('one', { lager: 3, ale: 1 }), 1);
    vi.advanceTimersByTime(300);
    orders.order(promotion('two', { lager: 2, stout: 2 }), 2);
    // The second order at 300 ms starts the wait anew, so nothing may be sent 499 ms later, and
    // the save comes with the next millisecond.
    vi.advanceTimersByTime(499);
    http.expectNone(lines);
    vi.advanceTimersByTime(1);
    // Lager is 3 from the first promotion and 2 sets of 2 from the second, so 7. The water that
    // was in the cart stays.
    expectLines({ water: 6, lager: 7, ale: 1, stout: 4 }, { water: 6 });
  });

  it('count from the first press on, also while only a part of the presses is answered', () => {
    store.dispatch(cartFetched(cartOf({ lager: 3 })));
    const set = promotion('one', { lager: 3, ale: 1 });
    const count = selectPromotionSetQuantity(set);
    orders.order(set, 1);
    // The cart holds 3 lager but no ale, so there is no whole set before. The press counts at
    // once, before anything is saved.
    expect(read(count)).toBe(1);
    vi.advanceTimersByTime(500);
    const first = expectLines({ lager: 6, ale: 1 }, { lager: 3 });
    // Pressed while the first save is open. It must wait for that answer, and the count of the
    // first set must not drop or double when it comes.
    orders.order(promotion('two', { water: 6 }), 1);
    first.flush(cartOf({ lager: 6, ale: 1 }));
    expect(read(count)).toBe(1);
    // No time is moved on in between: the second save follows the first answer and builds on its
    // cart.
    const second = expectLines({ lager: 6, ale: 1, water: 6 }, { lager: 6, ale: 1 });
    orders.order(promotion('three', { ale: 2, stout: 1 }), 1);
    second.flush(cartOf({ lager: 6, ale: 1, water: 6 }));
    // Ale is the 1 already saved and 2 more from the third promotion.
    expectLines({ lager: 6, ale: 3, water: 6, stout: 1 }, { lager: 6, ale: 1, water: 6 });
  });

  it('on consignment ask before they take the place of the cart, and wait until it is empty', async () => {
    const consignment = promotion('one', { lager: 2 }, true);
    store.dispatch(cartFetched(cartOf({ water: 6 })));
    orders.order(consignment, 1);
    // After a refusal nothing may be sent, even once the usual wait is long over.
    await answer(false);
    vi.advanceTimersByTime(1000);
    http.expectNone(lines);

    orders.order(consignment, 1);
    await answer(true);
    // The cart is read again after the agreement, before it is emptied.
    await answerLook({ water: 6 });
    vi.advanceTimersByTime(1000);
    answerReads(cartOf({ water: 6 }));
    // The old lines go first. The consignment lines follow only when the server has confirmed the
    // deletion and a fresh read shows an empty cart.
    http.expectOne({ method: 'DELETE', url: lines }).flush(cartOf({}));
    vi.advanceTimersByTime(500);
    answerReads(cartOf({}));
    await vi.advanceTimersByTimeAsync(0);
    expectLines({ lager: 2 }, {}, true);
  });

  it('on consignment ask, too, about what a colleague has put into the empty cart, on the next page as well', async () => {
    const consignment = promotion('one', { lager: 2 }, true);
    store.dispatch(cartFetched(cartOf({})));
    orders.order(consignment, 1);
    vi.advanceTimersByTime(200);
    // Leaving the page 200 ms after the press doesn't lose the order: the cart is read without
    // waiting for the rest of the 500 ms.
    orders.ngOnDestroy();
    answerReads(cartOf({ water: 6 }));
    await vi.advanceTimersByTimeAsync(0);
    // The store believed the cart empty, so there was no question at the press. The read finds
    // water in it, so the question comes now and nothing is saved before its answer.
    http.expectNone(lines);
    expect(read(selectModalEntry(ModalId.confirmationModelCommon))?.isOpened).toBe(true);
  });

  it('leave a cart alone that could not be emptied', async () => {
    store.dispatch(cartFetched(cartOf({ water: 6 })));
    orders.order(promotion('one', { lager: 2 }, true), 1);
    await answer(true);
    await answerLook({ water: 6 });
    answerReads(cartOf({ water: 6 }));
    // The deletion fails, so the water stays and adding consignment lines would mix both kinds. No
    // save may follow.
    http.expectOne({ method: 'DELETE', url: lines }).flush(null, { status: 500, statusText: 'Broken' });
    answerReads(cartOf({ water: 6 }));
    vi.advanceTimersByTime(1000);
    http.expectNone(lines);
    // The field must not keep a set that was not ordered.
    expect(orders.refused()).toMatchObject({ newSetQuantity: 1 });
  });
});
