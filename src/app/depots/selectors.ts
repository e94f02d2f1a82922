import { createSelector } from '@ngrx/store';
import { warehousesFeature } from './reducer';

export const selectWarehousesState = warehousesFeature.selectWarehousesState;
export const selectWarehousesFetched = createSelector(selectWarehousesState, (state) => state.fetched);
export const selectWarehousesHaveFailed = createSelector(
  selectWarehousesState,
  ({ error, fetched, pending }) => Boolean(error) && !fetched && !pending,
);
export const selectWarehouses = createSelector(selectWarehousesState, (state) => state.data.warehouses);
