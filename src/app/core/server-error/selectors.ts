import { createSelector } from '@ngrx/store';
import { serverErrorFeature } from './reducer';

export const selectServerError = serverErrorFeature.selectServerErrorState;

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
