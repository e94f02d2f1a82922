import { createAction } from '@ngrx/store';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { withPayload } from '#app/core/store/operators';

export const warehousesPending = createAction('WAREHOUSES_PENDING');
export const warehousesFetched = createAction('WAREHOUSES_FETCHED', withPayload<FulfillmentCenter[]>);
export const warehousesRewardsPending = createAction('WAREHOUSES_REWARDS_PENDING');
export const warehousesRewardsFetched = createAction(
  'WAREHOUSES_REWARDS_FETCHED',
  withPayload<FulfillmentCenter[]>,
);
export const warehousesRewardsError = createAction('WAREHOUSES_REWARDS_ERROR', withPayload<unknown>);
export const warehousesError = createAction('WAREHOUSES_ERROR', withPayload<unknown>);

/**
 * The next order comes from this depot. Cart, catalogue and offers follow; some depots share a cart. `isFollowed`: it
 * was chosen in another tab.
 */
export const depotChosen = createAction(
  'CENTER_CHOSEN',
  (payload: string, hasOtherCart: boolean, isFollowed = false) => ({ payload, hasOtherCart, isFollowed }),
);
/** Nobody has chosen a depot, so that of the cart is in force. */
export const depotTakenFromCart = createAction('CENTER_TAKEN_FROM_CART', withPayload<string>);
