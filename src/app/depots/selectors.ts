import { createSelector } from '@ngrx/store';
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { selectFfc, selectFfcId } from '#app/core/settings/selectors';
import { warehousesFeature } from './reducer';

export const selectWarehousesState = warehousesFeature.selectWarehousesState;
export const selectWarehousesFetched = createSelector(selectWarehousesState, (state) => state.fetched);
export const selectWarehousesHaveFailed = createSelector(
  selectWarehousesState,
  ({ error, fetched, pending }) => Boolean(error) && !fetched && !pending,
);
export const selectWarehouses = createSelector(selectWarehousesState, (state) => state.data.warehouses);

/** Who delivers the next order, as the server describes him by now; null until somebody has said it. */
export const selectDepot = createSelector(
  selectFfc,
  selectWarehouses,
  (inForce, depots): FulfillmentCenter | null => {
    if (!inForce.id) return null;
    return depots.find(({ id }) => id === inForce.id) ?? (inForce as FulfillmentCenter);
  },
);
/** Empty until somebody has said it. */
export const selectDepotId = selectFfcId;
