/*
 * Bundles the state slice and the effects for feedback topics, so the store can register them
 * together.
 */
import type { AreaFeatures } from '#app/core/store/area-features';
import { FeedbackTopicsEffects } from './feedback-topics/effects';
import { feedbackTopicsFeature } from './feedback-topics/reducer';

export const profileFeatures: AreaFeatures = {
  slices: [feedbackTopicsFeature],
  effects: [FeedbackTopicsEffects],
};
