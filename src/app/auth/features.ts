/*
 * Registers PushTokenEffects for this area, which adds no store slices.
 */
import type { AreaFeatures } from '#app/core/store/area-features';
import { PushTokenEffects } from './push-token/effects';

export const authFeatures: AreaFeatures = {
  slices: [],
  effects: [PushTokenEffects],
};
