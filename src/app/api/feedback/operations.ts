/*
 * Declares the calls that read the topics on offer and send a message about one.
 */
import { get, post } from '#app/api/operation';
import type { FeedbackMessage, FeedbackTopic } from './types';

export const feedbackOperations = {
  getTopics: get<FeedbackTopic[]>('/storefrontapi/kav/feedback/topics'),
  addFeedback: post<unknown, FeedbackMessage>('/storefrontapi/kav/feedback/message', { body: true }),
};
