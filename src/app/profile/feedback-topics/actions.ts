import { createAction } from '@ngrx/store';
import type { FeedbackTopic } from '#app/api/feedback/types';

export const FeedbackTopicsActionType = {
  FEEDBACK_TOPICS_PENDING: 'FEEDBACK_TOPICS_PENDING',
  FEEDBACK_TOPICS_FETCHED: 'FEEDBACK_TOPICS_FETCHED',
  FEEDBACK_TOPICS_ERROR: 'FEEDBACK_TOPICS_ERROR',
} as const;

const Type = FeedbackTopicsActionType;

export const feedbackTopicsPending = createAction(Type.FEEDBACK_TOPICS_PENDING);
export const feedbackTopicsFetched = createAction(
  Type.FEEDBACK_TOPICS_FETCHED,
  (payload: FeedbackTopic[]) => ({ payload }),
);
export const feedbackTopicsError = createAction(Type.FEEDBACK_TOPICS_ERROR, (payload: unknown) => ({
  payload,
}));
