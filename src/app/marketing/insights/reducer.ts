/*
 * Keeps the insight slots and the loaded products in one state. Loading the slots, in full or for
 * one depot, drives the loading state; products are written beside them and leave it alone. Cart
 * lines are merged into whatever products the state holds at that time.
 */
import { createFeature, createReducer, on } from '@ngrx/store';
import type { Product } from '#app/api/catalog/types';
import { mergeCartLinesIntoProducts } from '#app/core/quantity/merge-cart-lines';
import { failed, loaded, loading } from '#app/core/store/data-slice';
import { withDepot } from '#app/core/store/of-depot';
import * as insights from './actions';
import { initialInsightsState, InsightsState } from './state';

/**
 * Swaps the products and keeps slots, flags and error. It serves both freshly loaded products and
 * those merged with the cart.
 */
const withProducts = (state: InsightsState, products: Product[]): InsightsState => ({
  ...state,
  data: { ...state.data, products },
});

export const insightsReducer = createReducer(
  initialInsightsState,
  on(insights.insightsPending, insights.insightsPendingFromDepot, (state): InsightsState => loading(state)),
  on(insights.insightsFetched, (state, { payload: slots }): InsightsState =>
    loaded(state, { ...state.data, slots }),
  ),
  on(insights.insightsFetchedFromDepot, (state, { payload }): InsightsState =>
    loaded(state, { ...state.data, slots: withDepot(state.data.slots, payload) }),
  ),
  on(insights.insightsError, (state, { payload }): InsightsState => failed(state, payload)),
  on(insights.insightsGetProductsSuccess, (state, { payload }): InsightsState =>
    withProducts(state, payload),
  ),
  on(insights.insightsSyncronizedSuccess, (state, { payload }): InsightsState =>
    withProducts(state, mergeCartLinesIntoProducts(state.data.products, payload)),
  ),
);

/**
 * The name is the key of this slice in the store and the base for the names of the generated
 * selectors.
 */
export const insightsFeature = createFeature({ name: 'insights', reducer: insightsReducer });
