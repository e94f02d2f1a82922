import { createSelector } from '@ngrx/store';
import { HomePageWidgetType } from '#app/api/cms/types';
import { inLanguage } from '#app/core/language/in-language';
import { selectCurrentLanguage } from '#app/core/settings/selectors';
import { widgetsFeature } from './reducer';

const selectWidgetsState = widgetsFeature.selectWidgetsState;

export const selectWidgetsPending = createSelector(selectWidgetsState, (state) => state.pending);
/** The home page in the current language, as far as the brewer has written it. */
export const selectWidgetSet = createSelector(selectWidgetsState, selectCurrentLanguage, (state, language) =>
  // Before they arrive, there is an empty set without a language.
  inLanguage(
    state.data.filter((set) => set.language),
    language?.code,
  ),
);
/** What the brewer means by a title that others read in their own language. */
export const selectEnglishWidgetSet = createSelector(selectWidgetsState, ({ data }) =>
  inLanguage(data, 'en'),
);
/** The products of the first set, whatever the language. */
export const selectPopularProducts = createSelector(
  selectWidgetsState,
  ({ data }) =>
    data[0]?.widgets.find((widget) => widget.type === HomePageWidgetType.PopularProducts)?.products ?? null,
);
