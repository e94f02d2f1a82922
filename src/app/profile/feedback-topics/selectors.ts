/*
 * Gives components the whole slice, loading state included, without the reducer.
 */
import { feedbackTopicsFeature } from './reducer';

export const selectFeedbackTopicsState = feedbackTopicsFeature.selectFeedbackTopicsState;
