/*
 * Checks how changes find their line in a cart from an uploaded file, where one product can stand
 * in several purchase orders. Changes go through the store into the buffer, an empty call of
 * processProducts sends them at once, and the body of the save is compared. It runs on real
 * timers, so each send has to happen without the usual pause.
 */
import { TestBed } from '@angular/core/testing';
import { provideEffects } from '@ngrx/effects';
import type { Cart, CartLineUpdate, LineItem } from '#app/api/carts/types';
import { authUserLogout } from '#app/core/auth-state/actions';
import { settingsFetched } from '#app/core/settings/actions';
import { answerReads, cartPath } from '../../../testing/changing-cart';
import { shownAlert } from '../../../testing/shown-alert';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { CartService } from '../cart-service';
import { PurchaseOrderState } from '../purchase-order-state';
import { cartFetched, cartInProgress } from '../store/actions';
import { ProductsBufferEffects } from '../store/buffer-effects';

it('changes an uploaded cart in the purchase order whose line was changed, and forgets it with the cart', () => {
  const { store, http } = startStore(provideEffects(ProductsBufferEffects));
  // Both lines hold product a with quantity 1, so the purchase order number alone tells them
  // apart.
  const line = (purchaseOrderNumber: string) => ({ productId: 'a', quantity: 1, purchaseOrderNumber });
  const items = [line('P-1'), line('P-2')] as LineItem[];
  store.dispatch(settingsFetched(settingsWith()));
  store.dispatch(cartFetched({ id: 'cart-1', items } as Cart));

  const change = (productId: string, quantity: number, purchaseOrderNumber?: string) =>
    store.dispatch(cartInProgress({ productId, quantity, purchaseOrderNumber }));
  const sendLines = (served: LineItem[]): unknown[] => {
    TestBed.inject(CartService).processProducts([]);
    answerReads({ id: 'cart-1', items: served } as Cart);
    const request = http.expectOne({ method: 'PUT', url: `${cartPath}/items` });
    request.flush({ id: 'cart-1', items: [] });
    return (request.request.body as CartLineUpdate[]).map(({ productId, quantity, purchaseOrderNumber }) => [
      productId,
      quantity,
      purchaseOrderNumber,
    ]);
  };

  // P-2 is changed before P-1, yet the save lists P-1 first: the order is that of the cart, not of
  // the changes.
  change('a', 5, 'P-2');
  change('a', 0, 'P-1');
  expect(sendLines(items)).toEqual([
    ['a', 0, 'P-1'],
    ['a', 5, 'P-2'],
  ]);
  change('b', 1);
  expect(sendLines([])).toEqual([['b', 1, '']]);

  // With the uploaded cart back, a change without a purchase order is not taken. The cart is still
  // read, but nothing is left to save and the user is told.
  store.dispatch(cartFetched({ id: 'cart-1', items } as Cart));
  change('b', 1);
  TestBed.inject(CartService).processProducts([]);
  answerReads({ id: 'cart-1', items } as Cart);
  http.expectNone({ method: 'PUT' });
  expect(shownAlert()?.key).toBe('cart.errors.comes-from-file');

  const { placed } = TestBed.inject(PurchaseOrderState);
  placed.set([{ purchaseOrderNumber: 'P-2', number: '5001' }]);
  store.dispatch(authUserLogout());
  expect(placed()).toEqual([]);
});
