/*
 * Bundles the loyalty slice of the store with its effects, for whoever registers the area.
 */
import type { AreaFeatures } from '#app/core/store/area-features';
import { LoyaltyEffects } from './loyalty/effects';
import { loyaltyFeature } from './loyalty/reducer';

export const rewardsFeatures: AreaFeatures = {
  slices: [loyaltyFeature],
  effects: [LoyaltyEffects],
};
