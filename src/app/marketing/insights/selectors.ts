import { createSelector } from '@ngrx/store';
import { ofDepot } from '#app/core/store/of-depot';
import { selectDepotId } from '#app/depots/index';
import { insightsFeature } from './reducer';

const selectInsightsState = insightsFeature.selectInsightsState;

export const selectInsightsPending = createSelector(selectInsightsState, (state) => state.pending);
export const selectInsightsFetched = createSelector(selectInsightsState, (state) => state.fetched);
/** Until the next load. */
export const selectInsightsHaveFailed = createSelector(selectInsightsState, ({ error }) => error !== null);
/** Those of the current depot. */
export const selectInsights = createSelector(
  selectInsightsState,
  selectDepotId,
  ({ data }, depotId) => ofDepot(data.slots, depotId)?.insights ?? [],
);
