/*
 * Names the three stages of loading the feedback topics: requested, arrived with the list, or
 * failed with the error.
 */
import { createAction } from '@ngrx/store';
import type { FeedbackTopic } from '#app/api/feedback/types';
import { withPayload } from '#app/core/store/operators';

export const feedbackTopicsPending = createAction('FEEDBACK_TOPICS_PENDING');
export const feedbackTopicsFetched = createAction('FEEDBACK_TOPICS_FETCHED', withPayload<FeedbackTopic[]>);
export const feedbackTopicsError = createAction('FEEDBACK_TOPICS_ERROR', withPayload<unknown>);
