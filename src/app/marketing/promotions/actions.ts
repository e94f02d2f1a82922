import { createAction } from '@ngrx/store';
import type { OrderSuggestion } from '#app/api/marketing/types';
import type { PromotionSlot } from './state';

export const PromotionsActionType = {
  PROMOTIONS_PENDING: 'PROMOTIONS_PENDING',
  PROMOTIONS_PENDING_FROM_CENTER: 'PROMOTIONS_PENDING_FROM_CENTER',
  PROMOTIONS_FETCHED: 'PROMOTIONS_FETCHED',
  PROMOTIONS_FETCHED_FROM_CENTER: 'PROMOTIONS_FETCHED_FROM_CENTER',
  PROMOTIONS_ERROR: 'PROMOTIONS_ERROR',
  PROMOTIONS_GET_ORDER_SUGGESTIONS: 'PROMOTIONS_GET_ORDER_SUGGESTIONS',
  PROMOTIONS_GET_ORDER_SUGGESTIONS_SUCCESS: 'PROMOTIONS_GET_ORDER_SUGGESTIONS_SUCCESS',
} as const;

const Type = PromotionsActionType;

/** Begins anew, for example for another outlet. */
export const promotionsPending = createAction(Type.PROMOTIONS_PENDING);
export const promotionsFetched = createAction(Type.PROMOTIONS_FETCHED, (payload: PromotionSlot[]) => ({
  payload,
}));
/** Renews the promotions of one centre. */
export const promotionsPendingFromCenter = createAction(
  Type.PROMOTIONS_PENDING_FROM_CENTER,
  (payload?: string) => ({ payload }),
);
export const promotionsFetchedFromCenter = createAction(
  Type.PROMOTIONS_FETCHED_FROM_CENTER,
  (payload: PromotionSlot) => ({ payload }),
);
export const promotionsError = createAction(Type.PROMOTIONS_ERROR, (payload: unknown) => ({ payload }));

export const promotionsGetOrderSuggestions = createAction(Type.PROMOTIONS_GET_ORDER_SUGGESTIONS);
/** Null when there is nothing to offer that has not been offered before. */
export const promotionsGetOrderSuggestionsSuccess = createAction(
  Type.PROMOTIONS_GET_ORDER_SUGGESTIONS_SUCCESS,
  (payload: OrderSuggestion | null) => ({ payload }),
);
