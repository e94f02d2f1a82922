import { createAction } from '@ngrx/store';
import type { FeedbackTopic } from '#app/api/feedback/types';

export const feedbackTopicsPending = createAction('FEEDBACK_TOPICS_PENDING');
export const feedbackTopicsFetched = createAction('FEEDBACK_TOPICS_FETCHED', (payload: FeedbackTopic[]) => ({
  payload,
}));
export const feedbackTopicsError = createAction('FEEDBACK_TOPICS_ERROR', (payload: unknown) => ({
  payload,
}));
