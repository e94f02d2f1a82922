/*
 * Reads the single parts of the loyalty state for pages and effects. The selectors build on each
 * other, so a reader is told only when its own part changes.
 */
import { createSelector } from '@ngrx/store';
import { loyaltyFeature } from './reducer';

const selectLoyalty = loyaltyFeature.selectLoyaltyState;
const selectLoyaltyData = createSelector(selectLoyalty, (state) => state.data);

export const selectLoyaltyError = createSelector(selectLoyalty, (state) => state.error);
/**
 * Null until the first balance arrives; LoyaltyEffects uses that to hold back its renewal.
 */
export const selectLoyaltyStatement = createSelector(selectLoyaltyData, (data) => data.loyaltyStatement);
export const selectRedemptionWindowStatus = createSelector(
  selectLoyaltyData,
  (data) => data.redemptionWindowStatus,
);
export const selectLoyaltyBanners = createSelector(selectLoyaltyData, (data) => data.banners);
