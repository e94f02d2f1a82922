/*
 * Describes the loyalty state: three parts that arrive in separate replies. Null means that a part
 * has not arrived yet, which differs from a balance of zero.
 */
import type { LoyaltyBanners } from '#app/api/cms/types';
import type { LoyaltyStatement, RedemptionWindowStatus } from '#app/api/loyalty/types';
import { DataSlice, initialSlice } from '#app/core/store/data-slice';

export interface LoyaltyData {
  loyaltyStatement: LoyaltyStatement | null;
  redemptionWindowStatus: RedemptionWindowStatus | null;
  banners: LoyaltyBanners | null;
}

/**
 * The error is a string, matching the payload of loyaltyError.
 */
export type LoyaltyState = DataSlice<LoyaltyData, string>;

export const initialLoyaltyState: LoyaltyState = initialSlice<LoyaltyData>({
  loyaltyStatement: null,
  redemptionWindowStatus: null,
  banners: null,
});
