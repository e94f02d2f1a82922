import type { AreaFeatures } from '#app/core/store/area-features';
import { OrderTemplatesEffects } from './templates/effects';
import { templatesFeature } from './templates/reducer';

export const orderToolsFeatures: AreaFeatures = {
  slices: [templatesFeature],
  effects: [OrderTemplatesEffects],
};
