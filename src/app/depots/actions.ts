import { createAction } from '@ngrx/store';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';

export const warehousesPending = createAction('WAREHOUSES_PENDING');
export const warehousesFetched = createAction('WAREHOUSES_FETCHED', (payload: FulfillmentCenter[]) => ({
  payload,
}));
export const warehousesRewardsPending = createAction('WAREHOUSES_REWARDS_PENDING');
export const warehousesRewardsFetched = createAction(
  'WAREHOUSES_REWARDS_FETCHED',
  (payload: FulfillmentCenter[]) => ({ payload }),
);
export const warehousesRewardsError = createAction('WAREHOUSES_REWARDS_ERROR', (payload: unknown) => ({
  payload,
}));
export const warehousesError = createAction('WAREHOUSES_ERROR', (payload: unknown) => ({ payload }));

/** The next order comes from another centre. Cart, catalogue and offers follow. */
export const centerChosen = createAction('CENTER_CHOSEN', (id: string) => ({ payload: id }));
/** Nobody has chosen a centre, so the one that the cart was filled from is in force. */
export const centerTakenFromCart = createAction('CENTER_TAKEN_FROM_CART', (id: string) => ({ payload: id }));
