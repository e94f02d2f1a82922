import { TestBed } from '@angular/core/testing';
import type { Cart, LineItem } from '#app/api/carts/types';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import type { Order } from '#app/api/orders/types';
import { cartFetched } from '#app/cart/index';
import { FeatureName } from '#app/core/config/feature-name';
import { settingsFetched } from '#app/core/settings/actions';
import { CookiesService } from '#app/core/storage/cookies-service';
import { warehousesFetched, WarehouseService } from '#app/depots/index';
import { ordersLastFetched, ordersLastPending } from '#app/order-history/index';
import { settingsWith } from '../../../testing/settings-with';
import { startStore } from '../../../testing/store-test-bed';
import { chooseDepotForRecommendations } from './depot-for-recommendations';

const center = (id: string) => ({ id, name: id }) as FulfillmentCenter;
const order = { fulfillmentCenterId: 'south', fulfillmentCenterName: 'South' } as Order;

function start(chosen?: string, withUser?: Order) {
  const changeTo = vi.fn<(center: FulfillmentCenter) => void>();
  if (chosen) localStorage.setItem('fulfillment_center', JSON.stringify(center(chosen)));
  const { store } = startStore(
    { provide: CookiesService, useValue: { getCookie: () => chosen } },
    { provide: WarehouseService, useValue: { changeTo } },
  );
  store.dispatch(settingsFetched(settingsWith(FeatureName.EnableProductRecommendation)));
  store.dispatch(warehousesFetched(['north', 'south', 'east'].map(center)));
  if (withUser) {
    store.dispatch(ordersLastPending());
    store.dispatch(ordersLastFetched({ latestOrder: [withUser] }));
  }
  TestBed.runInInjectionContext(chooseDepotForRecommendations);
  return {
    changeTo,
    cartArrives: (...items: Partial<LineItem>[]) => store.dispatch(cartFetched({ items } as Cart)),
    orderArrives: (...latestOrder: Order[]) => store.dispatch(ordersLastFetched({ latestOrder })),
  };
}

it.each<[string, string | undefined, Partial<LineItem>[], Order[], string | undefined]>([
  ['an empty cart: where the last order came from', undefined, [], [order], 'south'],
  ['also after another choice', 'north', [], [order], 'south'],
  ['no order yet: the first', undefined, [], [], 'north'],
  ['a centre that is gone: none', undefined, [], [{ ...order, fulfillmentCenterId: 'west' }], undefined],
  ['the usual one already: nothing to do', 'south', [], [order], undefined],
  ['a cart that holds something: the chosen one stays', 'east', [{ productId: 'a' }], [order], undefined],
])('recommends from the usual distributor, with %s', (_, chosen, lines, orders, expected) => {
  const { cartArrives, changeTo, orderArrives } = start(chosen);
  cartArrives(...lines);
  orderArrives(...orders);
  expect(changeTo.mock.calls.map(([{ id }]) => id)).toEqual(expected ? [expected] : []);
});

it('does not mind which answer comes first', () => {
  const { cartArrives, changeTo, orderArrives } = start();
  orderArrives(order);
  cartArrives();
  expect(changeTo).toHaveBeenCalledOnce();
});

it('takes the order that has come with the user, before the page', () => {
  const { cartArrives, changeTo } = start(undefined, order);
  cartArrives();
  expect(changeTo.mock.calls.map(([{ id }]) => id)).toEqual(['south']);
});
