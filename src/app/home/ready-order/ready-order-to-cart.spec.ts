import { TestBed } from '@angular/core/testing';
import { Store } from '@ngrx/store';
import { of } from 'rxjs';
import type { Cart } from '#app/api/carts/types';
import type { Product } from '#app/api/catalog/types';
import { cartFetched, cartItemsAdd } from '#app/cart/index';
import { DepotChange, KnownDepots } from '#app/depots/index';
import { startStore } from '../../../testing/store-test-bed';
import { ReadyOrderToCart } from './ready-order-to-cart';

const lager = { id: 'lager', quantity: 2, storeId: 'store-1' } as Product;

it.each([
  ['south', 'store-2'],
  ['gone', 'store-1'],
])('orders from the distributor %s of a ready order, in %s', async (depotId, storeId) => {
  const depots = of([{ id: 'south', storeId: 'store-2' }]);
  const { store } = startStore(
    { provide: KnownDepots, useValue: { read: () => depots } },
    { provide: DepotChange, useValue: { to: () => of(undefined) } },
  );
  const answer = () => store.dispatch(cartFetched({ id: 'cart-1', items: [] } as Partial<Cart> as Cart));
  answer();
  const dispatch = vi.spyOn(TestBed.inject(Store), 'dispatch');
  TestBed.inject(ReadyOrderToCart).addFrom(depotId, [lager]);
  await vi.waitFor(() =>
    expect(dispatch).toHaveBeenCalledWith(
      cartItemsAdd([{ productId: 'lager', quantity: 2, storeId, isReturnableEmpty: undefined }]),
    ),
  );
  answer();
});
