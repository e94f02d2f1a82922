/*
 * Defines the messages between the loyalty pages and the store: pending actions ask for something,
 * fetched ones bring the answer, and one error action carries a string for a request that failed.
 * Apart from the request for banners, each creator wraps its single argument as payload.
 */
import { createAction } from '@ngrx/store';
import type { LoyaltyBanners } from '#app/api/cms/types';
import type { LoyaltyStatement, RedemptionWindowStatus } from '#app/api/loyalty/types';

/**
 * The as const keeps each string a literal type, by which NgRx tells the actions apart in reducers
 * and effects.
 */
export const LoyaltyActionType = {
  LOYALTY_PENDING: 'LOYALTY_PENDING',
  LOYALTY_FETCHED: 'LOYALTY_FETCHED',
  LOYALTY_STATUS_FETCHED: 'LOYALTY_STATE_FETCHED',
  LOYALTY_BANNERS_PENDING: 'LOYALTY_BANNERS_PENDING',
  LOYALTY_BANNERS_FETCHED: 'LOYALTY_BANNERS_FETCHED',
  LOYALTY_ERROR: 'LOYALTY_ERROR',
} as const;

const Type = LoyaltyActionType;

/** Reads the points account, and whether points can be spent at the given centre or at all. */
export const loyaltyPending = createAction(Type.LOYALTY_PENDING, (payload?: string | null) => ({ payload }));
export const loyaltyFetched = createAction(Type.LOYALTY_FETCHED, (payload: LoyaltyStatement) => ({
  payload,
}));
export const loyaltyStatusFetched = createAction(
  Type.LOYALTY_STATUS_FETCHED,
  (payload: RedemptionWindowStatus) => ({ payload }),
);
export const loyaltyBannersPending = createAction(Type.LOYALTY_BANNERS_PENDING);
export const loyaltyBannersFetched = createAction(
  Type.LOYALTY_BANNERS_FETCHED,
  (payload: LoyaltyBanners) => ({ payload }),
);
export const loyaltyError = createAction(Type.LOYALTY_ERROR, (payload: string) => ({ payload }));
