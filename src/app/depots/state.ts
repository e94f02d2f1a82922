/*
 * Describes the state of both depot lists and its start, with empty lists and no load begun.
 */
import type { FulfillmentCenter } from '#app/api/fulfillment-centers/types';
import { DataSlice, initialSlice } from '#app/core/store/data-slice';

export interface WarehousesData {
  /** Where the user may order from. */
  warehouses: FulfillmentCenter[];
  /** Where the rewards shop is served from. */
  warehousesRewards: FulfillmentCenter[];
}

/**
 * The inherited flags belong to `warehouses`; the `reward` fields repeat them for
 * `warehousesRewards`.
 */
export interface WarehousesState extends DataSlice<WarehousesData> {
  readonly rewardPending: boolean;
  readonly rewardFetched: boolean;
  /**
   * What the last load failed with; null again once another one starts.
   */
  readonly rewardError: unknown;
}

export const initialWarehousesState: WarehousesState = {
  ...initialSlice<WarehousesData>({ warehouses: [], warehousesRewards: [] }),
  rewardPending: false,
  rewardFetched: false,
  rewardError: null,
};
