/*
 * Gives pages the banner list and whether a load is under way.
 */
import { createSelector } from '@ngrx/store';
import { carouselsFeature } from './reducer';

const selectCarouselsState = carouselsFeature.selectCarouselsState;

export const selectCarouselsPending = createSelector(selectCarouselsState, (state) => state.pending);
export const selectCarouselBanners = createSelector(selectCarouselsState, (state) => state.data);
