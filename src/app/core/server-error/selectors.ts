import { createFeatureSelector, createSelector } from '@ngrx/store';
import { ServerErrorState } from './state';

export const selectServerError = createFeatureSelector<ServerErrorState>('serverError');

export const selectCartApiFailing = createSelector(selectServerError, (state) => state.isCartApiFailed);

/** No order can be placed meanwhile. */
export const selectCartOrFfcFailing = createSelector(
  selectServerError,
  (state) => state.isCartApiFailed || state.isFfcApiFailed,
);
export const selectCartOrFfcFailingWithoutPr = createSelector(
  selectServerError,
  selectCartOrFfcFailing,
  (state, isCartOrFfcFailing) => isCartOrFfcFailing && !state.isPrApiFailed,
);
export const selectShowApiServerError = createSelector(
  selectServerError,
  selectCartOrFfcFailing,
  (state, isCartOrFfcFailing) => isCartOrFfcFailing || state.isPrApiFailed,
);
