import { createSelector } from '@ngrx/store';
import { ofDepot } from '#app/core/store/of-depot';
import { selectDepotId } from '#app/depots/index';
import { insightsFeature } from './reducer';

const selectInsightsState = insightsFeature.selectInsightsState;

export const selectInsightsPending = createSelector(selectInsightsState, (state) => state.pending);
export const selectInsightsFetched = createSelector(selectInsightsState, (state) => state.fetched);
/** The last load has failed, and no other one has begun. */
export const selectInsightsHaveFailed = createSelector(selectInsightsState, ({ error }) => error !== null);
/** The insights of the current depot. */
export const selectInsights = createSelector(
  selectInsightsState,
  selectDepotId,
  ({ data }, depotId) => ofDepot(data.slots, depotId)?.insights ?? [],
);
