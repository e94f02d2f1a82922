import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { FeedbackTopicsState } from './state';

const selectFeedbackTopicsState = createFeatureSelector<FeedbackTopicsState>('feedbackTopics');

export const selectFeedbackTopicsPending = createSelector(
  selectFeedbackTopicsState,
  (state) => state.pending,
);
export const selectFeedbackTopics = createSelector(selectFeedbackTopicsState, (state) => state.data.topics);
