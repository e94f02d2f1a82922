import { createAction } from '@ngrx/store';
import type { LoyaltyBanners } from '#app/api/cms/types';
import type { LoyaltyStatement, RedemptionWindowStatus } from '#app/api/loyalty/types';
import { withPayload } from '#app/core/store/operators';

/** Reads the points account, and whether points can be spent at the given depot or at all. */
export const loyaltyPending = createAction('LOYALTY_PENDING', (payload?: string | null) => ({ payload }));
export const loyaltyFetched = createAction('LOYALTY_FETCHED', withPayload<LoyaltyStatement>);
export const loyaltyStatusFetched = createAction(
  'LOYALTY_STATE_FETCHED',
  withPayload<RedemptionWindowStatus>,
);
export const loyaltyBannersPending = createAction('LOYALTY_BANNERS_PENDING');
export const loyaltyBannersFetched = createAction('LOYALTY_BANNERS_FETCHED', withPayload<LoyaltyBanners>);
export const loyaltyError = createAction('LOYALTY_ERROR', withPayload<string>);
