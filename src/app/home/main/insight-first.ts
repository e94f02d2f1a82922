import { createSelector } from '@ngrx/store';
import { HomePageWidgetType } from '#app/api/cms/types';
import { selectInsights, selectWidgetSet } from '#app/marketing/index';

/** The article, where the editors want it before the latest order, which begins the page otherwise. */
export const selectInsightBeforeOrder = createSelector(selectWidgetSet, selectInsights, (set, insights) =>
  set?.widgets.find(
    ({ insightId, showLatestOrderBeforeInsight, type }) =>
      type === HomePageWidgetType.InsightAndLatestOrder &&
      showLatestOrderBeforeInsight === false &&
      insights.some(({ id }) => id === insightId),
  ),
);
