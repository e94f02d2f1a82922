import { createSelector } from '@ngrx/store';
import { selectOnline } from '#app/core/settings/selectors';
import { serverErrorFeature } from './reducer';
import { initialServerErrorState } from './state';

export const selectServerError = serverErrorFeature.selectServerErrorState;

/** Who works without the network needs no server, and would never hear that it works again. */
const selectMissed = createSelector(selectServerError, selectOnline, (state, isOnline) =>
  isOnline ? state : initialServerErrorState,
);

/** No order can be placed meanwhile. */
export const selectCartOrFfcFailing = createSelector(
  selectMissed,
  (state) => state.isCartApiFailed || state.isFfcApiFailed,
);
export const selectCartOrFfcFailingWithoutPr = createSelector(
  selectMissed,
  selectCartOrFfcFailing,
  (state, isCartOrFfcFailing) => isCartOrFfcFailing && !state.isPrApiFailed,
);
export const selectShowApiServerError = createSelector(
  selectMissed,
  selectCartOrFfcFailing,
  (state, isCartOrFfcFailing) => isCartOrFfcFailing || state.isPrApiFailed,
);
