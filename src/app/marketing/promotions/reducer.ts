/*
 * Holds the promotions by depot, together with one order suggestion. A load passes through loading
 * to loaded or failed, and the promotions held before survive a failure. The suggestion is set
 * apart from that cycle, without touching pending, fetched or error.
 */
import { createFeature, createReducer, on } from '@ngrx/store';
import { failed, loaded, loading } from '#app/core/store/data-slice';
import { withDepot } from '#app/core/store/of-depot';
import * as promotions from './actions';
import { initialPromotionsState, PromotionsData, PromotionsState } from './state';

/**
 * Copies the state and its data, so that selectors see a new object while the slots keep their
 * identity.
 */
const withSuggestion = (
  state: PromotionsState,
  orderSuggestion: PromotionsData['orderSuggestion'],
): PromotionsState => ({ ...state, data: { ...state.data, orderSuggestion } });

/**
 * A full load replaces the list of slots, and with it those of other depots; a load of one depot
 * passes the held slots through withDepot.
 */
export const promotionsReducer = createReducer(
  initialPromotionsState,
  on(promotions.promotionsPending, promotions.promotionsPendingFromDepot, (state): PromotionsState =>
    loading(state),
  ),
  on(promotions.promotionsFetched, (state, { payload: slots }): PromotionsState =>
    loaded(state, { ...state.data, slots }),
  ),
  on(promotions.promotionsFetchedFromDepot, (state, { payload }): PromotionsState =>
    loaded(state, { ...state.data, slots: withDepot(state.data.slots, payload) }),
  ),
  on(promotions.promotionsError, (state, { payload }): PromotionsState => failed(state, payload)),
  // The last suggestion has been offered already.
  on(promotions.promotionsGetOrderSuggestions, (state): PromotionsState => withSuggestion(state, null)),
  on(promotions.promotionsGetOrderSuggestionsSuccess, (state, { payload }): PromotionsState =>
    withSuggestion(state, payload),
  ),
);

export const promotionsFeature = createFeature({ name: 'promotions', reducer: promotionsReducer });
