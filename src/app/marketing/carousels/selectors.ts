import { createSelector } from '@ngrx/store';
import { carouselsFeature } from './reducer';

const selectCarouselsState = carouselsFeature.selectCarouselsState;

export const selectCarouselsPending = createSelector(selectCarouselsState, (state) => state.pending);
export const selectCarouselsFetched = createSelector(selectCarouselsState, (state) => state.fetched);
export const selectCarouselBanners = createSelector(selectCarouselsState, (state) => state.data);
