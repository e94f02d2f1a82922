/*
 * Bundles the loyalty slice and its effects class for registration with the store.
 */
import type { AreaFeatures } from '#app/core/store/area-features';
import { LoyaltyEffects } from './effects';
import { loyaltyFeature } from './reducer';

export const loyaltyFeatures: AreaFeatures = {
  slices: [loyaltyFeature],
  effects: [LoyaltyEffects],
};
