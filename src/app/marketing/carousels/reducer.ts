/*
 * Keeps the carousel banners together with the state of their loading. A reply replaces the whole
 * list and is not merged into the former one.
 */
import { createFeature, createReducer, on } from '@ngrx/store';
import { failed, loaded, loading } from '#app/core/store/data-slice';
import * as carousels from './actions';
import { CarouselsState, initialCarouselsState } from './state';

export const carouselsReducer = createReducer(
  initialCarouselsState,
  on(carousels.carouselsPending, (state): CarouselsState => loading(state)),
  on(carousels.carouselsFetched, (state, { payload }): CarouselsState => loaded(state, payload)),
  on(carousels.carouselsError, (state, { payload }): CarouselsState => failed(state, payload)),
);

/**
 * The name also gives the generated selector its name, selectCarouselsState.
 */
export const carouselsFeature = createFeature({ name: 'carousels', reducer: carouselsReducer });
