import { createAction } from '@ngrx/store';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';

export const WarehousesActionType = {
  WAREHOUSES_PENDING: 'WAREHOUSES_PENDING',
  WAREHOUSES_FETCHED: 'WAREHOUSES_FETCHED',
  WAREHOUSES_REWARDS_PENDING: 'WAREHOUSES_REWARDS_PENDING',
  WAREHOUSES_REWARDS_FETCHED: 'WAREHOUSES_REWARDS_FETCHED',
  WAREHOUSES_ERROR: 'WAREHOUSES_ERROR',
} as const;

const Type = WarehousesActionType;

export const warehousesPending = createAction(Type.WAREHOUSES_PENDING);
export const warehousesFetched = createAction(Type.WAREHOUSES_FETCHED, (payload: FulfillmentCenter[]) => ({
  payload,
}));
export const warehousesRewardsPending = createAction(Type.WAREHOUSES_REWARDS_PENDING);
export const warehousesRewardsFetched = createAction(
  Type.WAREHOUSES_REWARDS_FETCHED,
  (payload: FulfillmentCenter[]) => ({ payload }),
);
export const warehousesError = createAction(Type.WAREHOUSES_ERROR, (payload: unknown) => ({ payload }));
