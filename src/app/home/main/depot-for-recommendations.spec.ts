/*
 * Checks which depot is chosen for recommendations, and when. Each test starts a store with the
 * feature switched on and three known depots, runs the function under test, and then lets the cart
 * and the latest order arrive in a chosen sequence. A stub in place of the current depot records
 * the choice.
 */
import { TestBed } from '@angular/core/testing';
import type { Cart, LineItem } from '#app/api/carts/types';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import type { Order } from '#app/api/orders/types';
import { cartFetched } from '#app/cart/index';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched } from '#app/core/settings/actions';
import { CurrentDepot, warehousesFetched } from '#app/depots/index';
import { ordersLastFetched, ordersLastPending } from '#app/order-history/index';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { chooseDepotForRecommendations } from './depot-for-recommendations';

const depot = (id: string) => ({ id, name: id }) as FulfillmentCenter;
/**
 * The name matters as much as the id: an order without a fulfillmentCenterName is treated as no
 * order, and the first depot would be taken.
 */
const order = { fulfillmentCenterId: 'south', fulfillmentCenterName: 'South' } as Order;

function start(isChosen = false, withUser?: Order) {
  const choose = vi.fn<(depot: FulfillmentCenter) => void>();
  // The stub's isChosen stays as given, even after choose has been called, so a second call would
  // show up in the tests.
  const { store } = startStore({ provide: CurrentDepot, useValue: { choose, isChosen } });
  store.dispatch(settingsFetched(settingsWith(FeatureName.EnableProductRecommendation)));
  store.dispatch(warehousesFetched(['north', 'south', 'east'].map(depot)));
  // Puts the order into the store before the function runs, so the function has to read it from
  // there instead of waiting for the action.
  if (withUser) {
    store.dispatch(ordersLastPending());
    store.dispatch(ordersLastFetched({ latestOrder: [withUser] }));
  }
  // The function calls inject and takeUntilDestroyed, which both need an injection context.
  TestBed.runInInjectionContext(chooseDepotForRecommendations);
  return {
    choose,
    // An empty cart is enough, since the function waits only for the cart to have been fetched.
    cartArrives: () => store.dispatch(cartFetched({ items: [] as LineItem[] } as Cart)),
    orderArrives: (...latestOrder: Order[]) => store.dispatch(ordersLastFetched({ latestOrder })),
  };
}

// In the third case "west" is not among north, south and east, so nothing is chosen; the first
// depot is no substitute for one that is gone.
it.each<[string, boolean, Order[], string | undefined]>([
  ['nobody has chosen: where the last order came from', false, [order], 'south'],
  ['no order yet: the first', false, [], 'north'],
  ['a depot that is gone: none', false, [{ ...order, fulfillmentCenterId: 'west' }], undefined],
  ['a choice of the customer: that stays', true, [order], undefined],
])('recommends from the usual distributor, with %s', (_, isChosen, orders, expected) => {
  const { cartArrives, choose, orderArrives } = start(isChosen);
  cartArrives();
  orderArrives(...orders);
  // Comparing the whole list of calls also rules out a second choice.
  expect(choose.mock.calls.map(([{ id }]) => id)).toEqual(expected ? [expected] : []);
});

it('does not mind which answer comes first', () => {
  const { cartArrives, choose, orderArrives } = start();
  orderArrives(order);
  cartArrives();
  expect(choose).toHaveBeenCalledOnce();
});

// No orderArrives here: if the function waited for another answer, choose would never be called.
it('takes the order that has come with the user, before the page', () => {
  const { cartArrives, choose } = start(false, order);
  cartArrives();
  expect(choose.mock.calls.map(([{ id }]) => id)).toEqual(['south']);
});
