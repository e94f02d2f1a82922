/*
 * Bundles the state slice and the effects that depots need in the store.
 */
import type { AreaFeatures } from '#app/core/store/area-features';
import { WarehousesEffects } from './effects';
import { warehousesFeature } from './reducer';

export const depotsFeatures: AreaFeatures = {
  slices: [warehousesFeature],
  effects: [WarehousesEffects],
};
