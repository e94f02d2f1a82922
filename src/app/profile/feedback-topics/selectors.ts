import { createSelector } from '@ngrx/store';
import { feedbackTopicsFeature } from './reducer';

const selectFeedbackTopicsState = feedbackTopicsFeature.selectFeedbackTopicsState;

export const selectFeedbackTopicsPending = createSelector(
  selectFeedbackTopicsState,
  (state) => state.pending,
);
export const selectFeedbackTopics = createSelector(selectFeedbackTopicsState, (state) => state.data.topics);
