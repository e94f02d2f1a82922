/*
 * Takes a test store through a change of depot and checks whether watchCart() leads to an alert.
 * The order of steps matters: depot and cart are there, watching begins, the next depot and its
 * cart arrive, and then the returned function is called.
 */
import { TestBed } from '@angular/core/testing';
import type { Cart, LineItem } from '#app/api/carts/types';
import { cartFetched } from '#app/cart/index';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched } from '#app/core/settings/actions';
import { depotInForce } from '../../../testing/depot-in-force';
import { settingsWith } from '../../../testing/settings-with';
import { shownAlert } from '../../../testing/shown-alert';
import { startStore } from '../../../testing/store-test-bed';
import { DistributorChangeService } from './distributor-change-service';

const told = 'shared.distributor-warehouse-selector.basket-left';

// Columns are the case, the products held, the store of the next depot, the features switched on
// and the text expected, where undefined stands for no alert. The first row goes from store-1 to
// store-2 with beer in the cart and expects the message.
it.each([
  ['what it holds stays with the last distributor', ['beer'], 'store-2', [], told],
  ['nothing of an empty one', [], 'store-2', [], undefined],
  ['nothing where both share it', ['beer'], 'store-1', [], undefined],
  [
    'nothing where it holds the goods of all',
    ['beer'],
    'store-2',
    [FeatureName.SplitOrdersBySuppliersWhenCheckout],
    undefined,
  ],
])('says of the cart, after a change without a question: %s', (_, held, storeId, features, expected) => {
  const { store } = startStore();
  store.dispatch(settingsFetched(settingsWith(...features)));
  store.dispatch(depotInForce('north', 'store-1'));
  const items = held.map((productId) => ({ productId, quantity: 1 }) as LineItem);
  store.dispatch(cartFetched({ id: 'cart', storeId: 'store-1', items } as Cart));
  // Has to come before the next depot is dispatched, as the service compares the depot noted here
  // with the later one.
  const tell = TestBed.inject(DistributorChangeService).watchCart();
  store.dispatch(depotInForce('next', storeId));
  // The next one's cart.
  store.dispatch(cartFetched({ id: 'cart', storeId, items: [] as LineItem[] } as Cart));
  tell();
  expect(shownAlert()?.text).toBe(expected);
});
