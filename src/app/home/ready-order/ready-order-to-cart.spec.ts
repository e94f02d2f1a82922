/*
 * Checks in which store ReadyOrderToCart orders, and that it asks first when the cart turns out to
 * be filled. Both tests put a depot in force and an empty cart into the store, start the adding,
 * and then answer the one read of the cart that goes out before anything is added. An empty answer
 * lets the lines through, a filled one opens the confirmation.
 */
import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { of } from 'rxjs';
import type { Product } from '#app/api/catalog/types';
import { cartFetched, cartItemsAdd, cartLeft } from '#app/cart/index';
import { DepotChange, KnownDepots } from '#app/depots/index';
import { ModalId } from '#app/ui/modals/modal-id';
import { selectModalEntry } from '#app/ui/modals/store/index';
import { cartOf } from '../../../testing/changing-cart';
import { depotInForce } from '../../../testing/depot-in-force';
import { read, startStore } from '../../../testing/store-test-bed';
import { ReadyOrderToCart } from './ready-order-to-cart';

/**
 * Its own store must lose against the store of a depot, so it names one that no row expects.
 */
const lager = { id: 'lager', quantity: 2, storeId: 'gone-store' } as Product;

const addFrom = (depotId: string) => (toCart: ReadyOrderToCart) => toCart.addFrom(depotId, [lager]);
/**
 * Without an argument the spread puts undefined over 'gone-store', so only the depot in force is
 * left to name the store.
 */
const recommend = (storeId?: string) => (toCart: ReadyOrderToCart) => toCart.add([{ ...lager, storeId }]);

it.each([
  ['a ready order of a depot that delivers', addFrom('south'), 'south-store'],
  ['a ready order of a depot that has gone', addFrom('gone'), 'north-store'],
  ['a recommendation from a store', recommend('south-store'), 'south-store'],
  ['a recommendation that names no store', recommend(), 'north-store'],
])('orders %s in a store that delivers', async (_, add, storeId) => {
  const depots = of([{ id: 'south', storeId: 'south-store' }]);
  const { http, store } = startStore(
    { provide: KnownDepots, useValue: { read: () => depots } },
    { provide: DepotChange, useValue: { to: () => of(undefined) } },
  );
  store.dispatch(depotInForce('north', 'north-store'));
  const answer = () => store.dispatch(cartFetched(cartOf({})));
  answer();
  const dispatch = vi.spyOn(TestBed.inject(Store), 'dispatch');
  add(TestBed.inject(ReadyOrderToCart));
  http.expectOne({ method: 'GET' }).flush(cartOf({}));
  // The lines are dispatched on the asap scheduler, so they are not there yet when the answer has
  // been flushed.
  await vi.waitFor(() =>
    expect(dispatch).toHaveBeenCalledWith(
      cartItemsAdd([{ productId: 'lager', quantity: 2, storeId, isReturnableEmpty: undefined }]),
    ),
  );
  answer();
});

// DepotChange is the real one here, unlike above.
it('asks before a ready order joins what a colleague has put into the cart of its depot, also from another one', async () => {
  const south = { id: 'south', storeId: 'south-store' };
  const { http, store } = startStore({ provide: KnownDepots, useValue: { read: () => of([south]) } });
  store.dispatch(depotInForce('north', 'north-store'));
  store.dispatch(cartFetched(cartOf({})));
  TestBed.inject(ReadyOrderToCart).addFrom('south', [lager]);
  store.dispatch(cartLeft());
  http.expectOne({ method: 'GET' }).flush(cartOf({ lager: 2 }));
  await vi.waitFor(() =>
    expect(read(selectModalEntry(ModalId.confirmationModelCommon))?.isOpened).toBe(true),
  );
});
