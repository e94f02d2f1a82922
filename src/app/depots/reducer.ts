/*
 * Keeps the depots for orders and those for rewards in one slice, each list with its own pending,
 * fetched and error fields. A load goes from pending to either fetched or failed, and the rewards
 * handlers leave the flags of the other list alone, so both loads can run at once.
 */
import { createFeature, createReducer, on } from '@ngrx/store';
import { loading } from '#app/core/store/data-slice';
import * as warehouses from './actions';
import { initialWarehousesState, WarehousesState } from './state';

/**
 * A new list is spread into `data`, which keeps the other one. A failure leaves `data` untouched,
 * so `fetched` can be false while an earlier list is still there.
 */
export const warehousesReducer = createReducer(
  initialWarehousesState,
  on(warehouses.warehousesPending, (state): WarehousesState => loading(state)),
  on(warehouses.warehousesRewardsPending, (state): WarehousesState => ({
    ...state,
    rewardPending: true,
    rewardFetched: false,
    rewardError: null,
  })),
  on(warehouses.warehousesFetched, (state, { payload }): WarehousesState => ({
    ...state,
    pending: false,
    fetched: true,
    error: null,
    data: { ...state.data, warehouses: payload },
  })),
  on(warehouses.warehousesRewardsFetched, (state, { payload }): WarehousesState => ({
    ...state,
    rewardPending: false,
    rewardFetched: true,
    rewardError: null,
    data: { ...state.data, warehousesRewards: payload },
  })),
  on(warehouses.warehousesError, (state, { payload }): WarehousesState => ({
    ...state,
    pending: false,
    fetched: false,
    error: payload,
  })),
  on(warehouses.warehousesRewardsError, (state, { payload }): WarehousesState => ({
    ...state,
    rewardPending: false,
    rewardFetched: false,
    rewardError: payload,
  })),
);

/**
 * The name is the key in the store and also forms the name of the generated
 * `selectWarehousesState`, which the selectors use.
 */
export const warehousesFeature = createFeature({ name: 'warehouses', reducer: warehousesReducer });
