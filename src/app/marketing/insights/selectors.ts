import { createFeatureSelector, createSelector } from '@ngrx/store';
import { selectFfcId } from '#app/core/settings/selectors';
import { ofCenter } from '#app/core/store/of-center';
import type { InsightsState } from './state';

const selectInsightsState = createFeatureSelector<InsightsState>('insights');

export const selectInsightsPending = createSelector(selectInsightsState, (state) => state.pending);
/** Those of the current centre. */
export const selectInsights = createSelector(
  selectInsightsState,
  selectFfcId,
  ({ data }, centerId) => ofCenter(data.slots, centerId)?.insights ?? [],
);
export const selectInsightByCode = (code: string) =>
  createSelector(selectInsights, (insights) => insights.find((insight) => insight.code === code));
export const selectInsightById = (id: string) =>
  createSelector(selectInsights, (insights) => insights.find((insight) => insight.id === id));
