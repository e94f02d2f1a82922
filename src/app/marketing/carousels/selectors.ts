import { createFeatureSelector, createSelector } from '@ngrx/store';
import type { CarouselsState } from './state';

const selectCarouselsState = createFeatureSelector<CarouselsState>('carousels');

export const selectCarouselsPending = createSelector(selectCarouselsState, (state) => state.pending);
export const selectCarouselsFetched = createSelector(selectCarouselsState, (state) => state.fetched);
export const selectCarouselBanners = createSelector(selectCarouselsState, (state) => state.data);
