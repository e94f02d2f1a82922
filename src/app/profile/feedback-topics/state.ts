/*
 * Defines the slice for the feedback topics, which starts with an empty list.
 */
import type { FeedbackTopic } from '#app/api/feedback/types';
import { DataSlice, initialSlice } from '#app/core/store/data-slice';

export type FeedbackTopicsState = DataSlice<{ topics: FeedbackTopic[] }>;

export const initialFeedbackTopicsState: FeedbackTopicsState = initialSlice({
  topics: [] as FeedbackTopic[],
});
