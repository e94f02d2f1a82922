/*
 * Gathers the state slices and effects classes of the marketing area for registration with the
 * store. LanguageEffects is listed without a slice of its own.
 */
import type { AreaFeatures } from '#app/core/store/area-features';
import { CarouselsEffects } from './carousels/effects';
import { carouselsFeature } from './carousels/reducer';
import { InsightsEffects } from './insights/effects';
import { insightsFeature } from './insights/reducer';
import { LanguageEffects } from './language-effects';
import { PromotionsEffects } from './promotions/effects';
import { promotionsFeature } from './promotions/reducer';
import { WidgetsEffects } from './widgets/effects';
import { widgetsFeature } from './widgets/reducer';

/**
 * A new part with state and requests needs an entry in both lists: without its effects its pending
 * actions bring no reply, and without its slice a reply is not kept.
 */
export const marketingFeatures: AreaFeatures = {
  slices: [carouselsFeature, insightsFeature, promotionsFeature, widgetsFeature],
  effects: [CarouselsEffects, InsightsEffects, LanguageEffects, PromotionsEffects, WidgetsEffects],
};
