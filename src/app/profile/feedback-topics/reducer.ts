/*
 * Keeps the feedback topics and their loading state. A new request starts again from the initial
 * state and so empties the list, while an answer or an error builds on the state that is there.
 * The feature name also determines the name of its generated selector.
 */
import { createFeature, createReducer, on } from '@ngrx/store';
import { failed, loaded, loading } from '#app/core/store/data-slice';
import * as feedback from './actions';
import { FeedbackTopicsState, initialFeedbackTopicsState } from './state';

export const feedbackTopicsReducer = createReducer(
  initialFeedbackTopicsState,
  // The topics of before may be in another language.
  on(feedback.feedbackTopicsPending, (): FeedbackTopicsState => loading(initialFeedbackTopicsState)),
  on(feedback.feedbackTopicsFetched, (state, { payload: topics }): FeedbackTopicsState =>
    loaded(state, { topics }),
  ),
  on(feedback.feedbackTopicsError, (state, { payload }): FeedbackTopicsState => failed(state, payload)),
);

export const feedbackTopicsFeature = createFeature({
  name: 'feedbackTopics',
  reducer: feedbackTopicsReducer,
});
