/*
 * Keeps the loyalty state. Replies for the account go through the shared loading helpers, while
 * the status and the banners are only written into the data beside it.
 */
import { createFeature, createReducer, on } from '@ngrx/store';
import { failed, loaded, loading } from '#app/core/store/data-slice';
import * as loyalty from './actions';
import { initialLoyaltyState, LoyaltyData, LoyaltyState } from './state';

/**
 * Replaces just the given parts of the data and copies the rest. A status that arrives while the
 * account is still loading therefore does not end that loading state.
 */
const withData = (state: LoyaltyState, data: Partial<LoyaltyData>): LoyaltyState => ({
  ...state,
  data: { ...state.data, ...data },
});

/** The flags and the error tell of the points account only. */
export const loyaltyReducer = createReducer(
  initialLoyaltyState,
  on(loyalty.loyaltyPending, (state): LoyaltyState => loading(state)),
  on(loyalty.loyaltyFetched, (state, { payload: loyaltyStatement }): LoyaltyState =>
    loaded(state, { ...state.data, loyaltyStatement }),
  ),
  on(loyalty.loyaltyError, (state, { payload }): LoyaltyState => failed(state, payload)),
  on(loyalty.loyaltyStatusFetched, (state, { payload }): LoyaltyState =>
    withData(state, { redemptionWindowStatus: payload }),
  ),
  on(loyalty.loyaltyBannersFetched, (state, { payload }): LoyaltyState =>
    withData(state, { banners: payload }),
  ),
);

/**
 * createFeature derives the selector selectLoyaltyState from this name, and the selectors rely on
 * it.
 */
export const loyaltyFeature = createFeature({ name: 'loyalty', reducer: loyaltyReducer });
