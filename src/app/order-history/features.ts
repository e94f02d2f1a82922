/*
 * Bundles the state slice of the orders with the two effect classes that belong to it.
 */
import type { AreaFeatures } from '#app/core/store/area-features';
import { OrderFollowUpEffects } from './store/follow-up-effects';
import { OrderLoadEffects } from './store/load-effects';
import { ordersFeature } from './store/reducer';

export const orderHistoryFeatures: AreaFeatures = {
  slices: [ordersFeature],
  effects: [OrderFollowUpEffects, OrderLoadEffects],
};
