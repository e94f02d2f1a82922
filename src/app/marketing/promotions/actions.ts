/*
 * Declares the actions by which promotions and order suggestions are requested and delivered. The
 * two loads of promotions differ in their success: one delivers a whole list of slots, the other a
 * single slot to be put among those already held.
 */
import { createAction } from '@ngrx/store';
import type { OrderSuggestion } from '#app/api/marketing/types';
import { withPayload } from '#app/core/store/operators';
import type { PromotionSlot } from './state';

export const promotionsPending = createAction('PROMOTIONS_PENDING');
export const promotionsFetched = createAction('PROMOTIONS_FETCHED', withPayload<PromotionSlot[]>);
/** Renews the promotions of one depot. */
export const promotionsPendingFromDepot = createAction(
  'PROMOTIONS_PENDING_FROM_CENTER',
  (payload?: string) => ({ payload }),
);
export const promotionsFetchedFromDepot = createAction(
  'PROMOTIONS_FETCHED_FROM_CENTER',
  withPayload<PromotionSlot>,
);
/**
 * Serves both loads of promotions; a failed request for an order suggestion ends without an
 * action.
 */
export const promotionsError = createAction('PROMOTIONS_ERROR', withPayload<unknown>);

export const promotionsGetOrderSuggestions = createAction('PROMOTIONS_GET_ORDER_SUGGESTIONS');
/** Null when there is nothing to offer that has not been offered before. */
export const promotionsGetOrderSuggestionsSuccess = createAction(
  'PROMOTIONS_GET_ORDER_SUGGESTIONS_SUCCESS',
  withPayload<OrderSuggestion | null>,
);
