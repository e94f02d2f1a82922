import type { AreaFeatures } from '#app/core/store/area-features';
import { TutorialsEffects } from './tutorials/effects';
import { tutorialsFeature } from './tutorials/reducer';

export const layoutFeatures: AreaFeatures = {
  slices: [tutorialsFeature],
  effects: [TutorialsEffects],
};
